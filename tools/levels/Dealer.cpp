/*
 * Deals the categories and words of one level after another, so that words fit only the rows they
 * should and nothing returns too soon. The constructor compares all categories once; Next then
 * makes random attempts, each drawing merges, rows, words and backs in that order, and drops an
 * attempt at the first step that fails. Only a successful deal enters the histories, which steer
 * later draws through costs, so levels must be asked for in playing order. As attempts pile up,
 * the wish is relaxed and chance gets more weight.
 */
#include "Dealer.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <ranges>
#include <span>
#include <stdexcept>

#include "Spelling.h"

namespace {

constexpr int restOfMerges = 100;  // levels: the surprise works once

// Where the lists have too few words in common, a plainer level is better than none.
Wish Relaxed(Wish wish, int attempts) {
  // One trap is given up at every 300th attempt. The extra category goes at 1000, the first merge
  // at 1500 (1500 / 500 - 2 = 1) and a second at 2000.
  wish.traps = std::max(0, wish.traps - attempts / 300);
  wish.merges = std::max(0, wish.merges - std::max(0, attempts / 500 - 2));
  if (attempts >= 1000) wish.extraDifficulty = 0;
  return wish;
}

}  // namespace

// The -1000 lets every merge pass the rest of 100 levels at level 1, and makes unused merges
// cheaper than used ones in DrawMerges.
Dealer::Dealer(const WordLists& lists, Pace pace, Random& random)
    : _lists(lists),
      _pace(std::move(pace)),
      _random(random),
      _areApart(lists.categories.size(), std::vector<bool>(lists.categories.size())),
      _shareWord(_areApart),
      _histories(lists.categories.size()),
      _timesWordDealt(lists.words.size()),
      _lastMerged(lists.merges.size(), -1000) {
  // At most a seventh of the words may also fit the other category, rounded down: 2 of 20, and
  // none of 6. Two open categories, or two from the same shelf, are not apart, however few words
  // they share.
  const auto isApartFrom = [&](const Category& one, int other) {
    const auto intruders =
        std::ranges::count_if(one.words, [&](int word) { return lists.Fits(word, other); });
    if (one.isOpen && lists.categories[other].isOpen) return false;
    return one.shelf != lists.categories[other].shelf && intruders <= std::ssize(one.words) / 7;
  };
  for (const std::string& word : lists.words) _folded.push_back(Folded(word));
  for (int one = 0; one < std::ssize(lists.categories); ++one) {
    // The test works one way only, so both directions must pass. The diagonal stays false: a
    // category isn't apart from itself, which keeps AreApart from letting it into a deal twice.
    for (int other = 0; other < one; ++other) {
      _shareWord[one][other] = _shareWord[other][one] = std::ranges::any_of(
          lists.categories[one].words, [&](int word) { return lists.Deals(other, word); });
      _areApart[one][other] = _areApart[other][one] =
          isApartFrom(lists.categories[one], other) && isApartFrom(lists.categories[other], one);
    }
  }
  for (const std::vector<bool>& shares : _shareWord) {
    std::vector<int>& sharing = _sharing.emplace_back();
    for (int other = 0; other < std::ssize(shares); ++other) {
      if (shares[other]) sharing.push_back(other);
    }
  }
  // A host is a category that can hold the word into which a merge's row turns, and that is apart
  // from the row's own category.
  for (const Merge& merge : lists.merges) {
    std::vector<int>& hosts = _hosts.emplace_back();
    for (int category = 0; category < std::ssize(lists.categories); ++category) {
      if (_areApart[merge.category][category] && lists.Deals(category, merge.word)) hosts.push_back(category);
    }
  }
}

Deal Dealer::Next(const Wish& wish) {
  ++_level;
  std::optional<Deal> deal;
  // A failed attempt changes no history, so trying again is free of side effects, apart from the
  // random numbers used up.
  for (_attempt = 0; !deal; ++_attempt) {
    if (_attempt == 20000)
      throw std::runtime_error("the lists are too short for level " + std::to_string(_level));
    deal = Try(Relaxed(wish, _attempt));
  }
  Remember(*deal);
  return *deal;
}

