#pragma once

#include "Engine/Async/Task.h"

namespace Velmora {

enum class ConnectionType { Undefined, WiFi, Mobile };
enum class ConnectionQuality { Ultra, High, Medium, Low, VeryLow, NotDetermined };

class INetworkQualityService {
 public:
  virtual ~INetworkQualityService() = default;
  virtual ConnectionType GetConnectionType() const = 0;

  // Times a request to the backend.
  virtual Engine::Task<ConnectionQuality> GetConnectionQuality() = 0;
};

}  // namespace Velmora
