#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <variant>

#include "Engine/Async/TaskScope.h"

namespace Engine {

class Loop;

// Small values kept between runs: counters, ids, choices. Without a file they are kept in memory only, for
// tests.
class Preferences {
 public:
  Preferences() : Preferences(std::filesystem::path()) {}
  explicit Preferences(std::filesystem::path file);
  ~Preferences() { Save(); }
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  bool Has(const std::string& key) const { return _values.contains(key); }

  // preferences.Get<int>("SessionCountKey"). Returns the fallback when the value is missing or of another
  // type.
  template <class T>
  T Get(const std::string& key, T fallback = {}) const {
    const auto found = _values.find(key);
    const T* value = found == _values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : fallback;
  }

  void Set(const std::string& key, std::variant<int, std::string> value);
  void Delete(const std::string& key);

  // Also deletes the file, and nothing is saved in the rest of this run. Throws
  // std::filesystem::filesystem_error.
  void DeleteAll();

  // Writes the file before it returns, if it is out of date. The application calls this before it is paused.
  void Save();

  // Called every frame. Has a worker write the file, once per change, so that a full disk is not retried
  // sixty times a second.
  void SaveChanges(Loop& loop) {
    if (std::exchange(_hasNews, false)) _writing.Start(SaveOnWorker(loop));
  }

 private:
  using Values = std::map<std::string, std::variant<int, std::string>>;
  class Writer;

  static Values Read(const std::filesystem::path& file);
  std::string ToText() const;
  Task<> SaveOnWorker(Loop& loop);
  void MarkChanged() {
    ++_version;
    _hasNews = true;
  }

  std::filesystem::path _file;
  Values _values;
  int _version = 0;                 // grows with every change
  bool _hasNews = false;            // a value has changed since the last frame
  std::shared_ptr<Writer> _writer;  // shared with the worker
  TaskScope _writing;
};

}  // namespace Engine
