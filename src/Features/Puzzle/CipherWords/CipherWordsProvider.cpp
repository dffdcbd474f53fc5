#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

template <class Balance>
CipherWordsSettings Read(const auto& section, int Balance::* wordCount) {
  const std::string& locale = LocalizationGlobal::CurrentLocaleUpper();
  CipherWordsSettings settings;
  settings.isEnabled = section.IsEnabledFor(locale) && !GetAlphabet(locale).IsEmpty();
  settings.boostersPerAds = section.boostersPerAds;
  for (const auto& level : section.levelsBalance) {
    for (const Balance& balance : level.balance) {
      settings.wordCounts.emplace(std::pair(level.id, balance.categoryCount), balance.*wordCount);
    }
  }
  return settings;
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

std::map<std::string, std::string> CipherWordsProvider::GetCipherWordsForCurrentLevel(
    const LevelInfo& level) {
  if (!level.anagram && !level.blanks) return {};
  const int seed = GetLevelSeed(level.uuid);
  Engine::Random random;
  random.Seed(seed);
  const bool isAnagram = level.anagram && (!level.blanks || random.Next(0, 2) == 0);
  _type = isAnagram ? CipherWordsType::Anagram : CipherWordsType::Blanks;

  const CipherWordsSettings settings = GetSettingsFor(_type);
  const auto count = settings.wordCounts.find({level.size, level.categories});
  AnagramBanWords banned;
  if (!settings.isEnabled || count == settings.wordCounts.end() ||
      (isAnagram && !Velmora::FromJson(_catalog.ReadText("AnagramBanWords"), banned))) {
    return {};
  }
  random.Seed(seed);
  const LanguageAlphabet alphabet =
      GetAlphabet(level.locale.empty() ? LocalizationGlobal::CurrentLocaleUpper() : level.locale);
  std::map<std::string, std::string> ciphers;
  const std::vector<std::string> words = GetLevelWords(level, count->second, random);
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string cipher = !isAnagram ? GenerateBlanks(words[i], random, alphabet)
                               : i == 1   ? GenerateAnanim(words[i])
                                          : GenerateAnagram(words[i], random, banned.words);
    if (cipher != words[i]) ciphers[words[i]] = cipher;
  }
  return ciphers;
}

int& CipherWordsProvider::HintsCount() {
  Record::UserData& user = _user.UserData();
  return _type == CipherWordsType::Anagram ? user.anagramData.anagramHintsCount : user.blanksData.hintsCount;
}

}  // namespace Tilvane
