#pragma once

#include <cstdlib>

#include "Support/Player.h"

namespace Tilvane {

// Where tests leave pictures of what they check; null unless TILVANE_SHOTS names a folder.
inline const char* ShotsFolder() { return std::getenv("TILVANE_SHOTS"); }

inline void LeaveShot(Player& player, const std::string& name) {
  if (ShotsFolder()) player.Shot(std::filesystem::path(ShotsFolder()) / (name + ".png"));
}

}  // namespace Tilvane
