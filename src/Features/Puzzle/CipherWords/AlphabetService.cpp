/*
 * Finds the vowels and consonants of a locale and tests letters against them.
 */
#include "Features/Puzzle/CipherWords/AlphabetService.h"

#include "Engine/Text/Letters.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

AlphabetService::AlphabetService(std::string_view locale) {
  const auto* language = LocalizationConstants::Find(locale);
  // Both sets stay empty, so each test gives false.
  if (!language) return;
  _vowels = language->vowels;
  _consonants = language->consonants;
}

// The letter is lowered first, so the language's sets must hold lower-case letters.
bool AlphabetService::IsVowel(char32_t letter) const { return _vowels.contains(Engine::ToLower(letter)); }

bool AlphabetService::IsConsonant(char32_t letter) const {
  return _consonants.contains(Engine::ToLower(letter));
}

}  // namespace Tilvane
