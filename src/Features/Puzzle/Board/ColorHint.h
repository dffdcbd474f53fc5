#pragma once

#include <string>
#include <vector>

#include "Features/Common/Level/Tile.h"

// Which tiles a colour hint paints.
namespace Tilvane {

enum class ColorHintType {
  Default,  // as many as there are
  Smart,    // from different rows, of a category that had no hint yet
  Limited,  // that lie in one row already, of a category that had one
};

// What is left to paint of one category, in the order of the board.
struct HintCandidates {
  std::vector<const Tile*> tiles;
  bool isBoosted = false;  // the category had a hint
};

// All are of one category; there may be more than are wanted, or none.
std::vector<const Tile*> FindBestFit(ColorHintType type, const std::vector<HintCandidates>& categories,
                                     int numTilesToHint);

}  // namespace Tilvane
