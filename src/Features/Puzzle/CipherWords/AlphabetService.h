#pragma once

#include <string_view>

namespace Tilvane {

// The letters of a language. It has none for an unknown language, and for a script whose letters can't be
// shuffled or left out.
class AlphabetService {
 public:
  explicit AlphabetService(std::string_view locale);

  // Case-insensitive. Punctuation and foreign letters are neither vowels nor consonants.
  bool IsVowel(char32_t letter) const;
  bool IsConsonant(char32_t letter) const;
  bool IsEmpty() const { return _vowels.empty(); }

 private:
  std::u32string_view _vowels, _consonants;
};

}  // namespace Tilvane
