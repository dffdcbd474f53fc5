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
  int count = 0;
  for (const auto& [address, entry] : catalog.Entries()) {
    if (!entry.path.starts_with("templates/") || address == "styles") continue;
    SCOPED_TRACE(address);
    TemporaryFolder folder;
    Game game({ShippedAssets(), folder.path.string()}, Engine::CanvasFit(1080, 2340));
    EXPECT_NO_THROW(game.ShowOnly(address));
    game.Loop().Advance(0.1);
    ++count;
  }
  EXPECT_GT(count, 2);
}

}  // namespace
}  // namespace Tilvane
