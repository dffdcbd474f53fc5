#pragma once

#include <string>

#include "Engine/Core/Console.h"

namespace Velmora {

// Where a platform with alternate application icons would switch them. This one has none.
class AppIconChangerExample {
 public:
  static bool SupportsAlternateIcons() {
    ReportUnsupported("SupportsAlternateIcons");
    return false;
  }
  static std::string AlternateIconName() {
    ReportUnsupported("AlternateIconName");
    return {};
  }
  static void SetAlternateIconName(const std::string& iconName) { ReportUnsupported("SetAlternateIconName"); }

 private:
  static void ReportUnsupported(const std::string& member) {
    Engine::Console::Write(Engine::ConsoleLevel::Message, member + " is not supported on this device.");
  }
};

}  // namespace Velmora
