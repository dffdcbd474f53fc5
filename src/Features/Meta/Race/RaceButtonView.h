#pragma once

#include "Features/Common/Widgets/WidgetButton.h"

namespace Tilvane {

struct RaceDataContainerRemake;

// The race's button on the menu and on the win screen, with the time left and the player's place.
class RaceButtonView : public WidgetButton {
 public:
  void SetupButton(const RaceDataContainerRemake& raceDataContainer);
};

}  // namespace Tilvane
