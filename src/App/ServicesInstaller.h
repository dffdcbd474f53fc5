#pragma once

#include "Modules/Clock/DateTimeWrapperInitializer.h"
#include "Modules/Login/LoginInstallers.h"
#include "Modules/RemoteSegmentation/RemoteSegmentationService.h"

namespace Tilvane {

// What the game takes from its backend at every start: a session, a configuration and the time.
class ServicesInstaller : public Velmora::SceneComponentScope {
 public:
  void Install(Velmora::ContainerBuilder& builder) override {
    loginInstaller.Install(builder);
    remoteSegmentationInstaller.Install(builder);
    builder.Single<Velmora::DateTimeWrapperInitializer>().As<Engine::IInitializable>();
  }

  Velmora::VelmoraLoginServiceInstaller loginInstaller;
  Velmora::RemoteSegmentationInstaller remoteSegmentationInstaller;
};

}  // namespace Tilvane
