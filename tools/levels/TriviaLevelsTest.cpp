// Checks the trivia levels that the game ships against the lists that they were dealt from.

#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "Engine/Assets/Catalog.h"
#include "Spelling.h"
#include "TriviaLevels.h"
#include "WordLists.h"

namespace {

using Json = nlohmann::json;

const Engine::Catalog& Assets() {
  static const Engine::Catalog catalog(ASSETS);
  return catalog;
}

Json Read(const std::string& address) { return Json::parse(Assets().ReadText(address)); }

// The stem of two characters tells "en.txt" from "subjects.txt" and "pictured.txt", which lie in
// the same folder.
std::vector<std::string> Languages() {
  std::vector<std::string> languages;
  for (const auto& file : std::filesystem::directory_iterator(CONTENT "/trivia")) {
    if (file.path().stem().string().size() == 2) languages.push_back(file.path().stem());
  }
  return languages;
}

class TriviaLanguageTest : public testing::TestWithParam<std::string> {
 protected:
  const Json _levels = Read("levels/trivia/" + GetParam())["_levels"];
};

TEST_P(TriviaLanguageTest, EveryWordHasOneCardAndEveryLevelCanBeWon) {
  // The levels name their cards as ReadQuestions does, soft hyphens included, so the name serves
  // as key. A level whose question has left the list makes at() throw, which fails the test.
  std::map<std::string, Question> questions;
  for (const Question& question : ReadQuestions(CONTENT, GetParam())) questions[question.name] = question;
  for (const Json& level : _levels) {
    SCOPED_TRACE(level["_levelNumber"].dump());
    const Json& cards = level["_categories"];
    std::vector<int> cardOfWord;
    for (const Json& word : level["_playfieldWords"]) {
      cardOfWord.push_back(word["_categoryIndex"]);
      // A word of card 2 must fit card 2 and no other card of its level, or two cards could claim
      // it.
      for (int card = 0; card < std::ssize(cards); ++card)
        EXPECT_EQ(questions.at(cards[card]["_categoryKey"]).Fits(word["_word"]), card == cardOfWord.back())
            << word;
    }
    for (int card = 0; card < std::ssize(cards); ++card) EXPECT_EQ(std::ranges::count(cardOfWord, card), 4);
    EXPECT_TRUE(CanBeWon(cardOfWord));
  }
}

TEST_P(TriviaLanguageTest, CardsRestForFifteenLevelsAndHaveAPictureOfTheirOwn) {
  std::map<std::string, int> lastLevel;
  for (const Json& level : _levels) {
    const int number = level["_levelNumber"];
    std::set<std::string> pictures;
    for (const Json& card : level["_categories"]) {
      const std::string picture = card["_categoryIconKey"];
      EXPECT_TRUE(Assets().Has(picture) && pictures.insert(picture).second) << number << ": " << picture;
      // For a card already met, try_emplace keeps the older number, so the gap can be taken before
      // it is overwritten. After level 1 a card may come back in level 17, as 16 > 15, but not in
      // level 16.
      const auto [last, isNew] = lastLevel.try_emplace(card["_categoryKey"], number);
      EXPECT_TRUE(isNew || number - last->second > 15) << number << ": " << last->first;
      last->second = number;
    }
  }
}

TEST_P(TriviaLanguageTest, NoPictureShowsAWordOfItsLevel) {
  std::set<std::pair<std::string, std::string>> pictured;
  for (const Section& section : ReadSections(CONTENT "/trivia/pictured.txt")) {
    for (const std::string& word : section.things)
      pictured.emplace("pictures/" + section.heading, Folded(word));
  }
  for (const Json& level : _levels) {
    // Every word is held against the picture of every card in the level, not just its own, since a
    // picture may mislead from beside it as well.
    for (const Json& card : level["_categories"]) {
      for (const Json& word : level["_playfieldWords"]) {
        EXPECT_FALSE(pictured.contains({card["_categoryIconKey"], Folded(word["_word"].get<std::string>())}))
            << level["_levelNumber"] << ": " << word;
      }
    }
  }
}

TEST_P(TriviaLanguageTest, LevelsGrow) {
  const std::map<std::string, std::size_t> longCourses{{"en", 120}, {"de", 60}, {"es", 60}, {"fr", 60}};
  const bool isLong = longCourses.contains(GetParam());
  // An empty list must stop the test here, because front() and back() need an element.
  ASSERT_GE(_levels.size(), isLong ? longCourses.at(GetParam()) : 30);
  EXPECT_EQ(_levels.front()["_categoriesAmount"], 4);
  // Levels 60 and 120 both end a group of five, and the dealer makes every fifth level a long one.
  if (isLong) EXPECT_EQ(_levels.back()["_categoriesAmount"], 8);
}

INSTANTIATE_TEST_SUITE_P(All, TriviaLanguageTest, testing::ValuesIn(Languages()),
                         [](const auto& language) { return language.param; });

TEST(TriviaTest, TheMenuOffersTheModeInTheLanguagesThatHaveLevels) {
  const Json container = Read("TriviaLevelContainer");
  std::set<std::string> withLevels;
  for (const Json& entry : container["_levelData"]) {
    if (Assets().Has(entry["_levelDataList"].get<std::string>())) withLevels.insert(entry["_localeId"]);
  }
  const Json::json_pointer offered("/remoteConfigs/genericGameModesData/locale");
  EXPECT_EQ(Read("DefaultRemoteConfigs").at(offered).get<std::set<std::string>>(), withLevels);
}

TEST(TriviaTest, ALevelCannotBeWonIfWordsOfClosedCardsFillTheTable) {
  // Twelve words lie on the table, and card 3 opens only when one of the first three is full.
  EXPECT_FALSE(CanBeWon(std::vector{3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 0, 1, 2}));
  // The 0 is the twelfth word. Once it is placed, card 0 has no words left and is full, which
  // opens card 3, and its words make room for the rest.
  EXPECT_TRUE(CanBeWon(std::vector{3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 0, 5, 1, 2}));
  // Here a second 0 waits as the fourteenth word, beyond the table, so card 0 stays unfinished and
  // nothing opens.
  EXPECT_FALSE(CanBeWon(std::vector{3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 0, 5, 0, 1, 2}));
}

TEST(TriviaTest, ANameHasTwoLinesOfFourteenColumns) {
  for (const char* name :
       {"Capital cities", "South American countries", "Saiten\u00ADinstrumente", "二十四節気"})
    EXPECT_TRUE(FitsOnCard(name)) << name;
  // "Saiteninstrumente" has 17 columns and no place to break; the ten Japanese characters take 20.
  for (const char* name : {"Saiteninstrumente", "Big countries of South America", "二十四節気と七十二候"})
    EXPECT_FALSE(FitsOnCard(name)) << name;
}

}  // namespace
