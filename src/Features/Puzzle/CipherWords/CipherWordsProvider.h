#pragma once

#include <map>
#include <string>
#include <utility>

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"
#include "Features/Puzzle/CipherWords/CipherWordsLevelData.h"

namespace Tilvane {

struct CipherWordsSettings {
  bool isEnabled = false;  // for players of this language
  int boostersPerAds = 0;
  std::map<std::pair<std::string, int>, int> wordCounts;  // by the level's size and its number of categories
};

// The ciphered words of a level, and the player's hints for them.
class CipherWordsProvider {
 public:
  CipherWordsProvider(const Engine::Catalog& catalog, const AnagramConfigProvider& anagrams,
                      const BlanksConfigProvider& blanks, UserDataProvider& user)
      : _catalog(catalog), _anagrams(anagrams), _blanks(blanks), _user(user) {}

  CipherWordsSettings GetSettingsFor(CipherWordsType type) const;

  // The same on every attempt. Without words when the level has no cipher flag or the language no ciphers.
  CipherWordsLevelData GetCipherWordsForCurrentLevel(const LevelInfo& level) const;

  // The type of the level in progress.
  CipherWordsType Type() const;

  // The player's hints for words of that type. Change it in place, then save the player's record.
  int& HintsCount();

 private:
  const Engine::Catalog& _catalog;
  const AnagramConfigProvider& _anagrams;
  const BlanksConfigProvider& _blanks;
  UserDataProvider& _user;
};

}  // namespace Tilvane
