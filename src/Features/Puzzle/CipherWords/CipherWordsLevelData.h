#pragma once

#include <map>
#include <string>

namespace Tilvane {

enum class CipherWordsType { Anagram, Blanks };

// The ciphered words of a level.
struct CipherWordsLevelData {
  CipherWordsType type = CipherWordsType::Anagram;
  std::map<std::string, std::string> words = {};  // what is shown until the word is revealed
  bool operator==(const CipherWordsLevelData&) const = default;
};

}  // namespace Tilvane
