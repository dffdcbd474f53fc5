#include "Libraries.h"

#include <algorithm>

namespace {

// Small lists carry fewer levels.
int LevelsFrom(const WordLists& lists, int wanted) {
  return std::min(wanted, 2 * static_cast<int>(lists.categories.size()));
}

}  // namespace

std::vector<LevelJson> DealCourse(const WordLists& lists, const Size& size) {
  const int levels = LevelsFrom(lists, 600);
  const bool hasAlphabet = lists.HasAlphabet();
  Random random(size.rows);
  Dealer dealer(lists, CoursePace(std::ssize(lists.categories), levels, size.rows), random);
  std::vector<LevelJson> course;
  for (int number = 1; number <= levels; ++number) {
    const Plan plan = PlanLevel(number, size, hasAlphabet);
    course.push_back(ToJson(plan, dealer.Next(plan.wish), {}, lists, random));
  }
  return course;
}

std::vector<LevelJson> DealDays(const WordLists& lists) {
  Random random(365);
  Dealer dealer(lists, EvenPace(std::ssize(lists.categories), largeSize.rows), random);
  std::vector<LevelJson> days;
  while (std::ssize(days) + 3 <= LevelsFrom(lists, 450)) {
    for (int stage = 1; stage <= 3; ++stage) {
      const Plan plan = PlanDaily(stage);
      days.push_back(ToJson(plan, dealer.Next(plan.wish), {}, lists, random));
    }
  }
  return days;
}

std::vector<LevelJson> DealEvent(const WordLists& lists, const std::vector<int>& theme, int seed) {
  Random random(seed);
  Pace pace = EvenPace(std::ssize(lists.categories), smallSize.rows);
  if (!theme.empty()) pace.rest = static_cast<int>(theme.size()) / 2;
  Dealer dealer(lists, pace, random);
  std::vector<LevelJson> stages;
  for (int number = 1; number <= eventLevels; ++number) {
    for (int stage = 1; stage <= CountEventStages(number); ++stage) {
      Plan plan = PlanEvent(number, stage);
      plan.wish.theme = theme;
      LevelJson& level = stages.emplace_back(LevelJson{{"levelNumber", number}, {"stageNumber", stage}});
      level.update(ToJson(plan, dealer.Next(plan.wish), {}, lists, random));
    }
  }
  return stages;
}

std::vector<LevelJson> DealPictures(const WordLists& lists, std::vector<Merge> merges) {
  Random random(60);
  Dealer dealer(lists, EvenPace(std::ssize(lists.categories), largeSize.rows), random);
  std::vector<LevelJson> course;
  for (int number = 1; number <= 60; ++number) {
    const Plan plan = PlanPictures(number);
    std::vector<Merge> found;
    const Deal deal = dealer.Next(plan.wish, [&](const Deal& deal) {
      found = FindMerges(merges, deal, lists, plan);
      return !found.empty() || plan.merges == 0;
    });
    course.push_back(ToJson(plan, deal, found, lists, random));
    for (const Merge& merge : found) {  // the others first, next time
      const auto used = std::ranges::find(merges, merge.picture, &Merge::picture);
      std::rotate(used, used + 1, merges.end());
    }
  }
  return course;
}
