#include "Modules/Login/InstallationTokenProvider.h"

#include "Engine/Core/EnumName.h"
#include "Modules/Storage/StorageService.h"
#include "Platform/DeviceIdentifier.h"

namespace Velmora {

namespace {
constexpr const char* StorageKey = "InstallationTokenKey";
}  // namespace

Engine::Task<std::string> InstallationTokenProvider::GetToken() {
  if (const auto token = co_await TryLoad(StorageType::NativeStorage)) co_return *token;
  if (const auto token = co_await TryLoad(StorageType::Preferences)) {
    co_await TrySave(*token, StorageType::NativeStorage);
    co_return *token;
  }
  const std::string token = _device.Get();
  _logger.Information("{0} New token generated", LogTag);
  co_await TrySave(token, StorageType::NativeStorage);
  co_await TrySave(token, StorageType::Preferences);
  co_return token;
}

Engine::Task<std::optional<std::string>> InstallationTokenProvider::TryLoad(StorageType storageType) {
  auto token = co_await _storage.TryLoad<std::string>(StorageKey, storageType);
  if (storageType == StorageType::Preferences && token == "") token.reset();
  if (token) {
    _logger.Information("{0} Token loaded from {1}", LogTag, Engine::NameOf(storageType));
  } else {
    _logger.Information("{0} Can't load token from storage with key {1}", LogTag, StorageKey);
  }
  co_return token;
}

Engine::Task<> InstallationTokenProvider::TrySave(std::string token, StorageType storageType) {
  const bool isSaved = co_await _storage.TrySave(StorageKey, std::move(token), storageType);
  _logger.Information(
      isSaved ? "{0} Token saved with key {1} to {2}" : "{0} Can't save token with key {1} to {2}", LogTag,
      StorageKey, Engine::NameOf(storageType));
}

}  // namespace Velmora