void Dealer::Remember(const Deal& deal) {
  if (deal.extraCategory) {
    _histories[*deal.extraCategory].lastLevel = _level;
    ++_histories[*deal.extraCategory].timesExtra;
  }
  for (const Row& row : deal.rows) {
    History& history = _histories[row.category];
    history.lastLevel = _level;
    for (const int word : row.words) ++_timesWordDealt[word];
    // A merge's row counts neither as a deal of its category nor towards the average, but its
    // category must rest and its words count as dealt.
    if (row.merge) {
      _lastMerged[row.merge - _lists.merges.data()] = _level;
      continue;
    }
    if (history.timesDealt == 0) {
      // A newcomer starts just below the average, or else its low count would make it the cheapest
      // choice again and again. With an average of 5 it starts at 4 and leaves this level with 5.
      // _rows grows by the same amount, since it is the sum of all timesDealt.
      history.timesDealt = std::max(0, AverageTimesDealt() - 1);
      _rows += history.timesDealt;
      ++_known;
    }
    ++history.timesDealt;
    ++_rows;
  }
}

std::optional<Deal> Dealer::Try(const Wish& wish) {
  Deal deal;
  if (!DrawMerges(wish, deal) || !DrawRows(wish, deal) || !DrawWords(wish, deal) || !DrawBacks(wish, deal))
    return {};
  // The merges' rows were drawn first, because their hosts depend on them; now they go to the end.
  // One merge M and the rows A to D turn from M A B C D into A B C D M.
  std::ranges::rotate(deal.rows, deal.rows.begin() + wish.merges);
  return deal;
}

bool Dealer::DrawMerges(const Wish& wish, Deal& deal) {
  while (std::ssize(deal.rows) < wish.merges) {
    const Merge* drawn = nullptr;
    int lowest = 0;
    for (const Merge& merge : _lists.merges) {
      const int last = _lastMerged[&merge - _lists.merges.data()];
      // The merge used longest ago tends to win, and the random part grows with the attempts, so
      // that a stubborn failure leads to other choices.
      const int cost = last + _random.Next(100 + _attempt / 10);
      // Asks for HasRested and not IsAvailable, which would reject the categories that serve only
      // for merges.
      if ((!drawn || cost < lowest) && merge.picture.empty() != wish.showsPictures &&
          _level - last > restOfMerges && HasRested(merge.category) && AreApart(deal, merge.category) &&
          HasHost(merge)) {
        drawn = &merge;
        lowest = cost;
      }
    }
    if (!drawn) return false;
    deal.rows.push_back({drawn->category, {}, drawn});
  }
  return true;
}

bool Dealer::DrawRows(const Wish& wish, Deal& deal) {
  if (wish.extraDifficulty > 0) {
    deal.extraCategory = Draw(deal, wish.extraDifficulty, [&](int category) {
      // Half-words hide so well that they would keep all others away.
      const bool isHalfWord = _lists.categories[category].name.find("___") != std::string::npos;
      // At first only categories that have not yet been an extra one may be drawn; every 50
      // attempts allow one more use. Half-words get the even levels and the others the odd ones,
      // until attempt 301 lifts that rule.
      return !_lists.categories[category].isOpen && _histories[category].timesExtra <= _attempt / 50 &&
             (isHalfWord == (_level % 2 == 0) || _attempt > 300) &&
             std::ranges::count(deal.rows, category, &Row::category) == 0 && CanHide(category, wish, deal);
    });
    if (!deal.extraCategory) return false;
  }
  for (int i = 0; i < std::ssize(wish.difficulties); ++i) {
    // Traps belong to the last rows, since a trap word must also fit a row drawn before. With four
    // difficulties and two traps, these are the rows with i = 2 and 3.
    const bool needsTrap = std::ssize(wish.difficulties) - i <= wish.traps;
    // Each of the first rows gets a word that others turn into.
    const Merge* const merge = i < wish.merges ? deal.rows[i].merge : nullptr;
    // The hardest categories play with letters, which a picture lacks.
    const int hardest = std::min(wish.difficulties[i] + _attempt / 300, wish.showsPictures ? 4 : 5);
    const std::optional<int> category = Draw(deal, wish.difficulties[i], [&](int category) {
      if (merge && (!_lists.Deals(category, merge->word) || _lists.categories[category].difficulty > hardest))
        return false;
      const auto sharesWord = [&](const Row& row) { return _shareWord[row.category][category]; };
      if ((needsTrap || wish.backs > 0) && _lists.categories[category].isOpen) return false;
      if (needsTrap && std::ranges::none_of(deal.rows, sharesWord)) return false;
      if (i == 0 && !wish.theme.empty() && !std::ranges::count(wish.theme, category)) return false;
      // With an extra category, each row must share a word with it, because DrawWords takes one of
      // its words from each of these rows.
      return AreApart(deal, category) && category != deal.extraCategory &&
             (!deal.extraCategory || _shareWord[*deal.extraCategory][category]);
    });
    if (!category) return false;
    deal.rows.push_back({*category, merge ? std::vector{merge->word} : std::vector<int>()});
  }
  return true;
}

