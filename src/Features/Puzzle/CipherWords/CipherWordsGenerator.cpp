#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"

#include <algorithm>
#include <numeric>

#include "Engine/Text/LetterCase.h"
#include "Engine/Text/Letters.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Tools/ListExtensions.h"

namespace Tilvane {

using Engine::Random;
using Velmora::LogWrapperManager;

namespace {

constexpr int MaxAttempts = 64;
constexpr std::u32string_view ExcludedChars = U"0123456789 \t\n\u00A0\u00AD№#!+-/()?*><.,&;:%^='\"\\|¿¡~@";

bool ValidateWordForCipher(std::string_view word) {
  const std::u32string letters = Engine::ToLetters(word);
  return letters.size() >= 5 && letters.size() <= 10 && letters.find_first_of(ExcludedChars) == letters.npos;
}

std::string WithCapitalsOf(std::u32string_view word, std::u32string letters) {
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const bool isCapital = word[i] != Engine::ToLower(word[i]);
    letters[i] = isCapital ? Engine::ToUpper(letters[i]) : Engine::ToLower(letters[i]);
  }
  return Engine::FromLetters(letters);
}

// How a word of some length is mixed: its ends stay, and what is between moves in pieces.
struct Mix {
  std::size_t head = 0;
  std::size_t piece = 1;
  std::size_t tail = 0;
};

Mix MixOf(std::size_t length) {
  switch (length) {
    case 5:
    case 6: return {};
    case 7: return {1, 2, 0};
    case 8: return {2, 2, 0};
    default: return {2, 1, 1};
  }
}

// Which letters of a word may be missing.
struct Gaps {
  std::vector<int> places;  // as many as these, which serve when luck finds no others
  int neighbours;           // so many pairs side by side
  int end;                  // before this place
};

Gaps GapsOf(int length) {
  switch (length) {
    case 5: return {{0}, 0, 4};
    case 6:
    case 7: return {{0, 2}, 0, length - 2};
    case 8: return {{0, 2, 4}, 0, length};
    case 9: return {{0, 1, 3}, 1, length};
    default: return {{1, 2, 5, 7}, 1, length};
  }
}

}  // namespace

int GetLevelSeed(std::string_view uuid) {
  std::uint32_t hashes[] = {5381, 5381};
  int units = 0;
  const auto add = [&](std::uint32_t unit) {
    std::uint32_t& hash = hashes[units++ % 2];
    hash = hash * 33 ^ unit;
  };
  for (const char32_t letter : Engine::ToLetters(uuid)) {
    if (letter == 0) break;
    if (letter < 0x10000) {
      add(letter);
    } else {  // UTF-16 takes two units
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
    if (!ValidateWordForCipher(cell.word) ||
        std::ranges::count(level.pictureCategoryCells, cell.word, &TileInfo::word))
      continue;
    auto category = std::ranges::find(categories, cell.category, &Category::name);
    if (category == categories.end()) category = categories.insert(category, {cell.category, {}});
    category->words.push_back(cell.word);
  }
  const std::size_t most = categories.empty() ? 0 : (count + categories.size() - 1) / categories.size();
  for (Category& category : categories) category.words.resize(std::min(category.words.size(), most));

  std::vector<std::string> words;
  while (std::ssize(words) < count && !categories.empty()) {
    const auto category = categories.begin() + random.Next(0, static_cast<int>(categories.size()));
    words.push_back(category->words.front());
    category->words.erase(category->words.begin());
    if (category->words.empty()) categories.erase(category);
  }
  if (std::ssize(words) < count) {
    LogWrapperManager::GetLogger().Error("CipherWordsGenerator: level {0} has no enough words for cipher",
                                         level.id);
  }
  return words;
}

std::string GenerateAnagram(std::string_view word, Random& random,
                            const std::vector<std::string>& bannedWords) {
  const std::u32string letters = Engine::ToLetters(word);
  const auto [head, piece, tail] = MixOf(letters.size());
  std::vector<std::u32string> pieces;
  for (std::size_t at = head; at < letters.size() - tail; at += piece)
    pieces.push_back(letters.substr(at, piece));

  for (int attempt = 0; attempt < MaxAttempts; ++attempt) {
    Velmora::ShuffleRange(pieces, random, 0, static_cast<int>(pieces.size()) - 1);
    std::u32string mixed = letters.substr(0, head);
    for (const std::u32string& part : pieces) mixed += part;
    mixed += letters.substr(letters.size() - tail);
    const std::string anagram = WithCapitalsOf(letters, mixed);
    const auto reads = [&](std::string_view other) { return Engine::EqualsIgnoringCase(anagram, other); };
    if (!reads(word) && std::ranges::none_of(bannedWords, reads)) return anagram;
  }
  LogWrapperManager::GetLogger().Error("AnagramGenerator can't generate anagram for word {0}", word);
  return std::string(word);
}

std::string GenerateAnanim(std::string_view word) {
  const std::u32string letters = Engine::ToLetters(word);
  return WithCapitalsOf(letters, {letters.rbegin(), letters.rend()});
}

std::string GenerateBlanks(std::string_view word, Random& random, const LanguageAlphabet& alphabet) {
  std::u32string letters = Engine::ToLetters(word);
  const Gaps gaps = GapsOf(static_cast<int>(letters.size()));
  std::vector<int> all(gaps.end);
  std::iota(all.begin(), all.end(), 0);

  std::vector<int> places = gaps.places;
  for (int attempt = 0; attempt < MaxAttempts; ++attempt) {
    std::vector<int> drawn = Velmora::GetRandomElements(all, static_cast<int>(places.size()), random);
    std::ranges::sort(drawn);
    int neighbours = 0;
    for (std::size_t i = 1; i < drawn.size(); ++i) neighbours += drawn[i] == drawn[i - 1] + 1;
    const bool isMixed =
        std::ranges::any_of(drawn, [&](int place) { return alphabet.IsVowel(letters[place]); }) &&
        std::ranges::any_of(drawn, [&](int place) { return alphabet.IsConsonant(letters[place]); });
    if (neighbours == gaps.neighbours && (isMixed || drawn.size() == 1)) {
      places = drawn;
      break;
    }
  }
  for (const int place : places) letters[place] = U'_';
  return Engine::FromLetters(letters);
}

}  // namespace Tilvane
