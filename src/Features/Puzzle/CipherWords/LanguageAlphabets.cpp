/*
 * Sorts letters into vowels and consonants by looking up their lower-case form in the two letter
 * sets that a locale's language entry provides.
 */
#include "Features/Puzzle/CipherWords/LanguageAlphabets.h"

#include "Engine/Text/Letters.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

bool LanguageAlphabet::IsVowel(char32_t letter) const { return vowels.contains(Engine::ToLower(letter)); }

bool LanguageAlphabet::IsConsonant(char32_t letter) const {
  return consonants.contains(Engine::ToLower(letter));
}

LanguageAlphabet GetAlphabet(std::string_view locale) {
  const auto* language = LocalizationConstants::Find(locale);
  // Without an entry both sets are empty, so IsVowel and IsConsonant answer false.
  return language ? LanguageAlphabet(language->vowels, language->consonants) : LanguageAlphabet();
}

}  // namespace Tilvane
