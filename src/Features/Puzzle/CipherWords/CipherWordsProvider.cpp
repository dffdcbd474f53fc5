/*
 * Decides which kind of cipher a level shows, reads its settings and builds the ciphered words.
 * The seeds come from the level's id, so the same level and configuration give the same words
 * again. Type and HintsCount use the same choice for the level in the player's record.
 */
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

// The member pointer names the field with the word count, so one function reads both configs.
template <class Balance>
CipherWordsSettings Read(const auto& section, int Balance::* wordCount) {
  const std::string& locale = LocalizationGlobal::CurrentLocaleUpper();
  CipherWordsSettings settings;
  settings.isEnabled = section.IsEnabledFor(locale) && !AlphabetService(locale).IsEmpty();
  settings.boostersPerAds = section.boostersPerAds;
  for (const auto& level : section.levelsBalance) {
    for (const Balance& balance : level.balance) {
      // emplace keeps the first entry when a size and category count occur twice.
      settings.wordCounts.emplace(std::pair(level.id, balance.categoryCount), balance.*wordCount);
    }
  }
  return settings;
}

// A level with both kinds of words shows only one of them, always the same.
CipherWordsType SelectType(bool hasAnagrams, bool hasBlanks, std::string_view uuid) {
  Engine::Random random;
  random.Seed(GetLevelSeed(uuid));
  // The draw happens only if both flags are set. Without the blanks flag the answer is Anagram,
  // even if neither is set.
  const bool isAnagram = !hasBlanks || (hasAnagrams && random.NextInt(0, 2) == 0);
  return isAnagram ? CipherWordsType::Anagram : CipherWordsType::Blanks;
}

struct AnagramBanWords {
  std::vector<std::string> words;
  RECORD_FIELDS(words)
};

}  // namespace

CipherWordsSettings CipherWordsProvider::GetSettingsFor(CipherWordsType type) const {
  return type == CipherWordsType::Anagram ? Read(_anagrams.Config(), &Config::AnagramBalance::anagramCount)
                                          : Read(_blanks.Config(), &Config::BlanksBalance::blanksWordCount);
}

CipherWordsLevelData CipherWordsProvider::GetCipherWordsForCurrentLevel(const LevelInfo& level) const {
  if (!level.anagram && !level.blanks) return {};
  CipherWordsLevelData data{SelectType(level.anagram, level.blanks, level.uuid)};
  const bool isAnagram = data.type == CipherWordsType::Anagram;
  const CipherWordsSettings settings = GetSettingsFor(data.type);
  const auto count = settings.wordCounts.find({level.size, level.categories});
  AnagramBanWords banned;
  // The order matters: the ban list is read last, for anagrams alone, and that check also fills
  // banned.
  if (!settings.isEnabled || count == settings.wordCounts.end() ||
      (isAnagram && !Velmora::FromJson(_catalog.ReadText("AnagramBanWords"), banned))) {
    return data;
  }
  // SelectType has its own generator, so its draw doesn't shift this one. The choice of words and
  // their ciphers share this sequence.
  Engine::Random random;
  random.Seed(GetLevelSeed(level.uuid));
  // The letters follow the level's own locale when it has one, while the settings above follow the
  // player's.
  const AlphabetService alphabet(level.locale.empty() ? LocalizationGlobal::CurrentLocaleUpper()
                                                      : level.locale);
  const std::vector<std::string> words = GetLevelWords(level, count->second, random);
  for (std::size_t i = 0; i < words.size(); ++i) {
    // In an anagram level the second word is written backwards instead of shuffled.
    const std::string cipher = !isAnagram ? GenerateBlanks(words[i], random, alphabet)
                               : i == 1   ? GenerateAnanim(words[i])
                                          : GenerateAnagram(words[i], random, banned.words);
    // A word that came back unchanged gets no entry.
    if (cipher != words[i]) data.words[words[i]] = cipher;
  }
  return data;
}

CipherWordsType CipherWordsProvider::Type() const {
  // The record must hold a level, as the result is dereferenced unchecked.
  const Record::LevelData& level = *_user.LevelData();
  return SelectType(level.isAnagramLevel, level.isBlankLevel, level.levelUniqId);
}

int& CipherWordsProvider::HintsCount() {
  Record::UserData& user = _user.UserData();
  return Type() == CipherWordsType::Anagram ? user.anagramData.anagramHintsCount : user.blanksData.hintsCount;
}

}  // namespace Tilvane
