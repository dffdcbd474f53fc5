#pragma once

#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Modules/Logging/ModuleLogger.h"

namespace Velmora {

class DeviceIdentifier;
class StorageService;
enum class StorageType;

// Identifies this installation to the backend: the stored token, or else the device's identifier.
class InstallationTokenProvider {
 public:
  InstallationTokenProvider(StorageService& storage, DeviceIdentifier& device, ModuleLogger logger)
      : _storage(storage), _device(device), _logger(logger) {}

  Engine::Task<std::string> GetToken();

 private:
  static constexpr const char* LogTag = "[InstallationTokenProvider]";

  Engine::Task<std::optional<std::string>> TryLoad(StorageType storageType);
  Engine::Task<> TrySave(std::string token, StorageType storageType);

  StorageService& _storage;
  DeviceIdentifier& _device;
  ModuleLogger _logger;
};

}  // namespace Velmora
