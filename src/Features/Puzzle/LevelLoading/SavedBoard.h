#pragma once

#include <span>

#include "Features/Common/User/LevelData.h"

namespace Tilvane {

// Whether playing the fresh layout can have led to the saved board, and the level is not over yet. Anything
// else comes from a damaged file or from other content, and might never be won.
bool CanBeResumed(const Record::LevelData& saved, const Record::LevelData& laidOut,
                  std::span<const TileInfo> pictureCategoryCells);

}  // namespace Tilvane
