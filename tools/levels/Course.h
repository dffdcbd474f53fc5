#pragma once

#include <string_view>

#include "Dealer.h"

// The way from a player's first level to the last: what each of them shall be like.

struct Size {
  std::string_view name;
  int columns;
  int rows;
};
inline constexpr Size smallSize{"6x4", 6, 4};
inline constexpr Size largeSize{"7x5", 7, 5};

struct Plan {
  Size size;
  Wish wish;
  std::string_view difficulty = "easy";
  bool isHard = false;
  bool hasAnagrams = false;
  bool hasBlanks = false;
  bool hasPictures = false;
  int seconds = 0;  // of a level against time
  int swaps = 0;    // that would solve it, while players learn; else it begins in a proper mess
};

// Numbers and stages count from 1. A day has three levels, the last of them on the large board.
Plan PlanLevel(int number, const Size& size, bool hasAlphabet);
Plan PlanDaily(int stage);
Plan PlanPictures(int number);

// An event's three pictures have 9, 16 and 25 levels, of one to three stages.
inline constexpr int eventLevels = 50;
int CountEventStages(int number);
Plan PlanEvent(int number, int stage);
