#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Random.h"
#include "Features/Common/Level/LevelInfo.h"
#include "Features/Puzzle/CipherWords/LanguageAlphabets.h"

// Words with their letters mixed or missing. A level that seeds the chance has the same ones every time.
namespace Tilvane {

int GetLevelSeed(std::string_view uuid);

// Words of the level that can be ciphered, from as many categories as possible; fewer when there are no more.
std::vector<std::string> GetLevelWords(const LevelInfo& level, int count, Engine::Random& random);

// These take what GetLevelWords gives. Capitals stay in their places. Where there is no anagram but the word
// itself and the banned ones, the answer is the word.
std::string GenerateAnagram(std::string_view word, Engine::Random& random,
                            const std::vector<std::string>& bannedWords);
std::string GenerateAnanim(std::string_view word);  // backwards
std::string GenerateBlanks(std::string_view word, Engine::Random& random, const LanguageAlphabet& alphabet);

}  // namespace Tilvane
