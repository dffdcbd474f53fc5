/*
 * Checks that each puzzle tutorial appears on the right level, shows filled demonstration tiles,
 * and reports every page with the seconds spent on it. Tests look for the first level with a given
 * feature, open it with a clean event list and turn the pages at a known pace, so the expected
 * events can be written out exactly. Two functions alter the loaded levels to get text levels and
 * a level with merged words, and they take effect only after a new launch.
 */
#include <gmock/gmock.h>

#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Puzzle/Tutorials/TutorialDemo.h"
#include "Support/ChangedLevels.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Builds the whole event text, so a comparison with it is exact. Step(5, 2, "extra", 3) stands for
// the second page on level 5, reported with 3 seconds.
std::string Step(int level, int step, const std::string& type, int seconds) {
  return Engine::Fill(
      "level_num={0} random_level=false placement='gamescreen' step_order={1} tutorial_type='{2}' "
      "sec_count={3}",
      level, step, type, seconds);
}

class TutorialsTest : public testing::Test {
 protected:
  // Opens the first level that fits, and returns its number.
  int Open(const std::function<bool(const LevelInfo&)>& fits) {
    // The search begins at level 2 and has no upper end, so some level must fit.
    int number = 2;
    while (!fits(player.Get<DefaultLevelsContentSyncer>().GetLevelData(number))) ++number;
    player.User().UpdateLevelId(number);
    // Cleared before the level is requested, so that the list holds this level's events alone.
    player.Events().all.clear();
    player.Get<ChangeRootStateNotifier>().RequestCoreGame({});
    return number;
  }

  // Spends 2.2 s on the first page, 3.2 s on the second, and so on.
  void ReadSlowly(const std::string& tutorial, int pages) {
    ASSERT_TRUE(player.WaitFor(tutorial));
    for (int tile = 0; tile < TutorialDemo::RowLength; ++tile)
      EXPECT_NE(player.Text(tutorial + "/tile" + std::to_string(tile) + "/word"), "") << tutorial;
    // The level clock must stand still for as long as the tutorial is open, so it is compared with
    // this value on every page.
    const int levelTime = player.User().LevelTime();
    for (int page = 1; page <= pages; ++page) {
      // Page 1 takes 2.2 s and is reported as 2, page 2 takes 3.2 s and is reported as 3. The
      // fraction keeps the result away from a whole second.
      player.Wait(1.2 + page);
      // The hour away must show up neither in the seconds of the page nor in the level time.
      player.SkipTime(std::chrono::hours(1));  // away from the game
      EXPECT_EQ(player.User().LevelTime(), levelTime);
      player.Tap(tutorial + "/next");
    }
    player.Wait(0.5);
    EXPECT_FALSE(player.Find(tutorial));
  }

  std::vector<std::string> Steps() { return player.Events().Of("g_tutorial_step"); }

  LevelPlayer player;
};

TEST_F(TutorialsTest, TheFirstTutorialReportsItsThreeSteps) {
  EXPECT_THAT(Steps(), ElementsAre(HasSubstr("step_order=1 tutorial_type='standard'"),
                                   Step(1, 2, "standard", 0), Step(1, 3, "standard", 0)));
}

TEST_F(TutorialsTest, EachSpecialTileReportsTheSecondsOnEveryPageAndIsShownOnce) {
  // Marked as seen, so that this tutorial does not come up on the levels opened below.
  player.User().CompleteCategoryHintTutorial();
  const struct {
    // A pointer to the member, so one search serves all three kinds of tile.
    bool LevelInfo::* flag;
    std::string popup, type;
    int pages;
  } tutorials[] = {{&LevelInfo::anagram, "TutorialAnagram", "anagram", 3},
                   {&LevelInfo::blanks, "TutorialBlanks", "blanks", 2},
                   {&LevelInfo::doubleSided, "TutorialDoubleSidedTile", "double_sided", 2}};
  for (const auto& tutorial : tutorials) {
    const auto fits = [&](const LevelInfo& level) { return level.*tutorial.flag; };
    const int level = Open(fits);
    ReadSlowly(tutorial.popup, tutorial.pages);
    std::vector<std::string> expected;
    for (int page = 1; page <= tutorial.pages; ++page)
      expected.push_back(Step(level, page, tutorial.type, page + 1));
    EXPECT_EQ(Steps(), expected);
    // The same level is opened again after a new launch, and the tutorial must not come back.
    player.Launch();
    player.Wait(1.5);
    EXPECT_FALSE(player.Find(tutorial.popup));
  }
}

