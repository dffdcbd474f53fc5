#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Pace.h"
#include "Random.h"
#include "WordLists.h"

// What a level shall be.
struct Wish {
  int columns = 6;
  std::vector<int> difficulties;  // of its rows
  int traps = 0;                  // words that would also pass in another row
  int extraDifficulty = 0;        // of a category that hides a word in every row; 0 for none
  bool hasCiphers = false;        // every row has words that can be garbled
  int backs = 0;                  // words for the backs of tiles: alike, and at home in no row
  int merges = 0;                 // further rows, each of which turns into a word of another row
  bool showsPictures = false;     // of what has merged, in place of the word
  std::vector<int> theme;         // categories, of which the first row is one; empty for any
};

struct Row {
  int category;
  std::vector<int> words;
  const Merge* merge = nullptr;  // into a word of another row; null for a row that stays
};

struct Deal {
  std::vector<Row> rows;  // those that merge come last
  std::optional<int> extraCategory;
  std::vector<int> backs;
};

// Deals level after level from the same lists, so that every category has its turn and its rest, and every
// word of it too.
//
// A level has one solution only, since a word fits no row but its own. A trap does; yet traps lead only from
// a row to one before it. So the last row is sure, and with it the one before: nothing leads round to a
// second solution. That holds as far as the lists know what fits, which they never do of an open category:
// it gets no traps, hides in no level, and meets neither another open one nor the backs of tiles.
class Dealer {
 public:
  Dealer(const WordLists& lists, Pace pace, Random& random);

  Deal Next(const Wish& wish);

 private:
  using Condition = std::function<bool(int)>;  // on a category or a word

  struct History {
    int lastLevel = -1000;
    int timesDealt = 0;  // a latecomer starts at the average, or else it would come at every chance
    int timesExtra = 0;
  };

  std::optional<Deal> Try(const Wish& wish);
  bool DrawMerges(const Wish& wish, Deal& deal);
  bool DrawRows(const Wish& wish, Deal& deal);
  bool DrawWords(const Wish& wish, Deal& deal);
  bool DrawBacks(const Wish& wish, Deal& deal);

  std::optional<int> Draw(const Deal& deal, int difficulty, const Condition& isWanted);
  bool Draw(Row& row, int count, const Condition& isWanted);  // false when there are too few

  void Remember(const Deal& deal);
  int CostOfNew(const Deal& deal) const;
  int AverageTimesDealt() const;

  bool HasRested(int category) const;
  bool IsAvailable(int category) const;
  bool HasHost(const Merge& merge, std::optional<int> extraCategory = {}) const;
  bool CanHide(int extraCategory, const Wish& wish, const Deal& deal) const;
  bool AreAlike(int word, int other) const;
  bool AreApart(const Deal& deal, int category) const;

  const WordLists& _lists;
  const Pace _pace;
  Random& _random;
  std::vector<std::vector<bool>> _areApart;   // [category][category]: nobody mixes them up
  std::vector<std::vector<bool>> _shareWord;  // [category][category]: one can lay a trap for the other
  std::vector<History> _histories;            // [category]
  std::vector<std::string> _folded;           // [word]
  std::vector<int> _timesWordDealt;           // [word]: in any category
  std::vector<std::vector<int>> _sharing;     // [category]: others with one of its words
  std::vector<std::vector<int>> _hosts;       // [merge]: categories with its word
  std::vector<int> _lastMerged;               // [merge]: the level
  int _known = 0;                             // categories that have had a row
  int _rows = 0;                              // dealt so far
  int _level = 0;
  int _attempt = 0;  // at this level: the more, the less choosy
};
