#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Random.h"
#include "Features/Common/Level/LevelInfo.h"
#include "Features/Puzzle/CipherWords/AlphabetService.h"

// Anagrams and words with missing letters. The same seed gives the same results.
namespace Tilvane {

int GetLevelSeed(std::string_view uuid);

// Words of the level that can be ciphered, from as many categories as possible; fewer when there are no more.
std::vector<std::string> GetLevelWords(const LevelInfo& level, int count, Engine::Random& random);

// These take words from GetLevelWords. Capital letters keep their positions. When the only anagrams are the
// word itself and banned words, the word is returned unchanged.
std::string GenerateAnagram(std::string_view word, Engine::Random& random,
                            const std::vector<std::string>& bannedWords);
std::string GenerateAnanim(std::string_view word);  // backwards
std::string GenerateBlanks(std::string_view word, Engine::Random& random, const AlphabetService& alphabet);

}  // namespace Tilvane
