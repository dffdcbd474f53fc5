/*
 * Picks the words of a level to cipher and turns a word into an anagram, its reverse or a word
 * with blanks. GetLevelWords lets through words of 5 to 10 letters, and the tables in MixOf and
 * BlankGenerator are laid out for these lengths. The caller passes in a seeded Random, and each
 * draw moves it on. Adding, removing or reordering draws therefore changes the results for the
 * same seed.
 */
#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"

#include <algorithm>
#include <cstdlib>

#include "Engine/Text/LetterCase.h"
#include "Engine/Text/Letters.h"
#include "Features/Common/Localization/LocalCase.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/Tools/ListExtensions.h"

namespace Tilvane {

using Engine::Random;

namespace {

// Bounds the random retries, since some words have no result that fits the rules.
constexpr int MaxAttempts = 64;
constexpr std::u32string_view ExcludedChars = U"0123456789 \t\n\u00A0\u00AD№#!+-/()?*><.,&;:%^='\"\\|¿¡~@";

// Counts letters, not bytes: "élan" takes 5 bytes in UTF-8 but has 4 letters and is refused.
bool ValidateWordForCipher(std::string_view word) {
  const std::u32string letters = Engine::ToLetters(word);
  return letters.size() >= 5 && letters.size() <= 10 && letters.find_first_of(ExcludedChars) == letters.npos;
}

// Gives each position the case it has in the word: "Apple" with the letters "pAlep" becomes
// "Palep". The word must be at least as long as the letters.
std::string WithCapitalsOf(std::u32string_view word, std::u32string letters) {
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const bool isCapital = word[i] != Engine::ToLower(word[i]);
    letters[i] = isCapital ? ToLocalUpper(letters[i]) : ToLocalLower(letters[i]);
  }
  return Engine::FromLetters(letters);
}

// The shuffle rule for words of one length: the ends stay and the middle is permuted in pieces.
struct Mix {
  std::size_t head = 0;
  std::size_t piece = 1;
  std::size_t tail = 0;
};

// "picture" keeps "p" and moves "ic", "tu" and "re"; "adventure" keeps "ad" and the last "e" and
// moves the six letters between. The middle must divide evenly into pieces, or the last piece
// would run into the tail.
Mix MixOf(std::size_t length) {
  switch (length) {
    case 5:
    case 6: return {};
    case 7: return {1, 2, 0};
    case 8: return {2, 2, 0};
    default: return {2, 1, 1};
  }
}

// Draws the places of a word's blanks. Where chance finds none that fit the rule, fixed ones serve.
class BlankGenerator {
 public:
  using Places = std::vector<int>;

  BlankGenerator(std::u32string_view word, Random& random, const AlphabetService& alphabet)
      : _word(word), _length(static_cast<int>(word.size())), _random(random), _alphabet(alphabet) {}

  Places Draw() {
    switch (_length) {
      // The upper bound of NextInt is exclusive, so this draws 0 to 3 and the last letter stays
      // visible.
      case 5: return {_random.NextInt(0, _length - 1)};
      case 6:
      case 7: return For6Or7();
      case 8: return FirstMixed([this] { return ThreeApart(); }, {0, 2, 4});
      case 9: return FirstMixed([this] { return PairAndOne(); }, {0, 1, 3});
      case 10: return FirstMixed([this] { return PairAndTwo(); }, {1, 2, 5, 7});
      default: return {};
    }
  }

 private:
  // Places 2 and 4 are apart, 2 and 3 are not. Equal places fail too, so no place is drawn twice.
  static bool AreApart(int a, int b) { return std::abs(a - b) > 1; }
  bool IsVowel(int place) const { return _alphabet.IsVowel(_word[place]); }
  bool IsConsonant(int place) const { return _alphabet.IsConsonant(_word[place]); }
  int OneOf(const Places& places) { return places[_random.NextInt(0, static_cast<int>(places.size()))]; }

