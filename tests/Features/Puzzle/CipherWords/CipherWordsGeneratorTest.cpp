/*
 * Checks how a level's words are picked and disguised. The picker passes over unsuitable words and
 * draws from a level's categories; a word can then be shuffled, reversed or given gaps, with the
 * alphabet service telling vowels from consonants. Randomness is handed in from outside, so
 * seeding it makes a run repeatable.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <regex>
#include <set>

#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"

namespace Tilvane {
namespace {

using testing::UnorderedElementsAre;

TEST(CipherWordsGeneratorTest, ALevelHasTheSameSeedForEver) {
  EXPECT_EQ(GetLevelSeed(""), 371857150);
  EXPECT_EQ(GetLevelSeed("lvl-a"), 788579610);
  EXPECT_EQ(GetLevelSeed("😀é"), 1131360138);
}

TEST(CipherWordsGeneratorTest, WordsComeFromAllCategories) {
  LevelInfo level;
  for (const char* word : {"Apple", "Banana", "Cherry", "Kiwi", "Lemon tree", "Clem\u00ADentine"}) {
    level.cells.push_back({word, "Fruit"});
  }
  for (const char* word : {"Hammer", "Pliers", "Screwdriver", "T-square"})
    level.cells.push_back({word, "Tools"});
  Engine::Random random;
  random.Seed(1);
  EXPECT_THAT(GetLevelWords(level, 2, random), UnorderedElementsAre("Apple", "Hammer"));
  // Asking for 20 yields just the five usable words: Kiwi is too short at four letters,
  // Screwdriver too long at eleven, and a space, hyphen or soft hyphen rules out the others.
  EXPECT_THAT(GetLevelWords(level, 20, random),
              UnorderedElementsAre("Apple", "Banana", "Cherry", "Hammer", "Pliers"));
}

TEST(CipherWordsGeneratorTest, ACipherKeepsWhatHelpsToReadTheWord) {
  struct Case {
    std::string word;
    std::string anagram;
    std::string blanks;
  };
  // What moves depends on the word: CAPTAIN keeps its C and shuffles the pairs AP, TA and IN,
  // while CHAMPIONS keeps CH and S and mixes the six letters between them.
  const Case cases[] = {
      {"Tiger", "[A-Z][a-z]{4}", "_iger|T_ger|Ti_er|Tig_r"},
      {"CAPTAIN", "C(AP|TA|IN){3}", "C?_?A?P?_?T?A?_?IN"},
      {"BUILDING", "BU(IL|DI|NG){3}", "[A-Z]*_[A-Z]+_[A-Z]+_[A-Z]*"},
      {"CHAMPIONS", "CH[AMPION]{6}S", "[A-Z]*(__[A-Z]+_|_[A-Z]+__)[A-Z]*"},
      {"Strawberry", "St[rawbe]{7}y", "[A-Za-z]*(__[a-z]+_[a-z]+_|_[a-z]+__[a-z]+_|_[a-z]+_[a-z]+__)[a-z]*"},
  };
  Engine::Random random;
  for (const auto& [word, anagram, blanks] : cases) {
    for (int seed = 0; seed < 50; ++seed) {
      random.Seed(seed);
      const std::string mixed = GenerateAnagram(word, random, {});
      EXPECT_TRUE(std::regex_match(mixed, std::regex(anagram))) << mixed;
      EXPECT_NE(mixed, word);
      const std::string gaps = GenerateBlanks(word, random, AlphabetService("EN"));
      EXPECT_TRUE(std::regex_match(gaps, std::regex(blanks))) << gaps;
    }
  }
  EXPECT_EQ(GenerateAnanim("Tiger"), "Regit");
}

TEST(CipherWordsGeneratorTest, BlanksVaryInAWordWithoutVowels) {
  std::set<std::string> blanked;
  Engine::Random random;
  random.Seed(1);
  for (int i = 0; i < 50; ++i) blanked.insert(GenerateBlanks("Crwths", random, AlphabetService("EN")));
  // Two letters go, never side by side, and the last two stay: the gaps fall on places 1 and 3, 1
  // and 4, or 2 and 4.
  EXPECT_THAT(blanked, UnorderedElementsAre("_r_ths", "_rw_hs", "C_w_hs"));
  // Longer words have no such step.
  EXPECT_EQ(GenerateBlanks("Strawberry", random, AlphabetService("??")), "S__aw_e_ry");
}

TEST(CipherWordsGeneratorTest, AWordWithoutAnAnagramStaysPlain) {
  Engine::Random random;
  EXPECT_EQ(GenerateAnagram("Ooooo", random, {}), "Ooooo");
  // With the first letter fixed, three other orders remain, and the list holds each of them in
  // lower case, so the comparison has to ignore case.
  EXPECT_EQ(GenerateAnagram("Aaaab", random, {"aaaba", "aabaa", "abaaa", "baaaa"}), "Aaaab");
}

TEST(AlphabetServiceTest, LettersAreKnownInEitherCase) {
  EXPECT_TRUE(AlphabetService("DE").IsVowel(U'Ä'));
  EXPECT_TRUE(AlphabetService("RU").IsConsonant(U'Щ'));
  EXPECT_FALSE(AlphabetService("RU").IsConsonant(U'ь') || AlphabetService("RU").IsVowel(U'ь'));
  EXPECT_FALSE(AlphabetService("??").IsVowel(U'a'));
  EXPECT_TRUE(AlphabetService("??").IsEmpty() && AlphabetService("JA").IsEmpty());
}

}  // namespace
}  // namespace Tilvane
