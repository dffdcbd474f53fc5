/*
 * Keeps values in a map and writes all of them as one JSON text. Each change raises the version,
 * and a text travels with the version it was made from, so saves from a worker and from the caller
 * may arrive in either order and the newest stays. Closing the writer turns every later save into
 * nothing.
 */
#include "Engine/Assets/Preferences.h"

#include <limits>
#include <mutex>
#include <nlohmann/json.hpp>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"
#include "Engine/Loop/Loop.h"

namespace Engine {

namespace {

void ReportFailure() { Console::WriteException("The preferences cannot be saved", std::current_exception()); }

}  // namespace

// Keeps an older version from replacing a newer one.
class Preferences::Writer {
 public:
  bool Has(int version) {
    const std::scoped_lock lock(_mutex);
    return version <= _written;
  }

  void Write(const std::filesystem::path& file, int version, const std::string& text) {
    const std::scoped_lock lock(_mutex);
    // If version 5 was written while a worker waited with 4, the 4 is dropped here.
    if (version <= _written) return;
    WriteFileSafely(file, text);
    // Set after the write, so a version that failed still counts as unsaved and Save can try it
    // again.
    _written = version;
  }

  // Waits for a worker that is writing. Nothing is written afterwards.
  void Close() {
    const std::scoped_lock lock(_mutex);
    _written = std::numeric_limits<int>::max();
  }

 private:
  std::mutex _mutex;  // held for as long as the file is being written
  int _written = 0;
};

Preferences::Preferences(std::filesystem::path file)
    : _file(std::move(file)), _writer(std::make_shared<Writer>()) {
  if (_file.empty()) {
    _writer->Close();
    return;
  }
  // Moves what lies at the path to an unused name, so that the next save doesn't replace it.
  const auto setAside = [this] {
    std::error_code ignored;
    std::filesystem::rename(_file, UnusedAsidePath(_file), ignored);
  };
  if (IsDirectory(_file)) setAside();
  try {
    _values = Read(_file);
  } catch (const std::filesystem::filesystem_error&) {
    // The error may pass, so the file stays as it is for the next run.
    Console::WriteException("The preferences cannot be read and are not saved in this run",
                            std::current_exception());
    _writer->Close();
  } catch (const nlohmann::json::exception&) {
    Console::WriteException("The preferences cannot be read and start anew", std::current_exception());
    // Read threw before the assignment, so the values are still empty.
    setAside();
  }
}

void Preferences::Set(const std::string& key, std::variant<int, std::string> value) {
  const auto [entry, isNew] = _values.try_emplace(key, value);
  // An equal value raises no version and so causes no write.
  if (!isNew && entry->second == value) return;
  entry->second = std::move(value);
  MarkChanged();
}

void Preferences::Delete(const std::string& key) {
  if (_values.erase(key) > 0) MarkChanged();
}

void Preferences::DeleteAll() {
  _values.clear();
  // Closed before the files are removed, or a worker could write them anew.
  _writer->Close();
  if (_file.empty()) return;
  std::filesystem::remove(_file);
  std::filesystem::remove(std::filesystem::path(_file).replace_extension(".tmp"));
  for (const auto& copy : FilesSetAside(_file)) std::filesystem::remove_all(copy);
}

void Preferences::Save() {
  // Waits for a running write, then returns if that one carried the current version.
  if (_writer->Has(_version)) return;
  try {
    _writer->Write(_file, _version, ToText());
  } catch (...) {
    ReportFailure();
  }
}

Task<> Preferences::SaveOnWorker(Loop& loop) {
  try {
    // The worker gets copies and a text made beforehand, so it never touches the map, which may
    // change meanwhile.
    co_await loop.OnWorker([writer = _writer, file = _file, version = _version, text = ToText()] {
      writer->Write(file, version, text);
    });
  } catch (...) {
    ReportFailure();
  }
}

std::string Preferences::ToText() const {
  auto json = nlohmann::json::object();
  for (const auto& [key, value] : _values) {
    std::visit([&](const auto& plain) { json[key] = plain; }, value);
  }
  // Invalid UTF-8 in a string is replaced, where the default would throw and nothing would be
  // saved.
  return json.dump(2, ' ', false, nlohmann::json::error_handler_t::replace);
}

Preferences::Values Preferences::Read(const std::filesystem::path& file) {
  Values values;
  const auto text = ReadFile(file);
  if (!text) return values;
  for (const auto& [key, value] : nlohmann::json::parse(*text).items()) {
    if (value.is_string()) {
      values[key] = value.get<std::string>();
    } else if (value.is_number_integer()) {
      values[key] = value.get<int>();
    }
  }
  return values;
}

}  // namespace Engine
