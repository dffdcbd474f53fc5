#pragma once

#include <string>
#include <vector>

#include "Features/Common/Level/Tile.h"

// Which tiles a colour hint paints.
namespace Tilvane {

enum class ColorHintType {
  Default,  // as many as there are
  Smart,    // from different rows, of a category that had no hint yet
  Limited,  // tiles that already share a row, of a category that had a hint
};

// The unpainted tiles of one category, in board order.
struct HintCandidates {
  std::vector<const Tile*> tiles;
  bool isBoosted = false;  // the category had a hint
};

// Returns tiles of one category: possibly more than were asked for, or none.
std::vector<const Tile*> FindBestFit(ColorHintType type, const std::vector<HintCandidates>& categories,
                                     int numTilesToHint);

}  // namespace Tilvane
