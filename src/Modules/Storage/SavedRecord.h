#pragma once

#include <string>
#include <utility>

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

  T& operator*() { return _value; }
  const T& operator*() const { return _value; }
  T* operator->() { return &_value; }
  const T* operator->() const { return &_value; }

  // Starts a new record where no file can be read.
  void Load() {
    _value = T();
    _storage.Read(_key, [this](const std::string& text) { return FromJson(text, _value); });
  }

  // May be called as often as something changes: the file is written once, when the frame ends.
  void Save() {
    if (!_isCleared) _storage.Write(_key, [this](std::string& text) { AppendJson(text, _value); });
  }

  // Deletes the file and starts a new record, which is not written in this run.
  void Clear() {
    _isCleared = true;
    _value = T();
    _storage.Delete(_key);
  }

 private:
  IStorage& _storage;
  std::string _key;
  T _value;
  bool _isCleared = false;
};

}  // namespace Velmora
