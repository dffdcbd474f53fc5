#pragma once

#include "Modules/Logging/LogManager.h"

namespace Velmora {

// Drops every entry while its switch is off, except in the developer build. IsEnabled ignores the switch.
template <class Interface>
class SwitchedLogger : public Interface {
 public:
  explicit SwitchedLogger(bool isOn, ILogger& logger = LogManager::GetLogger())
      : _logger(logger), _isOn(isOn) {}

  void Log(LogLevel level, const LogEntry& entry) override {
    if (_isOn || LogManager::IsWritingEverything()) _logger.Log(level, entry);
  }
  bool IsEnabled(LogLevel level) const override { return _logger.IsEnabled(level); }

 private:
  ILogger& _logger;
  const bool _isOn;
};

// The logger of a module. Its installer makes one from the module's switch, and services keep it by value.
using ModuleLogger = SwitchedLogger<ILogger>;

}  // namespace Velmora
