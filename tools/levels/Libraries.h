#pragma once

#include <vector>

#include "Library.h"

// The sequences of levels that the game ships. The same lists always give the same levels.
std::vector<LevelJson> DealCourse(const WordLists& lists, const Size& size);
std::vector<LevelJson> DealDays(const WordLists& lists);  // three levels a day
// `theme` holds the categories that the levels lean to, and may be empty.
std::vector<LevelJson> DealEvent(const WordLists& lists, const std::vector<int>& theme, int seed);
std::vector<LevelJson> DealPictures(const WordLists& lists);
