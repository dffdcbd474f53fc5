/*
 * Turns a level's number into a Plan: board size, time limit, difficulty label and the Wish that
 * tells the Dealer which rows to draw. The ordinary course first picks one Kind for the number and
 * derives nearly everything else from it, while daily, picture and event levels follow their own
 * tables. Nothing is random or remembered here, so the same arguments give the same plan.
 */
#include "Course.h"

#include <algorithm>
#include <functional>

namespace {

// A level has exactly one kind, so two specialities meet only where PlanLevel combines them
// itself, as with an extra category in later Text levels.
enum class Kind { Plain, ExtraCategory, Hard, DoubleSided, Anagram, Blanks, Timed, Text, Pictures };

// A new kind comes alone, and after its first level again and again, told by the last digit of the number.
Kind KindOf(int number, bool hasAlphabet) {
  // The thresholds are the first levels of each kind. 26 brings anagrams and 36 blanks, 18 a text
  // merge and 28 a picture merge, while 39 and 59 are timed but 49 is plain. Without an alphabet,
  // 26 and 36 fall through to Plain.
  const int digit = number % 10;
  const bool isOddTen = number / 10 % 2 == 1;
  if (number >= 7 && (digit == 7 || digit == 2)) return Kind::ExtraCategory;
  if (number >= 20 && digit == 0) return Kind::Hard;
  if (number >= 24 && digit == 4) return Kind::DoubleSided;
  if (number >= 26 && digit == 6 && hasAlphabet) return isOddTen ? Kind::Blanks : Kind::Anagram;
  if (number >= 39 && digit == 9 && isOddTen) return Kind::Timed;
  if (number >= 18 && digit == 8) return isOddTen ? Kind::Text : Kind::Pictures;
  return Kind::Plain;
}

// Of four rows. There is always one to begin with.
std::vector<int> DifficultiesOf(int number, Kind kind) {
  if (number <= 6) return {1, 1, 1, 1};
  if (number <= 14) return {1, 1, 1, 2};
  if (number <= 25) return {1, 1, 2, 2};
  if (number <= 40) return {1, 2, 2, 3};
  // Reached by hard levels from 50 on: 50 and 70 end in 5, 60 and 80 in 4. The hard levels 20, 30
  // and 40 have taken their rows from the steps above.
  if (kind == Kind::Hard) return {2, 3, 3, number % 20 == 0 ? 4 : 5};
  static const std::vector<int> waves[] = {{1, 2, 2, 3}, {1, 2, 3, 3}, {1, 1, 2, 4}, {2, 2, 3, 3},
                                           {1, 2, 2, 5}, {1, 2, 3, 4}, {1, 2, 3, 3}};
  static const std::vector<int> lateWaves[] = {{1, 2, 2, 4}, {1, 2, 3, 3}, {1, 2, 3, 4}, {1, 2, 3, 5},
                                               {1, 2, 3, 4}, {2, 2, 3, 3}, {1, 2, 3, 5}};
  // Level 45 takes wave 45 % 7 = 3, which is {2, 2, 3, 3}. Both tables are indexed by the size of
  // the first, so they must stay equally long.
  return (number <= 100 ? waves : lateWaves)[number % std::size(waves)];
}

}  // namespace

