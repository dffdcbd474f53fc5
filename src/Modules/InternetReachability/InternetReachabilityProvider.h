#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Platform/Device.h"

namespace Velmora {

class InternetReachabilityProvider : public IInternetReachabilityProvider {
 public:
  explicit InternetReachabilityProvider(const Device& device) : _device(device) {}

  bool IsReachable() const override { return _device.Reachability() != NetworkReachability::NotReachable; }

 private:
  const Device& _device;
};

class InternetReachabilityInstaller : public Installer<InternetReachabilityInstaller> {
  void InternalInstall(ContainerBuilder& builder) override {
    builder.Single<InternetReachabilityProvider>().As<IInternetReachabilityProvider>();
  }
};

}  // namespace Velmora
