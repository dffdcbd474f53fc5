#include "TriviaLevels.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <numeric>
#include <optional>
#include <ostream>
#include <ranges>
#include <set>
#include <stdexcept>
#include <utility>

#include "Library.h"
#include "Random.h"
#include "Spelling.h"

namespace {

constexpr int openCards = 3;
constexpr int tableSize = 12;
constexpr int wordsPerCard = 4;
constexpr int fewestCards = 4;
constexpr int mostCards = 8;
constexpr int rest = 15;  // levels without a card after it was dealt

int LevelCount(std::size_t questions) { return questions >= 150 ? 120 : questions >= 100 ? 60 : 30; }

// The things in the order of their costs, each of which is asked for once.
std::vector<int> CheapestFirst(std::size_t count, const auto& costOf) {
  std::vector<int> order(count), costs;
  std::iota(order.begin(), order.end(), 0);
  for (const int thing : order) costs.push_back(costOf(thing));
  std::ranges::sort(order, {}, [&](int thing) { return std::pair(costs[thing], thing); });
  return order;
}

class TriviaDealer {
 public:
  TriviaDealer(const std::vector<Question>& questions, std::uint64_t seed)
      : _questions(questions), _levelCount(LevelCount(questions.size())), _random(seed) {}

  // Nothing if the questions that are not resting once make no level.
  std::optional<std::vector<TriviaLevel>> DealAll() {
    std::vector<TriviaLevel> levels;
    for (_level = 0; _level < _levelCount; ++_level) {
      std::optional<TriviaLevel> level;
      for (int attempt = 0; attempt < 30 && !level; ++attempt) level = Try(attempt);
      if (!level) return {};
      Remember(*level);
      levels.push_back(std::move(*level));
    }
    return levels;
  }

 private:
  struct History {
    int lastLevel = -1000;
    int timesDealt = 0;
    std::set<const Question*> met;
    std::map<std::string, int> timesAnswerDealt;
  };

  // From 0 in the first level to 100 in the last.
  int Progress() const { return 100 * _level / (_levelCount - 1); }

  // Grows as far as the resting cards leave enough to choose from. Every fifth level is a long one.
  int CardCount() const {
    constexpr int spare = 10;
    constexpr int rhythm[] = {-1, 0, -1, 0, 2};
    const int lastAverage = std::min<int>(700, 100 * (std::ssize(_questions) - spare) / (rest + 1));
    const int growth = (lastAverage - 100 * fewestCards) * Progress() / 100;  // in hundredths of a card
    const int extra = growth + rhythm[_level % 5] * std::min(100, growth / 2);
    return std::clamp(fewestCards + (extra + 50) / 100, fewestCards, mostCards);
  }

  // In hundredths, from 1 to 4. A short course has few hard cards, and keeps them back for longer.
  int WantedDifficulty() const {
    int rise = 300;
    for (int power = _levelCount > 30 ? 2 : 6; power > 0; --power) rise = rise * Progress() / 100;
    return 100 + rise;
  }

  std::optional<TriviaLevel> Try(int attempt) {
    TriviaLevel level;
    while (std::ssize(level.cards) < CardCount()) {
      if (!DrawCard(level, attempt)) return {};
    }
    _random.Shuffle(std::span(level.cards));
    for (int card = 0; card < std::ssize(level.cards); ++card) {
      if (!DrawAnswers(level, card)) return {};
    }
    Mix(level.words);
    return level;
  }

  // Cards that have met avoid each other, or else they would come back from their rest together. The more
  // attempts, the less choosy.
  bool DrawCard(TriviaLevel& level, int attempt) {
    const int wantedDifficulty = WantedDifficulty();
    const auto costOf = [&](int index) {
      const Question& question = _questions[index];
      const History& history = _histories[&question];
      const auto hasMet = [&](const Question* card) { return history.met.contains(card); };
      return std::abs(100 * question.difficulty - wantedDifficulty) + 50 * history.timesDealt +
             150 * static_cast<int>(std::ranges::count_if(level.cards, hasMet)) +
             _random.Next(120 + 20 * attempt);
    };
    for (const int index : CheapestFirst(_questions.size(), costOf)) {
      const Question& question = _questions[index];
      const auto canMeet = [&](const Question* card) { return card->CanMeet(question); };
      if (_level - _histories[&question].lastLevel > rest && std::ranges::all_of(level.cards, canMeet)) {
        level.cards.push_back(&question);
        return true;
      }
    }
    return false;
  }