  // A vowel and a consonant, else any two letters; never the last two.
  Places For6Or7() {
    Places all, vowels, consonants;
    for (int place = 0; place < _length - 2; ++place) {
      all.push_back(place);
      if (IsVowel(place)) vowels.push_back(place);
      if (IsConsonant(place)) consonants.push_back(place);
    }
    // Fails at once if the word has no vowel or no consonant among these places; then any two
    // letters that are apart will do.
    Places places = TwoApart(vowels, consonants, MaxAttempts);
    if (places.empty()) places = TwoApart(all, all, MaxAttempts);
    return places.empty() ? Places{0, 2} : places;
  }

  // The first draw that hides both a vowel and a consonant.
  Places FirstMixed(auto draw, Places otherwise) {
    for (int attempt = 0; attempt < MaxAttempts; ++attempt) {
      const Places places = draw();
      // An empty draw has neither kind of letter, so a failed draw just uses up an attempt.
      if (std::ranges::any_of(places, [this](int place) { return IsVowel(place); }) &&
          std::ranges::any_of(places, [this](int place) { return IsConsonant(place); })) {
        return places;
      }
    }
    return otherwise;
  }

  // The draws below are empty when they fail.
  Places TwoApart(const Places& first, const Places& second, int attempts) {
    // OneOf needs a list that isn't empty.
    if (first.empty() || second.empty()) return {};
    while (attempts-- > 0) {
      const Places places{OneOf(first), OneOf(second)};
      if (AreApart(places[0], places[1])) return places;
    }
    return {};
  }

  Places ThreeApart() {
    Places places{_random.NextInt(0, _length), _random.NextInt(0, _length), _random.NextInt(0, _length)};
    // Once sorted, only neighbours need comparing: 7, 2, 4 becomes 2, 4, 7 and passes, while 2, 3,
    // 7 fails.
    std::ranges::sort(places);
    return AreApart(places[0], places[1]) && AreApart(places[1], places[2]) ? places : Places();
  }

  Places PairAndOne() {
    // Stops one short of the last place, so that pair + 1 is still inside the word.
    const int pair = _random.NextInt(0, _length - 1);
    return {pair, pair + 1, OneOf(ApartFromPair(pair))};
  }

  Places PairAndTwo() {
    constexpr int InnerAttempts = 100;
    const int pair = _random.NextInt(0, _length - 1);
    const Places free = ApartFromPair(pair);
    const Places two = TwoApart(free, free, InnerAttempts);
    // An empty result makes FirstMixed draw again, with a new pair.
    return two.empty() ? two : Places{pair, pair + 1, two[0], two[1]};
  }

  Places ApartFromPair(int pair) const {
    Places places;
    for (int place = 0; place < _length; ++place) {
      // Leaves out the pair and one place on each side. In a word of 9 letters, pair 3 takes
      // places 3 and 4 and leaves 0, 1, 6, 7 and 8.
      if (place < pair - 1 || place > pair + 2) places.push_back(place);
    }
    return places;
  }

  std::u32string_view _word;
  int _length;
  Random& _random;
  const AlphabetService& _alphabet;
};

}  // namespace

// Hashes the units at even and odd positions separately, then joins the two. The arithmetic is
// unsigned and wraps around. A change here gives levels other seeds, and so other ciphers.
int GetLevelSeed(std::string_view uuid) {
  std::uint32_t hashes[] = {5381, 5381};
  int units = 0;
  const auto add = [&](std::uint32_t unit) {
    std::uint32_t& hash = hashes[units++ % 2];
    // The product comes first, then the xor: a first unit of 97 turns 5381 into 177573 ^ 97 =
    // 177604.
    hash = hash * 33 ^ unit;
  };
  for (const char32_t letter : Engine::ToLetters(uuid)) {
    if (letter == 0) break;
    if (letter < 0x10000) {
      add(letter);
    } else {  // UTF-16 takes two units
      // 0xD7C0 is 0xD800 less the 0x40 that 0x10000 adds after the shift. U+1F600 gives 0xD83D and
      // 0xDE00.
      add(0xD7C0 + (letter >> 10));
      add(0xDC00 + (letter & 0x3FF));
    }
  }
  return static_cast<int>(hashes[0] + hashes[1] * 1566083941);
}

