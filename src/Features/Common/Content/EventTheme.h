#pragma once

#include <string>
#include <string_view>

namespace Tilvane {

// An event's id without its year: "27_Kites" gives "Kites". Its name, icon and levels return with the theme.
inline std::string ThemeOfEvent(std::string_view eventId) {
  constexpr std::size_t YearLength = 3;
  return std::string(eventId.size() > YearLength ? eventId.substr(YearLength) : eventId);
}

}  // namespace Tilvane
