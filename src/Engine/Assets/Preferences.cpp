#include "Engine/Assets/Preferences.h"

#include <nlohmann/json.hpp>

#include "Engine/Core/Console.h"
#include "Engine/Core/Files.h"

namespace Engine {

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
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
    _isWritable = false;
  } catch (const nlohmann::json::exception&) {
    Console::WriteException("The preferences cannot be read and start anew", std::current_exception());
    setAside();
  }
}

void Preferences::Set(const std::string& key, std::variant<int, std::string> value) {
  const auto [entry, isNew] = _values.try_emplace(key, value);
  if (!isNew && entry->second == value) return;
  entry->second = std::move(value);
  MarkChanged();
}

void Preferences::Delete(const std::string& key) {
  if (_values.erase(key) > 0) MarkChanged();
}

void Preferences::DeleteAll() {
  _values.clear();
  _isWritable = false;
  if (_file.empty()) return;
  std::filesystem::remove(_file);
  std::filesystem::remove(std::filesystem::path(_file).replace_extension(".tmp"));
  for (const auto& copy : FilesSetAside(_file)) std::filesystem::remove_all(copy);
}

void Preferences::Save() {
  if (_isSaved || !_isWritable || _file.empty()) return;
  try {
    auto json = nlohmann::json::object();
    for (const auto& [key, value] : _values) {
      std::visit([&](const auto& plain) { json[key] = plain; }, value);
    }
    WriteFileSafely(_file, json.dump(2, ' ', false, nlohmann::json::error_handler_t::replace));
    _isSaved = true;
  } catch (...) {
    Console::WriteException("The preferences cannot be saved", std::current_exception());
  }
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
