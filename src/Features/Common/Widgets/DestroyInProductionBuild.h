#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Platform/BuildInfo.h"

namespace Tilvane {

// Removes its object on phones, unless this is the developer build. <Object developerOnly="yes"/> has one.
class DestroyInProductionBuild : public Engine::Component {
 public:
  DestroyInProductionBuild(const Velmora::BuildKind& build, std::string_view platformName)
      : _isProduction(!build.isDeveloper && (platformName == "Android" || platformName == "iOS")) {}

 private:
  void Awake() override {
    if (_isProduction) Object().Destroy();
  }

  const bool _isProduction;
};

}  // namespace Tilvane
