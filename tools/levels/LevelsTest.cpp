// Plays every level that the game ships, on the game's own rules.

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <map>
#include <set>

#include "Features/Puzzle/CipherWords/CipherWordsGenerator.h"
#include "Features/Puzzle/LevelLoading/LevelLayout.h"
#include "Support/BoardPlayer.h"
#include "WordLists.h"

namespace Tilvane {
namespace {

namespace fs = std::filesystem;

template <class T>
T Read(const std::string& library) {
  std::ifstream in(fs::path(LEVELS) / (library + ".json"));
  T content;
  EXPECT_TRUE(Velmora::FromJson(std::string(std::istreambuf_iterator(in), {}), content)) << library;
  return content;
}
using Levels = std::vector<LevelInfo>;

void PlayAll(const std::string& library) {
  Engine::Random random;
  random.Seed(1);
  for (LevelInfo& level : Read<Levels>(library)) {
    ASSERT_EQ(level.sequences.size(), 3) << level.uuid;
    for (int attempt = 0; attempt < 3; ++attempt) {
      const auto data = std::make_shared<Record::LevelData>(LayOut(level, attempt));
      SpecialTiles specialTiles;
      specialTiles.doubleSided = SelectDoubleSidedTiles(data->tileData, level.doubleSidedTiles, random);
      BoardModel board(data, level.pictureCategoryCells, specialTiles);
      while (const auto move = FindMove(board)) ASSERT_FALSE(move->Play(board).empty()) << level.uuid;
      EXPECT_TRUE(board.IsLevelComplete()) << level.uuid << ", order " << attempt;
    }
    if (level.anagram || level.blanks) EXPECT_EQ(GetLevelWords(level, 5, random).size(), 5) << level.uuid;
  }
}

class LanguageTest : public testing::TestWithParam<std::string> {};

TEST_P(LanguageTest, EveryLevelCanBePlayedToItsEnd) {
  for (const char* library : {"/6x4", "/7x5", "/daily"}) PlayAll(GetParam() + library);
}

// What the lists know, by the texts of a level.
class Judge {
 public:
  explicit Judge(const std::string& language) : _lists(ReadLanguage(fs::path(CONTENT) / "words" / language)) {
    for (const std::string& word : _lists.words) _words.emplace(word, _words.size());
    for (const Category& category : _lists.categories) _categories.emplace(category.name, _categories.size());
  }

  bool Fits(const std::string& word, const std::string& category) const {
    return _lists.Fits(_words.at(word), _categories.at(category));
  }

  // A row is sure when no more words are left for it than it holds. Without them the next one is sure, and so
  // on.
  bool IsSettled(const LevelInfo& level) const {
    std::map<std::string, int> open;
    for (const TileInfo& cell : level.cells) ++open[cell.category];
    std::vector<TileInfo> left = level.cells;
    while (!open.empty()) {
      const auto sure = std::ranges::find_if(open, [&](const auto& row) {
        return row.second ==
               std::ranges::count_if(left, [&](const TileInfo& cell) { return Fits(cell.word, row.first); });
      });
      if (sure == open.end()) return false;
      std::erase_if(left, [&](const TileInfo& cell) { return cell.category == sure->first; });
      open.erase(sure);
    }
    return true;
  }

 private:
  WordLists _lists;
  std::map<std::string, int> _words, _categories;
};

TEST_P(LanguageTest, EveryLevelHasOneSolution) {
  const Judge judge(GetParam());
  for (const char* library : {"/6x4", "/7x5", "/daily"}) {
    for (const LevelInfo& level : Read<Levels>(GetParam() + library)) {
      EXPECT_TRUE(judge.IsSettled(level)) << level.uuid;
      std::set<std::string> words;
      for (const TileInfo& cell : level.cells) {
        EXPECT_TRUE(words.insert(cell.word).second) << level.uuid << " has " << cell.word << " twice";
        if (level.IsHasExtraCategory())
          EXPECT_EQ(judge.Fits(cell.word, level.extraCategory), cell.isExtraCategory)
              << level.uuid << ": " << cell.word;
        for (const std::string& back : level.doubleSidedTiles)
          EXPECT_FALSE(judge.Fits(back, cell.category)) << level.uuid << ": " << back;
      }
    }
  }
}

INSTANTIATE_TEST_SUITE_P(All, LanguageTest, testing::Values("en", "de", "fr", "es"));

TEST(EnglishTest, CategoriesRestForFortyLevels) {
  for (const char* library : {"en/6x4", "en/7x5"}) {
    const auto levels = Read<Levels>(library);
    EXPECT_EQ(levels.size(), 600);
    std::map<std::string, int> last;
    for (const LevelInfo& level : levels) {
      std::set<std::string> categories{level.extraCategory};
      for (const TileInfo& cell : level.cells) categories.insert(cell.category);
      categories.erase("");
      for (const std::string& category : categories) {
        const auto [before, isNew] = last.try_emplace(category, level.orderNum);
        EXPECT_TRUE(isNew || level.orderNum - before->second > 40) << level.uuid << ": " << category;
        before->second = level.orderNum;
      }
    }
  }
}

TEST(EnglishTest, EveryDayUntilTheEndOf2028HasItsLevels) {
  const auto days = Read<std::vector<std::string>>("en/daily-map");
  EXPECT_EQ(days.size(), 3 * 1430);
  EXPECT_GE(std::set(days.begin(), days.end()).size(), 400);
}

TEST(PicturesTest, EveryLevelCanBePlayedToItsEnd) { PlayAll("pictures"); }

}  // namespace
}  // namespace Tilvane
