#pragma once

#include <vector>

// How fast a sequence of levels uses up its categories.
struct Pace {
  int rest = 0;            // levels for which a category stays away after each
  std::vector<int> known;  // [level - 1]: categories that a player shall have met by then; empty for no limit
  int keptEvery = 0;       // every such category is kept for other levels; 0 for none
};

// Many new categories in the opening, where players decide whether to stay, and the others evenly up to the
// last level. Some are kept for the daily puzzles.
Pace CoursePace(int categories, int levels, int rows);

// All categories in turn, for levels that have no first and no last.
Pace EvenPace(int categories, int rows);
