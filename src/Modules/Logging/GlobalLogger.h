#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/Logging/ModuleLogger.h"

namespace Velmora {

// The logger that the asset loaders and caches share.
class IGlobalLogger : public ILogger {};

struct GlobalLoggerSettings {
  bool isLogging = false;
};

using GlobalLogger = SwitchedLogger<IGlobalLogger>;

class GlobalLoggerInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override {
    builder
        .Single<GlobalLogger>([settings = settings](Engine::Container&) {
          return std::make_unique<GlobalLogger>(settings.isLogging);
        })
        .As<IGlobalLogger>();
  }

  GlobalLoggerSettings settings;
};

}  // namespace Velmora
