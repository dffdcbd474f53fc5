#include <gtest/gtest.h>

#include "Features/Navigation/ChangeRootStateNotifier.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

TEST(MenuTest, APopupFadesInOverTheMenuAndOutAgain) {
  Player player;
  player.Wait(0.3);
  player.TheGame().Services().Get<ChangeRootStateNotifier>().RequestMainMenu();
  player.Wait(0.5);
  ASSERT_TRUE(player.Find("play"));
  player.Tap("play");
  Engine::SceneObject* popup = player.Find("WelcomePopup");
  ASSERT_TRUE(popup);
  EXPECT_LT(popup->GetGroup().alpha, 1);
  player.Wait(0.2);
  EXPECT_EQ(popup->GetGroup().alpha, 1);

  // The menu below it can't be touched.
  player.Tap("play");
  EXPECT_EQ(player.Find("PopupContainer")->Children().size(), 1u);

  player.Tap("mainButton");
  EXPECT_TRUE(player.Find("WelcomePopup"));
  player.Wait(0.2);
  EXPECT_FALSE(player.Find("WelcomePopup"));
}

TEST(MenuTest, EveryTemplateIsCompleteAndFitsItsView) {
  const Engine::Catalog catalog(TILVANE_ASSETS);
  int count = 0;
  for (const auto& [address, entry] : catalog.Entries()) {
    if (!entry.path.starts_with("templates/") || address == "styles") continue;
    SCOPED_TRACE(address);
    TemporaryFolder folder;
    Game game({TILVANE_ASSETS, folder.path.string()}, Engine::CanvasFit(1080, 2340));
    EXPECT_NO_THROW(game.ShowOnly(address));
    game.Loop().Advance(0.1);
    ++count;
  }
  EXPECT_GT(count, 2);
}

}  // namespace
}  // namespace Tilvane