bool Dealer::DrawWords(const Wish& wish, Deal& deal) {
  int traps = wish.traps;
  for (std::size_t i = 0; i < deal.rows.size(); ++i) {
    Row& row = deal.rows[i];
    const auto textOf = [&](int word) { return _lists.words[word]; };
    // The other rows that a word fits, by index. A row that merges into this very word doesn't
    // count, as it has been solved by the time the word appears.
    const auto strangers = [&](int word) {
      std::vector<std::size_t> fitting;
      for (std::size_t other = 0; other < deal.rows.size(); ++other) {
        const Merge* const merge = deal.rows[other].merge;
        const bool comesLater = merge && merge->word == word;  // when that row is gone
        if (other != i && !comesLater && _lists.Fits(word, deal.rows[other].category))
          fitting.push_back(other);
      }
      return fitting;
    };
    const auto isHome = [&](int word) {
      return strangers(word).empty() && !(wish.hasCiphers && CanBreak(textOf(word)));
    };
    const auto isPlain = [&](int word) {
      return isHome(word) && !(deal.extraCategory && _lists.Fits(word, *deal.extraCategory));
    };
    // A trap is dealt by this row but fits exactly one other, which must come earlier, as DrawRows
    // arranged.
    const auto isTrap = [&](int word) {
      const auto rows = strangers(word);
      return rows.size() == 1 && rows[0] < i && _lists.Deals(deal.rows[rows[0]].category, word);
    };

    // So far the row holds at most the word of its merge; an empty row passes.
    if (!std::ranges::all_of(row.words, isPlain)) return false;
    if (deal.extraCategory && !row.merge &&
        !Draw(row, 1, [&](int word) { return isHome(word) && _lists.Deals(*deal.extraCategory, word); }))
      return false;
    // A row without a suitable word leaves the trap to a later one. If traps are still left after
    // the last row, the whole attempt fails.
    if (traps > 0 && !_lists.categories[row.category].isOpen && Draw(row, 1, isTrap)) --traps;
    if (wish.hasCiphers &&
        !Draw(row, 2, [&](int word) { return isHome(word) && CanBeCiphered(textOf(word)); }))
      return false;
    // Fills what the special words left free: in six columns, a merged word, an extra word and a
    // trap leave three plain ones.
    if (!Draw(row, wish.columns - static_cast<int>(row.words.size()), isPlain)) return false;

    for (const Row& other : std::span(deal.rows).first(i)) {
      for (const int word : row.words) {
        if (std::ranges::any_of(other.words, [&](int one) { return AreAlike(word, one); })) return false;
      }
    }
  }
  return traps == 0;
}

bool Dealer::DrawBacks(const Wish& wish, Deal& deal) {
  if (wish.backs == 0) return true;
  // The category must be apart from all rows, and its words may fit none of them, so the backs
  // have no place among the rows.
  const std::optional<int> category = Draw(deal, 1, [&](int category) { return AreApart(deal, category); });
  if (!category) return false;
  Row backs{*category, {}};
  const bool areDrawn = Draw(backs, wish.backs, [&](int word) {
    return std::ranges::none_of(deal.rows, [&](const Row& row) { return _lists.Fits(word, row.category); });
  });
  deal.backs = backs.words;
  return areDrawn;
}

