/*
 * Splits flag masks into single kinds, joins their names into a text, and reads a mask from a
 * number or from comma-separated names.
 */
#include "Modules/Analytics/AnalyticsType.h"

#include <algorithm>
#include <charconv>
#include <ranges>

#include "Modules/Tools/EnumExtensions.h"

namespace Velmora {

namespace {

std::string_view Trimmed(std::string_view text) {
  // For text of blanks alone, the start is clamped to the size, and the end search yields npos,
  // whose + 1 wraps to 0, so the result is empty.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  return text.substr(0, text.find_last_not_of(' ') + 1);
}

}  // namespace

std::vector<AnalyticsType> GetIndividualFlags(AnalyticsType mask) {
  using enum AnalyticsType;
  std::vector flags{Firebase, Appsflyer, Facebook, InHouse};
  std::erase_if(flags, [&](AnalyticsType kind) { return !Contains(mask, kind); });
  return flags;
}

std::string ToFriendlyString(AnalyticsType mask) {
  std::string text;
  for (const AnalyticsType kind : GetIndividualFlags(mask)) {
    text += (text.empty() ? "" : " | ") + Engine::NameOf(kind);
  }
  return text;
}

std::optional<AnalyticsType> ParseAnalyticsType(std::string_view text) {
  text = Trimmed(text);
  if (text.empty()) return {};
  int number = 0;
  const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
  // The number must fill the whole text: "9" gives Firebase and InHouse, while "9x" is tried as a
  // name.
  if (error == std::errc() && end == text.end()) return AnalyticsType{number};

  AnalyticsType mask{};
  for (const auto name : std::views::split(text, ',')) {
    const auto kind = ParseEnum<AnalyticsType>(Trimmed({name.begin(), name.end()}));
    if (!kind) return {};
    mask = mask | *kind;
  }
  return mask;
}

}  // namespace Velmora