std::vector<std::string> GetLevelWords(const LevelInfo& level, int count, Random& random) {
  struct Category {
    std::string_view name;
    std::vector<std::string> words;
  };
  std::vector<Category> categories;
  for (const TileInfo& cell : level.cells) {
    // A word that also stands in a picture category is left out.
    if (!ValidateWordForCipher(cell.word) ||
        std::ranges::count(level.pictureCategoryCells, cell.word, &TileInfo::word))
      continue;
    auto category = std::ranges::find(categories, cell.category, &Category::name);
    // insert may move the vector's storage, so the iterator it returns replaces the old one.
    if (category == categories.end()) category = categories.insert(category, {cell.category, {}});
    category->words.push_back(cell.word);
  }
  // Also keeps the division below from dividing by zero.
  if (categories.empty()) {
    Logger().Error("CipherWordsGenerator: has no cipher words for the level {0} ", level.id);
    return {};
  }
  // Rounded up: 5 words from 3 categories allow at most 2 from each.
  const std::size_t most = (count + categories.size() - 1) / categories.size();
  for (Category& category : categories) category.words.resize(std::min(category.words.size(), most));

  std::vector<std::string> words;
  while (std::ssize(words) < count && !categories.empty()) {
    // The category is drawn by chance, but its words are taken in the order of the level's cells.
    const auto category = categories.begin() + random.NextInt(0, static_cast<int>(categories.size()));
    words.push_back(category->words.front());
    category->words.erase(category->words.begin());
    if (category->words.empty()) categories.erase(category);
  }
  if (std::ssize(words) < count) {
    Logger().Error("CipherWordsGenerator: level {0} has no enough words for cipher", level.id);
  }
  return words;
}

std::string GenerateAnagram(std::string_view word, Random& random,
                            const std::vector<std::string>& bannedWords) {
  const std::u32string letters = Engine::ToLetters(word);
  const auto [head, piece, tail] = MixOf(letters.size());
  std::vector<std::u32string> pieces;
  // The subtraction is unsigned, so a word shorter than the tail would wrap around.
  for (std::size_t at = head; at < letters.size() - tail; at += piece)
    pieces.push_back(letters.substr(at, piece));

  for (int attempt = 0; attempt < MaxAttempts; ++attempt) {
    // The pieces stay as the last attempt left them; each shuffle goes on from there.
    Velmora::ShuffleRange(pieces, random, 0, static_cast<int>(pieces.size()) - 1);
    std::u32string mixed = letters.substr(0, head);
    for (const std::u32string& part : pieces) mixed += part;
    mixed += letters.substr(letters.size() - tail);
    const std::string anagram = WithCapitalsOf(letters, mixed);
    const auto reads = [&](std::string_view other) { return Engine::EqualsIgnoringCase(anagram, other); };
    // The case is ignored, so an anagram that differs from the word or a banned word only in
    // capitals is refused too.
    if (!reads(word) && std::ranges::none_of(bannedWords, reads)) return anagram;
  }
  Logger().Error("AnagramGenerator can't generate anagram for word {0}", word);
  return std::string(word);
}

// "Apple" becomes "Elppa". A palindrome such as "level" comes back unchanged.
std::string GenerateAnanim(std::string_view word) {
  const std::u32string letters = Engine::ToLetters(word);
  return WithCapitalsOf(letters, {letters.rbegin(), letters.rend()});
}

std::string GenerateBlanks(std::string_view word, Random& random, const AlphabetService& alphabet) {
  std::u32string letters = Engine::ToLetters(word);
  // The places are all drawn before the first letter is replaced, so the generator sees the whole
  // word.
  for (const int place : BlankGenerator(letters, random, alphabet).Draw()) letters[place] = U'_';
  return Engine::FromLetters(letters);
}

}  // namespace Tilvane
