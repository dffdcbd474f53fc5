#pragma once

namespace Velmora {

class IInternetReachabilityProvider {
 public:
  virtual ~IInternetReachabilityProvider() = default;

  // Whether the device has a route to a network now. It sends nothing to find out.
  virtual bool IsReachable() const = 0;
};

}  // namespace Velmora
