#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <utility>
#include <variant>

namespace Engine {

// Small values that outlive the run: counters, ids, choices. Without a file they live in memory, which is
// what tests want.
class Preferences {
 public:
  Preferences() = default;
  explicit Preferences(std::filesystem::path file);
  ~Preferences() { Save(); }
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  bool Has(const std::string& key) const { return _values.contains(key); }

  // preferences.Get<int>("SessionCountKey"); the fallback stands in for a value that is missing or of another
  // kind.
  template <class T>
  T Get(const std::string& key, T fallback = {}) const {
    const auto found = _values.find(key);
    const T* value = found == _values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
  }

  void Set(const std::string& key, std::variant<int, std::string> value);
  void Delete(const std::string& key);

  // Writes the file unless it holds everything. The application calls it before it is paused.
  void Save();

  // Tries to write each change once, for every frame: a full disk must not be asked sixty times a second.
  void SaveChanges() {
    if (std::exchange(_hasNews, false)) Save();
  }

 private:
  using Values = std::map<std::string, std::variant<int, std::string>>;

  static Values Read(const std::filesystem::path& file);
  void MarkChanged() {
    _isSaved = false;
    _hasNews = true;
  }

  std::filesystem::path _file;
  Values _values;
  bool _isSaved = true;
  bool _hasNews = false;  // since the last frame
};

}  // namespace Engine
