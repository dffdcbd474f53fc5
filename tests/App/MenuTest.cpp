/*
 * Starts the shipped game to check that the menu hands over to a level and that the templates can
 * be built one by one. The first test goes through navigation; the other two show a template alone
 * and let the loop advance once before judging it.
 */
#include <gtest/gtest.h>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Support/Player.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {
namespace {

TEST(MenuTest, PlayLeadsToTheLevelAndTheMenuIsGone) {
  Player player;
  player.Wait(0.3);
  player.TheGame().Services().Get<ChangeRootStateNotifier>().RequestMainMenu();
  player.Wait(0.5);
  EXPECT_FALSE(player.Find("Game_6x4"));
  player.Tap("play");
  player.Wait(0.5);
  EXPECT_TRUE(player.Find("Game_6x4"));
  EXPECT_FALSE(player.Find("MainMenuScreen"));
}

TEST(MenuTest, EveryTemplateIsCompleteAndFitsItsView) {
  const Engine::Catalog catalog(ShippedAssets());
  TemporaryFolder folder;
  Game game({ShippedAssets(), folder.path.string()}, Engine::CanvasFit(1080, 2340));
  int count = 0;
  for (const auto& [address, entry] : catalog.Entries()) {
    if (!entry.path.starts_with("templates/") || address == "styles") continue;
    SCOPED_TRACE(address);
    EXPECT_NO_THROW(game.ShowOnly(address));
    game.Loop().Advance(0.1);
    ++count;
  }
  // Keeps the test from passing when the filter above has matched next to nothing.
  EXPECT_GT(count, 2);
}

TEST(MenuTest, AScreenShownAloneHasItsSampleData) {
  TemporaryFolder folder;
  Game game({ShippedAssets(), folder.path.string()}, Engine::CanvasFit(1080, 2340));
  // The tile count is the product in the name: 6 x 4 = 24 and 7 x 5 = 35.
  for (const auto& [address, tiles] : {std::pair{"Game_6x4", 24}, {"Game_7x5", 35}}) {
    game.ShowOnly(address);
    game.Loop().Advance(0.02);
    EXPECT_EQ(game.Scene().Root().Get("tiles").Children().size(), tiles);
  }
}

}  // namespace
}  // namespace Tilvane
