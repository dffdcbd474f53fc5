#pragma once

#include "Engine/Core/Console.h"
#include "Platform/CrashReporter.h"

namespace Velmora {

// Forwards console errors to the crash reporter, and warnings as breadcrumbs, if crash collection is on at
// construction. Caught exceptions are not sent.
class LogsToCrashlytics {
 public:
  explicit LogsToCrashlytics(CrashReporter& crashReporter) {
    if (!crashReporter.IsCollectionEnabled()) return;
    _console = Engine::Console::Written().Subscribe([&crashReporter](const Engine::ConsoleLine& line) {
      if (line.level == Engine::ConsoleLevel::Warning) crashReporter.Log("LogWarning: " + line.text);
      if (line.level == Engine::ConsoleLevel::Error)
        crashReporter.ReportError("Error: " + line.text, Engine::Console::StackTrace());
    });
  }

 private:
  Engine::Connection _console;
};

}  // namespace Velmora
