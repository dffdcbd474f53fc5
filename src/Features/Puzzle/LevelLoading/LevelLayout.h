#pragma once

#include "Features/Common/Level/LevelInfo.h"
#include "Features/Common/User/LevelData.h"

namespace Tilvane {

// A new level, its tiles laid out in the order of that attempt (counted from 0). The level's
// pictureCategoryCells are those of the same order afterwards.
Record::LevelData LayOut(LevelInfo& level, int attempt);

}  // namespace Tilvane
