/*
 * Opens the menu and the win screen with the level map switched on and checks the strip of signs
 * that they show. WithMap supplies the setup and Signs turns the strip into one line of text,
 * which the tests compare after a level change, a win or a change to the badge settings. The last
 * test needs no screen: it asks LevelMapService directly which badge a kind of level gets.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Label.h"
#include "Features/Meta/LevelMap/LevelMapService.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

PlayerSetup WithMap(std::string assets = ShippedAssets()) {
  return {.assets = std::move(assets),
          .configure = [](Config::RemoteConfigs& configs) { configs.application.levelMapEnabled = true; }};
}

// "- 1v [2] 3 ?": an invisible sign, a completed level, the current one, a coming one and a random one.
std::string Signs(const Player& player) {
  std::string text;
  for (const auto& container : player.Find("LevelMapView")->Get("strip").Children()) {
    // The random icon wins over the number, so a random level reads "?" whatever its label says.
    std::string sign =
        container->Get("random-icon").IsActive() ? "?" : container->Get<Engine::Label>("number").Text();
    if (container->Get("complete-icon").GetGroup().alpha == 1) sign += "v";
    if (container->Get("sign").Size().x > 150) sign = "[" + sign + "]";
    // A hidden sign still takes a place as "-", so the position in the text is the index in the
    // strip.
    text += (text.empty() ? "" : " ") + (container->GetGroup().alpha == 0 ? "-" : sign);
  }
  return text;
}

TEST(LevelMapTest, TheShippedGameHasNoMap) { EXPECT_FALSE(MenuPlayer().Find("LevelMapView")); }

TEST(LevelMapTest, TheMenuShowsTheLevelsAroundTheCurrentOne) {
  MenuPlayer player(WithMap());
  ConsoleLines console;
  // The current level has the middle of five places. For level 1 the two places before it would be
  // levels -1 and 0, so they stay hidden.
  EXPECT_EQ(Signs(player), "- - [1] 2 3");
  EXPECT_TRUE(player.Find("lowerScreenContainer/LevelMapView")) << "it belongs in front of the landscape";
  const int last = player.Get<ILevelsConverterHandler>().LevelsCount();
  // Past the last level the strip doesn't end: the two places after it show random levels.
  for (const auto& [level, signs] : {std::pair<int, std::string>{3, "1v 2v [3] 4 5"},
                                     {last, Engine::Fill("{0}v {1}v [{2}] ? ?", last - 2, last - 1, last)}}) {
    player.User().UpdateLevelId(level);
    player.ReloadMenu();
    EXPECT_EQ(Signs(player), signs);
  }
  EXPECT_EQ(console.Take(), "");
}

TEST(LevelMapTest, AWinMovesTheStripOn) {
  // The loop ends when the win raises LevelNum to 2, or when PlayMove returns false.
  LevelPlayer player(1, WithMap());
  while (player.User().LevelNum() == 1 && player.PlayMove()) player.Wait(1.5);
  player.WaitFor("LevelMapView");
  // The user record already says level 2 here, but the strip starts from the level just won and
  // moves on afterwards.
  EXPECT_EQ(Signs(player), "- - [1] 2 3");
  player.Wait(3);
  EXPECT_EQ(Signs(player), "- - 1v [2] 3");
  // The strip still lists the same five signs after the move, so the current one is now at index 3
  // instead of 2.
  EXPECT_FLOAT_EQ(player.Find("strip")->Children()[3]->CanvasPosition().x, 540);
}

TEST(LevelMapTest, TheWinScreenMakesRoomForItOnTheShortestScreen) {
  PlayerSetup setup = WithMap();
  setup.height = 960;
  LevelPlayer player(1, setup);
  while (player.User().LevelNum() == 1 && player.PlayMove()) player.Wait(1.5);
  player.WaitFor("LevelMapView");
  player.Wait(3);
  const Engine::Rect sign = player.Find("strip")->Children()[3]->Get("sign").CanvasRect();
  EXPECT_GE(sign.min.y, player.Find("rewards")->CanvasRect().max.y);
  EXPECT_LE(sign.max.y, player.Find("next-level")->CanvasRect().min.y);
}

TEST(LevelMapTest, ABadgeWithoutALookIsLoggedAndLeftOut) {
  ChangedAssets assets;
  // Only level type 0 gets a look. Level 1 finds it, while level 2 needs DefaultLocked, which has
  // no entry, so its sign is hidden.
  assets.Write("LevelContainerViewSettings",
               R"({"_levelContainerViews":[{"_levelType":0,"_backgroundColor":"#23856A"}]})");
  ConsoleLines console;
  const MenuPlayer player(WithMap(assets.Path()));
  EXPECT_EQ(Signs(player), "- - [1] - -");
  EXPECT_THAT(console.Take(), testing::HasSubstr("not found for level type DefaultLocked, level number 2"));
}

TEST(LevelMapTest, TheFirstMatchingKindGivesTheBadge) {
  using enum LevelModificatorType;
  // Each row switches off one more flag from the left, which proves the order: the second row is
  // Hard although the flags for Anagram and Blank are set too.
  const std::tuple<LevelMapService::LevelKind, LevelModificatorType, LevelModificatorType> cases[] = {
      {{true, true, true, true}, Random, RandomLocked},
      {{false, true, true, true}, Hard, HardLocked},
      {{false, false, true, true}, Anagram, AnagramLocked},
      {{false, false, false, true}, Blank, BlankLocked},
      {{}, Default, DefaultLocked}};
  for (const auto& [kind, open, locked] : cases) {
    EXPECT_EQ(LevelMapService::GetLevelType(kind, false), open);
    EXPECT_EQ(LevelMapService::GetLevelType(kind, true), locked);
  }
}

}  // namespace
}  // namespace Tilvane