  // The first levels keep to the best known answers; the later ones take any.
  bool DrawAnswers(TriviaLevel& level, int card) {
    const Question& question = *level.cards[card];
    const auto costOf = [&](int place) {
      return 1000 * _histories[&question].timesAnswerDealt[question.answers[place]] +
             place * (100 - Progress()) + _random.Next(500);
    };
    int drawn = 0;
    for (const int place : CheapestFirst(question.answers.size(), costOf)) {
      const std::string& answer = question.answers[place];
      const auto misleads = [&](const Question* other) {
        return other != &question && (other->Fits(answer) || Folded(other->name).contains(Folded(answer)));
      };
      if (std::ranges::any_of(level.cards, misleads)) continue;
      level.words.push_back({answer, card});
      if (++drawn == wordsPerCard) return true;
    }
    return false;
  }

  // The later the level, the more words lie on the table before their card opens.
  void Mix(std::vector<TriviaWord>& words) {
    const std::vector<TriviaWord> byCard = words;
    const int spread = 400 + 3 * Progress();  // in hundredths of a card
    const auto costOf = [&](int word) { return 100 * byCard[word].card + _random.Next(spread); };
    std::vector<int> cardOfWord(words.size());
    do {
      std::ranges::transform(CheapestFirst(words.size(), costOf), words.begin(),
                             [&](int word) { return byCard[word]; });
      std::ranges::transform(words, cardOfWord.begin(), &TriviaWord::card);
    } while (!CanBeWon(cardOfWord));
  }

  void Remember(const TriviaLevel& level) {
    for (const Question* card : level.cards) {
      _histories[card].lastLevel = _level;
      ++_histories[card].timesDealt;
      _histories[card].met.insert(level.cards.begin(), level.cards.end());
    }
    for (const TriviaWord& word : level.words)
      ++_histories[level.cards[word.card]].timesAnswerDealt[word.text];
  }

  const std::vector<Question>& _questions;
  const int _levelCount;
  Random _random;
  std::map<const Question*, History> _histories;
  int _level = 0;
};

LevelJson ToJson(const TriviaLevel& level, std::size_t number) {
  LevelJson json{{"_levelNumber", number}, {"_categoriesAmount", level.cards.size()}};
  for (const Question* card : level.cards) {
    json["_categories"].push_back({{"_categoryKey", card->name},
                                   {"_categoryIconKey", "pictures/" + card->picture},
                                   {"_categoryWordAmount", wordsPerCard}});
  }
  for (const TriviaWord& word : level.words)
    json["_playfieldWords"].push_back({{"_word", word.text}, {"_categoryIndex", word.card}});
  return json;
}

}  // namespace

std::vector<TriviaLevel> DealTrivia(const std::vector<Question>& questions, std::string_view language) {
  // Each language has its own order of words: by that the game tells a saved round of another language.
  std::uint64_t seed = 0;
  for (const char letter : language) seed = 1000 * (seed + letter);
  for (int attempt = 0; attempt < 1000; ++attempt) {
    if (auto levels = TriviaDealer(questions, seed + attempt).DealAll()) return std::move(*levels);
  }
  throw std::runtime_error("there are too few questions, or too many on one subject");
}

bool CanBeWon(std::span<const int> cardOfWord) {
  std::vector<int> left(cardOfWord.begin(), cardOfWord.end());  // the first of them lie on the table
  int fullCards = 0;
  while (!left.empty()) {
    const auto table = left | std::views::take(tableSize);
    const auto right = std::ranges::find_if(table, [&](int card) { return card < openCards + fullCards; });
    if (right == table.end()) return false;
    const int card = *right;
    left.erase(right);
    if (std::ranges::count(left, card) == 0) ++fullCards;
  }
  return true;
}

void WriteTrivia(const std::filesystem::path& content, const std::string& language,
                 const std::filesystem::path& levels) {
  const std::vector<Question> questions = ReadQuestions(content, language);
  LevelJson list;
  for (const TriviaLevel& level : DealTrivia(questions, language))
    list.push_back(ToJson(level, list.size() + 1));
  std::filesystem::create_directories(levels / "trivia");
  WritePacked(levels / "trivia" / (language + ".json.gz"), {{"_levels", list}});
}

void PrintTrivia(std::ostream& out, const std::filesystem::path& content, const std::string& language,
                 int count, int seed) {
  const std::vector<Question> questions = ReadQuestions(content, language);
  const std::vector<TriviaLevel> levels = DealTrivia(questions, language);
  Random random(seed);
  const auto order = CheapestFirst(levels.size(), [&](int) { return random.Next(1'000'000); });
  for (const int index : order | std::views::take(std::max(count, 0))) {
    const TriviaLevel& level = levels[index];
    out << "Level " << index + 1 << '\n';
    for (int card = 0; card < std::ssize(level.cards); ++card) {
      out << "  " << level.cards[card]->name;
      const char* separator = ": ";
      for (const TriviaWord& word : level.words) {
        if (word.card == card) out << std::exchange(separator, ", ") << word.text;
      }
      out << '\n';
    }
  }
}
