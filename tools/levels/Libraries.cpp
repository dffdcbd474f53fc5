/*
 * Deals whole sequences of levels: a course, daily puzzles, the stages of an event, and levels
 * from a list of pictures. For each level a plan is made, one Dealer finds the words for its wish,
 * and ToJson joins the two. The Dealer and the random numbers live as long as one sequence and
 * carry state from level to level, so levels must be dealt in order, and a change to one alters
 * those after it.
 */
#include "Libraries.h"

#include <algorithm>

namespace {

// Small lists carry fewer levels.
int LevelsFrom(const WordLists& lists, int wanted) { return std::min(wanted, 2 * lists.RowCount()); }

}  // namespace

std::vector<LevelJson> DealCourse(const WordLists& lists, const Size& size) {
  // Lists with 120 rows give 240 levels; from 300 rows on it is the full 600.
  const int levels = LevelsFrom(lists, 600);
  const bool hasAlphabet = lists.HasAlphabet();
  Random random(size.rows);
  Dealer dealer(lists, CoursePace(lists.RowCount(), levels, size.rows), random);
  std::vector<LevelJson> course;
  bool hasMerged = false;
  for (int number = 1; number <= levels; ++number) {
    Plan plan = PlanLevel(number, size, hasAlphabet);
    if (!hasMerged) plan.wish.showsPictures = false;  // only text levels have a tutorial about it
    const Deal deal = dealer.Next(plan.wish);
    // Rows that merge come last, so the last one tells. The deal is asked, not the wish.
    if (deal.rows.back().merge) hasMerged = true;
    course.push_back(ToJson(plan, deal, lists, random));
  }
  return course;
}

std::vector<LevelJson> DealDays(const WordLists& lists) {
  Random random(365);
  Dealer dealer(lists, EvenPace(lists.RowCount(), largeSize.rows), random);
  std::vector<LevelJson> days;
  // Starts a day only if all three stages fit: a limit of 100 gives 99 levels.
  while (std::ssize(days) + 3 <= LevelsFrom(lists, 450)) {
    for (int stage = 1; stage <= 3; ++stage) {
      const Plan plan = PlanDaily(stage);
      days.push_back(ToJson(plan, dealer.Next(plan.wish), lists, random));
    }
  }
  return days;
}

std::vector<LevelJson> DealEvent(const WordLists& lists, const std::vector<int>& theme, int seed) {
  Random random(seed);
  Pace pace = EvenPace(lists.RowCount(), smallSize.rows);
  // A theme of 12 categories sets the rest to 6, a theme of one to 0.
  if (!theme.empty()) pace.rest = static_cast<int>(theme.size()) / 2;
  Dealer dealer(lists, pace, random);
  std::vector<LevelJson> stages;
  for (int number = 1; number <= eventLevels; ++number) {
    for (int stage = 1; stage <= CountEventStages(number); ++stage) {
      Plan plan = PlanEvent(number, stage);
      plan.wish.theme = theme;
      // The reference holds until the next emplace_back, which may move the stages.
      LevelJson& level = stages.emplace_back(LevelJson{{"levelNumber", number}, {"stageNumber", stage}});
      level.update(ToJson(plan, dealer.Next(plan.wish), lists, random));
    }
  }
  return stages;
}

std::vector<LevelJson> DealPictures(const WordLists& lists) {
  Random random(60);
  Dealer dealer(lists, EvenPace(lists.RowCount(), largeSize.rows), random);
  std::vector<LevelJson> course;
  for (int number = 1; number <= 60; ++number) {
    const Plan plan = PlanPictures(number);
    course.push_back(ToJson(plan, dealer.Next(plan.wish), lists, random));
  }
  return course;
}