TEST_F(TutorialsTest, TheCategoryHintIsIntroducedAndTheExtraCategoryWhenItOpens) {
  const int level = Open([](const LevelInfo& candidate) { return candidate.IsHasExtraCategory(); });
  ASSERT_TRUE(player.WaitFor("CategoryHintTutorial"));
  // The words of the demonstration must not occur among the tiles of the level being played.
  EXPECT_EQ(std::ranges::count(player.Level().tileData, player.Text("CategoryHintTutorial/tile0/word"),
                               &Tile::word),
            0)
      << "it gives away a row";
  ReadSlowly("CategoryHintTutorial", 1);
  EXPECT_THAT(player.Events().Of("g_popup_show"), ElementsAre(HasSubstr("'category_tutorial'")));
  while (!player.Level().IsExtraCategoryReady()) {
    ASSERT_TRUE(player.PlayMove());
    player.Wait(1);
  }
  // The first page of the extra tutorial reports the stored time, here 9, and not the 2 seconds
  // spent on it. The later pages report their own 3 and 4.
  player.User().UpdateTutorialTime(9, false);
  ReadSlowly("TutorialSecondScreen", 3);
  EXPECT_THAT(Steps(), ElementsAre(Step(level, 1, "extra", 9), Step(level, 2, "extra", 3),
                                   Step(level, 3, "extra", 4)));
}

void MakeTextLevel(LevelInfo& level) { level.textLevel = true; }

// One word of the first tile's category is only made by merging six more tiles.
void MakeMergingLevel(LevelInfo& level) {
  level.textLevel = true;
  level.sequences.clear();
  // Sorting brings the tiles of one category together, so the cells edited next belong to the same
  // row.
  std::ranges::sort(level.cells, {}, &TileInfo::category);
  std::swap(level.cells[0], level.cells[6]);  // a row is laid out from the right
  level.cells[1].word = "Merged-TL";
  for (int i = 0; i < 6; ++i) {
    // The new tiles have as their category the very text that is the word of cell 1. That shared
    // text is what ties the six parts to the word they make.
    TileInfo& cell = level.cells.emplace_back("Part" + std::to_string(i), "Merged-TL");
    cell.isPictureCategory = true;
  }
  // The parts form a category of their own, so the count has to follow.
  ++level.categories;
}

TEST_F(TutorialsTest, TheDemonstrationCompletesItsRowWithAWordThatIsYetToBeMerged) {
  // The installer is read at launch, so it is set first and the game is started again.
  player.Setup().install = ChangedLevels<MakeMergingLevel>::Install;
  player.LaunchToMenu();
  player.WaitForTransition();
  Open([](const LevelInfo&) { return true; });
  ASSERT_TRUE(player.WaitFor("TutorialFirstScreenText/tile6/word"));
  // The part after the dash is not shown and the rest is in capitals.
  EXPECT_EQ(player.Text("TutorialFirstScreenText/tile6/word"), "MERGED");
  for (int page = 1; page < 3; ++page) {
    player.Wait(1.2);
    player.Tap("TutorialFirstScreenText/next");
  }
  player.Wait(1);
  // Two pages have been turned, and the third shows the parts first. The merged word replaces them
  // within the next three seconds.
  EXPECT_THAT(player.Text("TutorialFirstScreenText/tile0/word"), testing::StartsWith("Part"));
  player.Wait(3);
  EXPECT_EQ(player.Text("TutorialFirstScreenText/tile2/word"), "MERGED");
}

TEST_F(TutorialsTest, TextLevelsHaveBothTutorialsOfTheirOwn) {
  // The extra tutorial has to appear later in this test, so it is marked as not completed.
  player.User().CompleteSecondTutorial(false);
  player.User().CompleteCategoryHintTutorial();
  player.Setup().install = ChangedLevels<MakeTextLevel>::Install;
  player.LaunchToMenu();
  player.WaitForTransition();
  const int level = Open([](const LevelInfo& candidate) { return candidate.IsHasExtraCategory(); });
  ReadSlowly("TutorialFirstScreenText", 3);
  while (!player.Level().IsExtraCategoryReady()) {
    ASSERT_TRUE(player.PlayMove());
    player.Wait(1);
  }
  ReadSlowly("TutorialSecondScreenText", 3);
  // The first text page is matched without its seconds. The first extra page reports 4, the time
  // left from the last text page, just as the stored 9 is reported in the test of the extra
  // category.
  EXPECT_THAT(Steps(), ElementsAre(HasSubstr("step_order=1 tutorial_type='text'"), Step(level, 2, "text", 3),
                                   Step(level, 3, "text", 4), Step(level, 1, "extra_text", 4),
                                   Step(level, 2, "extra_text", 3), Step(level, 3, "extra_text", 4)));
}

}  // namespace
}  // namespace Tilvane
