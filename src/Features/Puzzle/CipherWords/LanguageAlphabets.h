#pragma once

#include <string_view>

namespace Tilvane {

struct LanguageAlphabet {
  std::u32string_view vowels;
  std::u32string_view consonants;

  // Case-insensitive. Punctuation and foreign letters are neither vowels nor consonants.
  bool IsVowel(char32_t letter) const;
  bool IsConsonant(char32_t letter) const;
  bool IsEmpty() const { return vowels.empty(); }
};

// Empty for an unknown language, and for a script whose letters can't be shuffled or left out.
LanguageAlphabet GetAlphabet(std::string_view locale);

}  // namespace Tilvane
