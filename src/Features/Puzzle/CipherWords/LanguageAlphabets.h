#pragma once

#include <string_view>

namespace Tilvane {

struct LanguageAlphabet {
  std::string_view locale;  // "EN"
  std::u32string_view vowels;
  std::u32string_view consonants;

  // Case-insensitive. Punctuation and foreign letters are neither vowels nor consonants.
  bool IsVowel(char32_t letter) const;
  bool IsConsonant(char32_t letter) const;
};

// An alphabet without letters for an unknown language.
const LanguageAlphabet& GetAlphabet(std::string_view locale);

}  // namespace Tilvane
