/*
 * Turns the way in which a screen was left into its lowercase analytics name; None has no name and
 * gives an empty string.
 */
#pragma once

#include <string_view>

namespace Tilvane {

// How the player left a screen.
enum class PlayerClickType { None, Close, Continue, Back, Info };

constexpr std::string_view ToAnalyticsName(PlayerClickType type) {
  switch (type) {
    case PlayerClickType::Close: return "close";
    case PlayerClickType::Continue: return "continue";
    case PlayerClickType::Back: return "back";
    case PlayerClickType::Info: return "info";
    default: return "";
  }
}

}  // namespace Tilvane
