#pragma once

#include <map>
#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Engine/Container/Container.h"
#include "Modules/Records/Codec.h"

namespace Velmora {

enum class StorageType { Preferences, FileStorage, NativeStorage };

namespace Spi {

// A storage back end. The game registers none yet.
class IStorage {
 public:
  virtual ~IStorage() = default;
  virtual Velmora::StorageType StorageType() const = 0;
  virtual Engine::Task<bool> TrySave(std::string key, std::string data) = 0;
  virtual Engine::Task<std::optional<std::string>> TryLoad(std::string key) = 0;
  virtual Engine::Task<bool> TryDelete(std::string key) = 0;
};

}  // namespace Spi

// Stores values in the back end that the caller selects. Without that back end, or with a blank key, nothing
// is saved or found.
class StorageService {
 public:
  explicit StorageService(const Engine::All<Spi::IStorage>& storages) {
    for (Spi::IStorage* storage : storages) _storages.emplace(storage->StorageType(), storage);
  }

  template <class T>
  Engine::Task<bool> TrySave(std::string key, T data, StorageType storageType) {
    Spi::IStorage* const storage = Find(key, storageType);
    co_return storage&& co_await storage->TrySave(key, ToJson(data));
  }

  template <class T>
  Engine::Task<std::optional<T>> TryLoad(std::string key, StorageType storageType) {
    Spi::IStorage* const storage = Find(key, storageType);
    const auto text = storage ? co_await storage->TryLoad(key) : std::nullopt;
    T data{};
    co_return text&& FromJson(*text, data) ? std::optional(std::move(data)) : std::nullopt;
  }

  Engine::Task<bool> TryDelete(std::string key, StorageType storageType) {
    Spi::IStorage* const storage = Find(key, storageType);
    co_return storage&& co_await storage->TryDelete(key);
  }

 private:
  Spi::IStorage* Find(const std::string& key, StorageType storageType) const {
    const bool isBlank = key.find_first_not_of(" \t\r\n") == std::string::npos;
    const auto found = _storages.find(storageType);
    return isBlank || found == _storages.end() ? nullptr : found->second;
  }

  std::map<StorageType, Spi::IStorage*> _storages;  // the first of each type
};

}  // namespace Velmora