Plan PlanLevel(int number, const Size& size, bool hasAlphabet) {
  const Kind kind = KindOf(number, hasAlphabet);
  Plan plan;
  plan.size = size;
  plan.isHard = kind == Kind::Hard;
  plan.hasAnagrams = kind == Kind::Anagram;
  plan.hasBlanks = kind == Kind::Blanks;
  plan.difficulty = plan.isHard ? "hard" : number <= 25 ? "easy" : "medium";
  // Eight seconds a tile: 192 on the 6x4 board, 280 on the 7x5 one.
  if (kind == Kind::Timed) plan.seconds = 8 * size.columns * size.rows;
  if (plan.isHard && number >= 60 && number % 30 == 0) plan.seconds = 10 * size.columns * size.rows;
  if (number <= 5) plan.swaps = 2 + number;

  Wish& wish = plan.wish;
  wish.columns = size.columns;
  wish.difficulties = DifficultiesOf(number, kind);
  // A fifth row repeats the third difficulty, so {1, 2, 2, 3} becomes {1, 2, 2, 3, 2}. It is added
  // before the sort below, which must cover all rows.
  if (size.rows > 4) wish.difficulties.push_back(wish.difficulties[2]);
  // The row that needs the merged word is the hardest one.
  if (kind == Kind::Text || kind == Kind::Pictures) std::ranges::sort(wish.difficulties, std::greater());
  if (kind == Kind::ExtraCategory) wish.extraDifficulty = number < 20 ? 1 : 3;
  if (kind == Kind::Text && number >= 58) wish.extraDifficulty = 3;
  wish.merges = kind == Kind::Text || kind == Kind::Pictures ? 1 : 0;
  wish.showsPictures = kind == Kind::Pictures;
  wish.hasCiphers = plan.hasAnagrams || plan.hasBlanks;
  if (kind == Kind::DoubleSided) wish.backs = number < 50 ? 2 : 3;
  if (kind == Kind::Hard) wish.traps = number < 50 ? 1 : 2;
  // Below 50 only odd plain levels get a trap: 15 has one, 16 has none.
  if (kind == Kind::Plain && number >= 15) wish.traps = number < 50 ? number % 2 : 1;
  return plan;
}

Plan PlanDaily(int stage) {
  Plan plan;
  plan.size = stage == 3 ? largeSize : smallSize;
  plan.wish.columns = plan.size.columns;
  switch (stage) {
    case 1: plan.wish.difficulties = {1, 1, 2, 2}; break;
    case 2:
      plan.wish.difficulties = {1, 2, 2, 3};
      plan.wish.extraDifficulty = 2;
      plan.difficulty = "medium";
      break;
    default:
      plan.wish.difficulties = {1, 2, 2, 3, 4};
      plan.wish.traps = 1;
      plan.difficulty = "hard";
  }
  return plan;
}

Plan PlanPictures(int number) {
  Plan plan;
  plan.size = number > 12 && number % 4 == 0 ? largeSize : smallSize;
  plan.hasPictures = true;
  plan.wish.showsPictures = true;
  if (number >= 8 && number % 2 == 0) plan.wish.merges = number < 30 ? 1 : 2;
  // These are odd levels (11, 17, 23), while merges and the large board need even ones, so an
  // extra category meets neither.
  const bool hasExtraCategory = number >= 11 && number % 6 == 5;
  if (hasExtraCategory) plan.wish.extraDifficulty = 2;
  plan.seconds = (number <= 10 || hasExtraCategory ? 9 : 7) * plan.size.columns * plan.size.rows;
  plan.difficulty = number <= 10 ? "easy" : "medium";
  plan.wish.columns = plan.size.columns;
  // The last row gets harder every 40 levels: 3 up to level 39, 4 from level 40, 5 from level 80.
  plan.wish.difficulties = number <= 10 ? std::vector{1, 1, 1, 2} : std::vector{1, 2, 2, 3 + number / 40};
  if (plan.size.rows > 4) plan.wish.difficulties.push_back(3);
  return plan;
}

// The limits 9, 25 and 50 close the three pictures. Levels 3, 6 and 9 have two stages, then the
// odd ones up to 25; from 26 on, 30 has three and 31 has one.
int CountEventStages(int number) {
  if (number <= 9) return number % 3 == 0 ? 2 : 1;
  if (number <= 25) return number % 2 + 1;
  return number % 5 == 0 ? 3 : number % 5 == 1 ? 1 : 2;
}

// The stages of a level get harder; its first stage tells the difficulty of the whole.
Plan PlanEvent(int number, int stage) {
  static const std::vector<int> steps[] = {
      {1, 1, 1, 2}, {1, 1, 2, 2}, {2, 1, 2, 3}, {2, 1, 3, 3}, {2, 2, 3, 4}};
  constexpr std::string_view difficulties[] = {"easy", "medium", "hard"};
  const int picture = number <= 9 ? 0 : number <= 25 ? 1 : 2;
  Plan plan;
  plan.size = smallSize;
  plan.difficulty = difficulties[CountEventStages(number) - 1];
  plan.wish.columns = plan.size.columns;
  // Each picture starts one step later. The last has up to three stages, so the highest index is 2
  // + 3 - 1 = 4, the end of the table; more stages or pictures need more steps.
  plan.wish.difficulties = steps[picture + stage - 1];
  if (picture > 0 && stage > 1) plan.wish.traps = 1;
  return plan;
}
