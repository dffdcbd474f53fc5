#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/Logging/LogManager.h"

namespace Velmora {

// The logger that the asset loaders and caches share.
class IGlobalLogger : public ILogger {};

struct GlobalLoggerSettings {
  bool isLogging = false;
};

// Writes nothing while its switch is off, although IsEnabled returns true.
class GlobalLogger : public IGlobalLogger {
 public:
  GlobalLogger(ILogger& logger, GlobalLoggerSettings settings) : _logger(logger), _settings(settings) {}

  void Log(LogLevel level, const LogEntry& entry) override {
    if (_settings.isLogging) _logger.Log(level, entry);
  }
  bool IsEnabled(LogLevel level) const override { return _logger.IsEnabled(level); }

 private:
  ILogger& _logger;
  const GlobalLoggerSettings _settings;
};

class GlobalLoggerInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override {
    builder
        .Single<GlobalLogger>([settings = settings](Engine::Container&) {
          return std::make_unique<GlobalLogger>(LogManager::GetLogger(), settings);
        })
        .As<IGlobalLogger>();
  }

  GlobalLoggerSettings settings;
};

}  // namespace Velmora
