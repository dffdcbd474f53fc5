#pragma once

#include <filesystem>

#include "Modules/Di/Disposable.h"
#include "Modules/Logging/Logger.h"

namespace Velmora {

// The logger of the infrastructure modules: writes Information and above.
class LogManager {
 public:
  static ILogger& GetLogger();

  // Until the handle goes, every line of the console, a logger's or not, is also written to "Current.log" in
  // this folder. The file grows from run to run; it is opened, and its writer thread started, by the first
  // line.
  static Disposable WriteTo(std::filesystem::path folder);

  // Until the handle goes, every logger writes all of its entries, whatever its level and its switch. The
  // developer build asks for it when it starts.
  static Disposable WriteEverything();
  static bool IsWritingEverything();
};

// The logger of the game's features: writes only Error and Critical.
class LogWrapperManager {
 public:
  static ILogger& GetLogger();
};

}  // namespace Velmora
