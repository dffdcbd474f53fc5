/*
 * Turns version text into three numbers and back. Parse and Current both rest on TryParse, so a
 * malformed build version makes Current throw.
 */
#include "Modules/Tools/AppVersion.h"

#include <charconv>
#include <stdexcept>

#include "Engine/Core/Format.h"
#include "Platform/BuildInfo.h"

namespace Velmora {

AppVersion AppVersion::Parse(std::string_view value) {
  if (const auto version = TryParse(value)) return *version;
  throw std::invalid_argument(
      Engine::Fill("Invalid app version format: {0}. Expected format: x.y.z. Provided value: {0}", value));
}

std::optional<AppVersion> AppVersion::TryParse(std::string_view value) {
  AppVersion version;
  const char* rest = value.data();
  const char* const end = rest + value.size();
  for (int* part : {&version.major, &version.minor, &version.patch}) {
    if (part != &version.major) {
      if (rest == end || *rest != '.') return std::nullopt;
      ++rest;
    }
    // from_chars would accept a minus sign, so "1.-2.0" has to be refused here. A number too large
    // for int fails below.
    if (rest == end || *rest == '-') return std::nullopt;
    const auto [after, error] = std::from_chars(rest, end, *part);
    if (error != std::errc()) return std::nullopt;
    rest = after;
  }
  return rest == end ? std::optional(version) : std::nullopt;
}

AppVersion AppVersion::Current() { return Parse(LoadBuildInfo().version); }

std::string AppVersion::ToString() const { return Engine::Fill("{0}.{1}.{2}", major, minor, patch); }

}  // namespace Velmora
