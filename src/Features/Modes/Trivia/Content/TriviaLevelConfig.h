#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Tilvane::Trivia {

struct TriviaCategoryConfig {
  std::string CategoryKey;      // the card's name as it is shown
  std::string CategoryIconKey;  // the address of its picture
  std::uint16_t CategoryWordAmount = 0;

  void Fields(auto& field) {
    field("_categoryKey", CategoryKey);
    field("_categoryIconKey", CategoryIconKey);
    field("_categoryWordAmount", CategoryWordAmount);
  }
};

struct TriviaWordToCategoryConfig {
  std::string Word;
  std::uint16_t CategoryIndex = 0;

  void Fields(auto& field) {
    field("_word", Word);
    field("_categoryIndex", CategoryIndex);
  }
};

// Cards and words come onto the table in the order of their lists.
struct TriviaLevelConfig {
  int LevelNumber = 0;  // its index plus one
  int CategoriesAmount = 0;
  std::vector<TriviaCategoryConfig> Categories;
  std::vector<TriviaWordToCategoryConfig> PlayfieldWords;

  void Fields(auto& field) {
    field("_levelNumber", LevelNumber);
    field("_categoriesAmount", CategoriesAmount);
    field("_categories", Categories);
    field("_playfieldWords", PlayfieldWords);
  }
};

struct TriviaLevelConfigList {
  std::vector<TriviaLevelConfig> Levels;

  void Fields(auto& field) { field("_levels", Levels); }
};

}  // namespace Tilvane::Trivia
