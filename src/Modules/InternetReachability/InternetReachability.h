#pragma once

namespace Velmora {

class IInternetReachabilityProvider {
 public:
  virtual ~IInternetReachabilityProvider() = default;

  // Whether the device has a route to a network now.
  virtual bool IsReachable() const = 0;
};

// For a game without a backend.
class NoInternet : public IInternetReachabilityProvider {
 public:
  bool IsReachable() const override { return false; }
};

}  // namespace Velmora
