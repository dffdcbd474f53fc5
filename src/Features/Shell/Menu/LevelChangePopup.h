#pragma once

#include "Features/Common/Popups/SingleButtonPopup.h"

namespace Tilvane {

// Tells the player that the board size can be chosen.
class LevelChangePopup : public SingleButtonPopup {};

}  // namespace Tilvane
