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

// App Tracking Transparency and the identifier for advertisers on iOS.
class IAppTrackingClient {
 public:
  enum class Status { NotDetermined, Restricted, Denied, Authorized };

  virtual ~IAppTrackingClient() = default;

  virtual std::string GetId() = 0;
  virtual Status GetAuthorizationStatus() = 0;
};

}  // namespace Velmora
