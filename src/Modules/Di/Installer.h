#pragma once

#include <memory>
#include <vector>

#include "Engine/Container/Container.h"

namespace Velmora {

using Engine::ContainerBuilder;

// Registers one feature: class LeagueInstaller : public Installer<LeagueInstaller>. It lives only while it
// installs.
template <class T>
class Installer {
 public:
  virtual ~Installer() = default;

  static void Install(ContainerBuilder& builder) {
    T installer;
    static_cast<Installer&>(installer).InternalInstall(builder);
  }

 private:
  virtual void InternalInstall(ContainerBuilder& builder) = 0;
};

// An installer that carries settings of its own.
class SettingsAssetScope {
 public:
  virtual ~SettingsAssetScope() = default;
  virtual void Install(ContainerBuilder& builder) = 0;
};

// An installer that hands objects of the first scene to the container.
class SceneComponentScope {
 public:
  virtual ~SceneComponentScope() = default;
  virtual void Install(ContainerBuilder& builder) = 0;
};

// The root scope: its installers in their order, settings first.
class CustomLifetimeScope {
 public:
  virtual ~CustomLifetimeScope() = default;

  void Configure(ContainerBuilder& builder) {
    for (const auto& scope : settingsAssetScopes) scope->Install(builder);
    for (const auto& scope : sceneComponentScopes) scope->Install(builder);
    Install(builder);
  }

  std::vector<std::unique_ptr<SettingsAssetScope>> settingsAssetScopes;
  std::vector<std::unique_ptr<SceneComponentScope>> sceneComponentScopes;

 private:
  virtual void Install(ContainerBuilder& builder) {}
};

}  // namespace Velmora
