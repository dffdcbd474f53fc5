/*
 * Chooses the tiles of one category for a hint. For Smart and Limited, categories are reduced to
 * candidates by grouping their tiles by row, and a candidate must be strictly larger to replace
 * the best, so the earlier one wins a tie. The largest whole category is tracked alongside as a
 * fallback.
 */
#include "Features/Puzzle/Board/ColorHint.h"

#include <map>

namespace Tilvane {

namespace {

using Tiles = std::vector<const Tile*>;

std::map<int, Tiles> ByRow(const Tiles& tiles) {
  std::map<int, Tiles> rows;
  for (const Tile* tile : tiles) rows[tile->coordinates.y].push_back(tile);
  return rows;
}

Tiles OneOfEachRow(const Tiles& tiles) {
  Tiles firsts;
  for (const auto& [y, row] : ByRow(tiles)) firsts.push_back(row.front());
  return firsts;
}

Tiles LargestRow(const Tiles& tiles) {
  Tiles largest;
  for (const auto& [y, row] : ByRow(tiles)) {
    if (row.size() > largest.size()) largest = row;
  }
  return largest;
}

}  // namespace

Tiles FindBestFit(ColorHintType type, const std::vector<HintCandidates>& categories, int numTilesToHint) {
  Tiles most;
  Tiles best;
  bool isBestBoosted = false;
  for (const auto& [tiles, isBoosted] : categories) {
    if (tiles.size() > most.size()) most = tiles;

    const bool isPassedOver = type == ColorHintType::Smart ? isBoosted : isBestBoosted && !isBoosted;
    if (type == ColorHintType::Default || isPassedOver) continue;
    Tiles candidate = type == ColorHintType::Smart ? OneOfEachRow(tiles) : LargestRow(tiles);
    if (candidate.size() <= best.size()) continue;
    best = std::move(candidate);
    isBestBoosted = isBoosted;
  }
  // Asked for 3, with a best of 2 and a largest category of 4, it returns the 4. With Default,
  // best stays empty, so a request for at least one tile gets the largest category.
  return std::ssize(best) < numTilesToHint && best.size() < most.size() ? most : best;
}

}  // namespace Tilvane
