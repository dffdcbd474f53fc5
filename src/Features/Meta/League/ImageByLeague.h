#pragma once

#include "Engine/Scene/Component.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Tilvane {

// A league's emblem and colours.
struct LeagueLook {
  LeagueId leagueId;
  const char* picture;
  std::uint32_t top, bottom, rim;  // of the emblem; the bottom one also frames the board
  std::uint32_t skyTop, skyBottom, hills, zone;
};

const LeagueLook& LookOf(LeagueId id);  // an unknown league looks like the first

// A league's emblem, on a square <Plate> of any size: something that flies, on a plate with a rim.
class ImageByLeague : public Engine::Component {
 public:
  void SetImage(LeagueId id);
};

}  // namespace Tilvane
