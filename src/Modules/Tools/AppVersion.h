#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora {

// "1.10.0", which comes after "1.9.9".
struct AppVersion {
  // Throws std::invalid_argument for anything but three numbers separated by dots.
  static AppVersion Parse(std::string_view value);
  static std::optional<AppVersion> TryParse(std::string_view value);

  // The version of the running game.
  static AppVersion Current();

  auto operator<=>(const AppVersion&) const = default;
  std::string ToString() const;

  int major = 0;
  int minor = 0;
  int patch = 0;
};

}  // namespace Velmora
