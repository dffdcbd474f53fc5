#pragma once

#include "Engine/Scene/Component.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Tilvane {

// A league's emblem, on a square <Plate> of any size: something that flies, on a plate with a rim.
class ImageByLeague : public Engine::Component {
 public:
  void SetImage(LeagueId id);
};

}  // namespace Tilvane