// One of the wanted difficulty, if possible, that was dealt seldom.
std::optional<int> Dealer::Draw(const Deal& deal, int difficulty, const Condition& isWanted) {
  const int costOfNew = CostOfNew(deal);
  std::optional<int> drawn;
  int lowest = 0;
  for (int category = 0; category < std::ssize(_histories); ++category) {
    const History& history = _histories[category];
    // The lowest cost wins. One step off the wanted difficulty costs 4, as much as two more deals
    // of the category, and the random part starts at up to 5.
    const int cost = 4 * std::abs(_lists.categories[category].difficulty - difficulty) +
                     (history.timesDealt == 0 ? costOfNew : 2 * history.timesDealt) +
                     _random.Next(6 + _attempt / 10);
    // The condition comes last, since it takes most of the time.
    if ((!drawn || cost < lowest) && IsAvailable(category) && isWanted(category)) {
      drawn = category;
      lowest = cost;
    }
  }
  return drawn;
}

// A new category is the cheaper, the further the levels lag behind their pace.
int Dealer::CostOfNew(const Deal& deal) const {
  if (_pace.known.empty()) return 0;
  const auto isNew = [&](const Row& row) { return !row.merge && _histories[row.category].timesDealt == 0; };
  // New categories in this unfinished deal count as known already, or else one lag would draw too
  // many of them. With an average of 4, a new one costs 8 when on pace, like an average one, but 2
  // when two behind.
  const int lag = _pace.known.at(_level - 1) - _known - std::ranges::count_if(deal.rows, isNew);
  return 2 * AverageTimesDealt() - 3 * lag;
}

// Rounded down, and 0 before anything has been dealt.
int Dealer::AverageTimesDealt() const { return _rows / std::max(_known, 1); }

// Words that were dealt seldom; of those the ones that come first in the list, where the best known are, but
// not always the same.
bool Dealer::Draw(Row& row, int count, const Condition& isWanted) {
  // Adds either count words or none, so a caller can go on with the row after a failure.
  const std::vector<int>& words = _lists.categories[row.category].words;
  std::vector<std::array<int, 3>> found;
  for (int place = 0; place < std::ssize(words); ++place) {
    if (std::ranges::count(row.words, words[place]) == 0 && isWanted(words[place]))
      found.push_back({_timesWordDealt[words[place]], place + _random.Next(8), words[place]});
  }
  if (std::ssize(found) < count) return false;
  std::ranges::sort(found);
  for (const auto& [times, order, word] : found | std::views::take(count)) row.words.push_back(word);
  return true;
}

// With a rest of 5, a category dealt at level 10 may return at level 16.
bool Dealer::HasRested(int category) const { return _level - _histories[category].lastLevel > _pace.rest; }

bool Dealer::IsAvailable(int category) const {
  // With keptEvery 10, the categories 9, 19, 29 and so on are held back from rows, extras and
  // backs.
  const bool isKept = _pace.keptEvery > 0 && (category + 1) % _pace.keptEvery == 0;
  return !isKept && !_lists.categories[category].onlyMerges && HasRested(category);
}

// Whether a row can take the word into which this one merges.
bool Dealer::HasHost(const Merge& merge, std::optional<int> extraCategory) const {
  // The index comes from the address, so the merge must be a reference into _lists.merges, not a
  // copy.
  return std::ranges::any_of(_hosts[&merge - _lists.merges.data()], [&](int category) {
    return IsAvailable(category) && (!extraCategory || _shareWord[*extraCategory][category]);
  });
}

// Whether there are rows enough that have a word of the extra category.
bool Dealer::CanHide(int extraCategory, const Wish& wish, const Deal& deal) const {
  const auto hides = [&](int category) { return IsAvailable(category) && AreApart(deal, category); };
  // Runs before the ordinary rows are drawn, so every row here has a merge to dereference. It only
  // rules out hopeless categories: the rows it counts may still not be apart from each other.
  return std::ranges::all_of(deal.rows, [&](const Row& row) { return HasHost(*row.merge, extraCategory); }) &&
         std::ranges::count_if(_sharing[extraCategory], hides) >= std::ssize(wish.difficulties);
}

// "Snow" in one row and "Snowball" in another are no trap, only a nuisance.
bool Dealer::AreAlike(int word, int other) const {
  // Sorts the two by length, so the order of the arguments doesn't matter. A shorter word of width
  // 3 or less is let through, even if the longer one contains it.
  const auto [part, whole] = std::ranges::minmax(_folded[word], _folded[other], {}, &std::string::size);
  return whole.contains(part) && WidthOf(part) > 3;
}

bool Dealer::AreApart(const Deal& deal, int category) const {
  return std::ranges::all_of(deal.rows, [&](const Row& row) { return _areApart[row.category][category]; });
}
