#pragma once

#include <map>
#include <string>
#include <utility>

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"

namespace Tilvane {

enum class CipherWordsType { Anagram, Blanks };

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

  // Maps each ciphered word to the text shown in its place; the same on every attempt. Empty when the level
  // has no cipher flag or the language has no ciphers.
  std::map<std::string, std::string> GetCipherWordsForCurrentLevel(const LevelInfo& level);

  // The type of the last level that had ciphered words.
  CipherWordsType Type() const { return _type; }

  // The player's hints for words of that type. Change it in place, then save the player's record.
  int& HintsCount();

 private:
  const Engine::Catalog& _catalog;
  const AnagramConfigProvider& _anagrams;
  const BlanksConfigProvider& _blanks;
  UserDataProvider& _user;
  CipherWordsType _type = CipherWordsType::Anagram;
};

}  // namespace Tilvane
