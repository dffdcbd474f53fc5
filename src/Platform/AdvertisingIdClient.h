#pragma once

#include <string>

namespace Velmora {

// The advertising-id client of Android's Play services. Only a phone build registers one. Both calls throw
// when the services are missing or refuse.
class IAdvertisingIdClient {
 public:
  virtual ~IAdvertisingIdClient() = default;

  virtual std::string GetId() = 0;
  virtual bool IsLimitAdTrackingEnabled() = 0;
};

}  // namespace Velmora
