#pragma once

#include <stdexcept>
#include <string>
#include <utility>

#include "Engine/Core/Console.h"
#include "Modules/Records/Codec.h"
#include "Modules/Storage/Storage.h"

namespace Velmora {

// A record and its file. Change it in place, then call Save.
template <class T>
class SavedRecord {
 public:
  SavedRecord(IStorage& storage, std::string key) : _storage(storage), _key(std::move(key)) {}
  SavedRecord(const SavedRecord&) = delete;
  SavedRecord& operator=(const SavedRecord&) = delete;
  ~SavedRecord() { _storage.Flush(); }

  // These throw std::logic_error before Load, which would overwrite whatever was read or changed.
  T& operator*() { return *operator->(); }
  const T& operator*() const { return *operator->(); }
  T* operator->() {
    RequireLoaded();
    return &_value;
  }
  const T* operator->() const {
    RequireLoaded();
    return &_value;
  }
  void RequireLoaded() const {
    if (!_isLoaded) throw std::logic_error("The record \"" + _key + "\" is used before it is loaded.");
  }

  // Starts a new record where no file can be read. A file with none of the record's keys counts as
  // unreadable.
  void Load() {
    // Into a new value: a Save earlier in this frame has yet to take its text from the present one.
    T loaded{};
    _storage.Read(_key, [&](const std::string& text) { return FromRecordJson(text, loaded); });
    _value = std::move(loaded);
    _isLoaded = true;
  }

  // May be called as often as something changes: the file is written once, when the frame ends. Before Load
  // it is refused, or else defaults would replace the file.
  void Save() {
    if (_isCleared) return;
    if (_isLoaded) {
      _storage.Write(_key, [this](std::string& text) { AppendJson(text, _value); });
    } else {
      Engine::Console::Write(Engine::ConsoleLevel::Error, _key + " is not loaded and can't be saved.");
    }
  }

  // Deletes the file and starts a new record, which is not written in this run.
  void Clear() {
    _isCleared = _isLoaded = true;
    _value = T();
    _storage.Delete(_key);
  }

 private:
  IStorage& _storage;
  std::string _key;
  T _value;
  bool _isLoaded = false;
  bool _isCleared = false;
};

}  // namespace Velmora
