#include "Pace.h"

#include <algorithm>

namespace {

constexpr int keptEvery = 25;
constexpr int largeLists = 300;  // categories

// Long enough to forget a category, yet short enough to leave a choice.
int RestFor(int categories, int rows) { return std::min(40, categories * 6 / 10 / rows); }

}  // namespace

Pace CoursePace(int categories, int levels, int rows) {
  const int usable = categories - categories / keptEvery;
  const bool isLarge = categories >= largeLists;
  const int opening = isLarge ? 100 : 50;
  const int newPercent = isLarge ? 78 : 54;  // of the rows of the opening, at least
  const int knownAfterOpening =
      std::clamp(opening * rows * newPercent / 100, usable * 60 / 100, usable * 94 / 100);

  Pace pace{.rest = RestFor(knownAfterOpening, rows), .keptEvery = keptEvery};
  const auto riseTo = [&](int level, int known) {
    const int firstLevel = std::ssize(pace.known);
    const int firstKnown = pace.known.empty() ? 0 : pace.known.back();
    for (int step = 1; step <= level - firstLevel; ++step)
      pace.known.push_back(firstKnown + (known - firstKnown) * step / (level - firstLevel));
  };
  riseTo(pace.rest, pace.rest * rows);  // nothing can come again yet
  riseTo(opening, knownAfterOpening);
  riseTo(levels, usable);
  return pace;
}

Pace EvenPace(int categories, int rows) { return {.rest = RestFor(categories, rows)}; }
