// deal words LISTS LEVELS: deals all levels of a language from the word lists in its folder.
// deal pictures LISTS LEVELS: the same for picture levels.

#include <algorithm>
#include <iostream>

#include "Library.h"

namespace fs = std::filesystem;

namespace {

// Small lists carry fewer levels, and their categories come again sooner.
int LevelsFrom(const WordLists& lists, int wanted) {
  return std::min(wanted, static_cast<int>(lists.categories.size()) * 3 / 2);
}
int RestFrom(const WordLists& lists, int rows) {
  return std::min(40, static_cast<int>(lists.categories.size()) * 6 / 10 / rows);
}

void DealWords(const fs::path& folder, const fs::path& levels) {
  const WordLists lists = ReadLanguage(folder);
  const std::string language = folder.filename().string();

  for (const Size& size : {smallSize, largeSize}) {
    Random random(size.rows);
    Dealer dealer(lists, RestFrom(lists, size.rows), random);
    std::vector<LevelJson> course;
    for (int number = 1; number <= LevelsFrom(lists, 600); ++number) {
      const Plan plan = PlanLevel(number, size);
      course.push_back(ToJson(plan, dealer.Next(plan.wish), {}, lists, random));
    }
    const std::string name(size.name);
    WriteLibrary(levels / language / (name + ".json"), language + "-" + name, course, course.size());
  }

  Random random(365);
  Dealer dealer(lists, RestFrom(lists, largeSize.rows), random);
  std::vector<LevelJson> days;
  while (std::ssize(days) + 3 <= LevelsFrom(lists, 450)) {
    for (int stage = 1; stage <= 3; ++stage) {
      const Plan plan = PlanDaily(stage);
      days.push_back(ToJson(plan, dealer.Next(plan.wish), {}, lists, random));
    }
  }
  constexpr int daysFrom2025February1To2028December31 = 1430;
  WriteLibrary(levels / language / "daily.json", language + "-daily", days,
               3 * daysFrom2025February1To2028December31);
}

void DealPictures(const fs::path& folder, const fs::path& levels) {
  const WordLists lists = ReadPictures(folder);
  std::vector<Merge> merges = ReadMerges(folder / "merges.txt", lists);

  Random random(60);
  Dealer dealer(lists, RestFrom(lists, largeSize.rows), random);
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
  WriteLibrary(levels / "pictures.json", "pictures", course, course.size());
}

}  // namespace

int main(int argc, char** argv) try {
  const std::vector<std::string> arguments(argv + 1, argv + argc);
  if (arguments.size() == 3 && arguments[0] == "words") {
    DealWords(arguments[1], arguments[2]);
  } else if (arguments.size() == 3 && arguments[0] == "pictures") {
    DealPictures(arguments[1], arguments[2]);
  } else {
    throw std::runtime_error("usage: deal words|pictures LISTS LEVELS");
  }
} catch (const std::exception& error) {
  std::cerr << "deal: " << error.what() << '\n';
  return 1;
}
