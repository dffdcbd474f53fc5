/*
 * Runs the coin counter inside a whole game and checks when it is visible, tappable and up to
 * date. Coins are booked in the service at once, but the counter shows a gain only when it is told
 * to or when the coins of a flight land. A flight borrows the overlay, lifting it over the popups
 * and blocking its screen, and has to put both back however it ends. Time passes only through
 * Wait.
 */
#include <gtest/gtest.h>

#include "App/Game.h"
#include "Engine/Widgets/CountLabel.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Economy/Currency/CurrencyOverlay.h"
#include "Features/Economy/Currency/CurrencyRVButton.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/Currency/WinScreenCurrencyView.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {

namespace {

struct CoinSounds : SfxPlayerNull {
  // Adds one for the coin sound and nothing for other sounds.
  void Play(SfxPresetId id) override { count += id == SfxPresetId::CurrencyAnim; }
  int count = 0;
};

// A started game without a state. The player has 200 coins.
class CurrencyOverlayTest : public testing::Test {
 protected:
  // Runs as the initializer of coins, so game has to be declared before that member.
  CurrencyService& Start() {
    game->ShowOnly("CurrencyRVButton");
    return game->Services().Get<CurrencyService>();
  }
  Engine::SceneObject& Get(std::string_view name) { return game->Scene().Root().Get(name); }
  UIScreen& AddScreen() { return Get("MainContainer").AddChild("screen").Add<UIScreen>(); }
  void Wait(double seconds = Engine::Loop::FrameTime) { game->Loop().Advance(seconds); }
  void TapCounter() {
    game->Scene().Pointer().Press(Get("currencyPanel").CanvasRect().Center());
    game->Scene().Pointer().Release();
  }

  int Shown() { return Get("currencyText").Find<Engine::CountLabel>()->Value(); }
  float Alpha() { return overlay.Overlay()->Object().GetGroup().alpha; }
  std::string Layer() { return overlay.Overlay()->Object().Parent()->Name(); }
  std::string TextOf(std::string_view name) { return Get(name).Find<Engine::Label>()->Text(); }
  // Pays before the flight starts, as the game does not wait for the animation to book the coins.
  void PayAndFly(int amount, Engine::TaskScope& scope) {
    coins.Core().AddFromChest(amount);
    scope.Start(overlay.AnimateFlyOverScreen(&screen, amount));
  }

  TemporaryFolder folder;
  CoinSounds sounds;
  std::unique_ptr<Game> game = std::make_unique<Game>(
      Folders{ShippedAssets(), folder.path.string()}, Engine::CanvasFit(1080, 2340),
      [this](Engine::ContainerBuilder& builder) { builder.Replace<ISfxPlayer>(sounds); });
  CurrencyService& coins = Start();
  ICurrencyOverlayService& overlay = coins.OverlayService();
  UIScreen& screen = AddScreen();
  // Declared last and so destroyed first: flights still running are cancelled while the game
  // exists.
  Engine::TaskScope work;
};

TEST_F(CurrencyOverlayTest, IsAsOpaqueAsTheMostOpaqueConnectedScreen) {
  EXPECT_EQ(Alpha(), 0);
  UIScreen& other = AddScreen();
  screen.Object().SetAlpha(0.3f);
  other.Object().SetAlpha(0.8f);
  // One screen is connected twice on purpose. Connections are counted, so below it takes two calls
  // to disconnect it.
  for (UIScreen* connected : {&screen, &screen, &other}) overlay.ConnectToScreen(*connected);
  EXPECT_EQ(Alpha(), 0.8f);
  overlay.VisibilityBlocker.Block(this);
  EXPECT_EQ(Alpha(), 0);
  overlay.VisibilityBlocker.Unblock(this);
  other.Object().Destroy();
  // A destroyed screen drops out by the next frame without being disconnected, which leaves 0.3 as
  // the highest alpha.
  Wait();
  EXPECT_EQ(Alpha(), 0.3f);
  overlay.DisconnectFromScreen(screen);
  EXPECT_EQ(Alpha(), 0.3f);
  overlay.DisconnectFromScreen(screen);
  EXPECT_EQ(Alpha(), 0);
  EXPECT_FALSE(overlay.IsVisible());
}

TEST_F(CurrencyOverlayTest, IsTappableOnlyWhileBothGatesAreOpen) {
  int clicks = 0;
  const auto clicked = overlay.Clicked.Subscribe([&] { ++clicks; });
  const auto isTappable = [&] {
    Wait(1);  // until the plus has faded
    TapCounter();
    EXPECT_EQ(Get("plus").IsActive(), clicks == 1);
    // Returns whether the tap arrived exactly once and sets the counter back for the next call.
    return std::exchange(clicks, 0) == 1;
  };
  overlay.ConnectToScreen(screen);
  // A visible counter is not tappable by default; somebody has to allow it first.
  EXPECT_FALSE(isTappable());
  overlay.InteractivityBlocker.Allow(this);
  EXPECT_TRUE(isTappable());
  overlay.VisibilityBlocker.Block(this);
  overlay.UpdateState();
  EXPECT_FALSE(isTappable());
}

TEST_F(CurrencyOverlayTest, HugsItsNumberAndKeepsItsPlusDuringAShortBlock) {
  overlay.ConnectToScreen(screen);
  overlay.InteractivityBlocker.Allow(this);
  const auto widthAfter = [&](double seconds) {
    Wait(seconds);
    return Get("currencyPanel").Size().x;
  };
  const float width = widthAfter(1);
  overlay.InteractivityBlocker.Block(this);
  // The plus outlasts a block of 0.4 seconds, so the panel does not jump when the block is lifted
  // soon. A block of a whole second removes it and narrows the panel.
  EXPECT_EQ(widthAfter(0.4), width);
  overlay.InteractivityBlocker.Unblock(this);
  EXPECT_EQ(widthAfter(1), width);
  EXPECT_EQ(Get("plus").GetGroup().alpha, 1);
  overlay.InteractivityBlocker.Block(this);
  const float widthWithoutPlus = widthAfter(1);
  EXPECT_LT(widthWithoutPlus, width - 50);

  coins.Core().Spend(CurrencySinkPreset::HintDefault);
  coins.Core().Spend(CurrencySinkPreset::HintDefault);  // 80 are left
  // Two hints at 60 take 200 down to 80, and the panel shrinks with the lost digit.
  EXPECT_LT(widthAfter(1), widthWithoutPlus - 20);
}

TEST_F(CurrencyOverlayTest, CountsDownByItselfAndUpOnlyWhenTold) {
  coins.Core().Spend(CurrencySinkPreset::HintDefault);
  Wait(0.25);
  // Caught while counting from 200 to 140, which takes no more than half a second.
  EXPECT_TRUE(Shown() > 140 && Shown() < 200) << Shown();
  Wait(0.25);
  EXPECT_EQ(Shown(), 140);
  coins.Core().AddFromLevel(10);
  Wait(1);
  // The 10 coins are already booked, but a gain stays out of the counter until UpdateState.
  EXPECT_EQ(Shown(), 140);
  overlay.UpdateState();
  Wait(0.5);
  EXPECT_EQ(Shown(), 150);
}

TEST_F(CurrencyOverlayTest, LeavesOutPaidCoinsUntilTheyArrive) {
  coins.Core().AddFromLevel(25);
  coins.Core().AddFromLeague(50);
  coins.Core().Spend(CurrencySinkPreset::HintDefault);
  Wait(1);
  // The balance is 200 + 25 + 50 - 60 = 215, and the 75 coins that have not arrived are left out.
  EXPECT_EQ(Shown(), 140);
  work.Start(overlay.AnimateFlyOverScreen(&screen, 25));
  Wait(2);
  // Only the 25 of this flight are added; the 50 from the league still wait.
  EXPECT_EQ(Shown(), 165);
}

TEST_F(CurrencyOverlayTest, AFlightBlocksItsScreenCountsWhenACoinLandsAndPutsEverythingBack) {
  PayAndFly(1500, work);
  Wait(0.9);
  EXPECT_EQ(TextOf("amount"), "x 1 500");
  EXPECT_GE(Get("coinsParent").Children().size(), 10);
  // The coins are in the air, so the number has not moved yet.
  EXPECT_EQ(Shown(), 200);
  // No screen is connected, so it is the flight itself that makes the overlay visible, and it ends
  // hidden again.
  EXPECT_EQ(Alpha(), 1);
  EXPECT_EQ(Layer(), "CurrencyOverPopups");
  EXPECT_FALSE(screen.InteractivityBlocker.IsAvailable());

  Wait(0.59);
  // The flight is over after 1.49 seconds, while the number may still be counting up.
  EXPECT_TRUE(work.IsIdle());
  // One sound for the whole flight, not one for each coin.
  EXPECT_EQ(sounds.count, 1);
  EXPECT_EQ(Alpha(), 0);
  EXPECT_EQ(Layer(), "CurrencyUnderPopups");
  EXPECT_TRUE(screen.InteractivityBlocker.IsAvailable());
  Wait(0.2);
  EXPECT_EQ(Shown(), 1700);
}

TEST_F(CurrencyOverlayTest, FlightsTakeTurnsAndEachCountsItsOwnCoins) {
  PayAndFly(10, work);
  PayAndFly(20, work);
  Wait(2);
  EXPECT_EQ(TextOf("amount"), "x 20");
  // Both amounts are booked, but only the first flight has landed: 200 + 10. The second still
  // holds the layer and the block.
  EXPECT_EQ(Shown(), 210);
  EXPECT_EQ(Layer(), "CurrencyOverPopups");
  EXPECT_FALSE(screen.InteractivityBlocker.IsAvailable());
  overlay.ChangeLocationToOverPopups();  // the shop opens meanwhile
  Wait(1.5);
  EXPECT_EQ(Shown(), 230);
  // The move made during the flight wins: the end of the flight must not put the overlay back
  // under the popups.
  EXPECT_EQ(Layer(), "CurrencyOverPopups");
  EXPECT_TRUE(screen.InteractivityBlocker.IsAvailable());
}

TEST_F(CurrencyOverlayTest, ACancelledFlightIsClearedAndItsCoinsAreCounted) {
  overlay.ConnectToScreen(screen);
  PayAndFly(10, work);
  PayAndFly(20, work);
  Wait(0.4);
  // Hits one flight in the air and one waiting for its turn. Both have to give up their coins to
  // the counter, 200 + 10 + 20, though neither has landed.
  work.Cancel();
  Wait(0.5);
  EXPECT_TRUE(Get("coinsParent").Children().empty());
  EXPECT_FALSE(Get("back").IsActive());
  EXPECT_EQ(Shown(), 230);
  // The connected screen keeps the overlay visible after the flight has let go.
  EXPECT_EQ(Alpha(), 1);
  EXPECT_EQ(Layer(), "CurrencyUnderPopups");
  EXPECT_TRUE(screen.InteractivityBlocker.IsAvailable());
}

TEST_F(CurrencyOverlayTest, TheScreenOrTheGameMayEndDuringAFlight) {
  PayAndFly(10, work);
  Wait(0.4);
  // The flight has to finish without the screen that it blocked.
  screen.Object().Destroy();
  Wait(1.5);
  EXPECT_TRUE(work.IsIdle());
  EXPECT_EQ(Shown(), 210);

  for (const char* layer : {"LoadingContainer", "MainContainer"}) {
    UIScreen& owner = Get(layer).AddChild("owner").Add<UIScreen>();
    // The flights now belong to the screens, one in each layer, so they end with their owners when
    // the game is torn down.
    owner.Object().Work().Start(overlay.AnimateFlyOverScreen(&owner, 10));
  }
  Wait(0.4);
  // From here on coins, overlay and screen refer to destroyed objects and must not be used. The
  // scope work is idle by now, so its own end touches nothing.
  game.reset();
}

TEST_F(CurrencyOverlayTest, TheVideoButtonCountsDownWhenTheVideosAreUsedUp) {
  auto& button = *Get("CurrencyRVButton").Find<CurrencyRVButton>();
  button.Init(coins);
  EXPECT_EQ(TextOf("getText"), "+" + std::to_string(coins.RV().RewardNum()));
  EXPECT_TRUE(button.Button().IsInteractable());
  // More than enough to use up the videos on offer.
  for (int i = 0; i < 20; ++i) coins.RV().Use();
  Wait(1.5);
  EXPECT_FALSE(button.Button().IsInteractable());
  EXPECT_TRUE(Get("timer").IsActive() && !Get("get").IsActive());
  // Four hours less the 1.5 seconds waited, cut to whole seconds.
  EXPECT_EQ(TextOf("timerText"), "03:59:58");
}

TEST_F(CurrencyOverlayTest, TheWinCardHidesWithoutAReward) {
  game->ShowOnly("WinScreenCurrencyView");
  auto& card = *Get("WinScreenCurrencyView").Find<WinScreenCurrencyView>();
  card.Initialize(15);
  EXPECT_EQ(TextOf("coinsText"), "+ 15");
  EXPECT_TRUE(card.Object().IsActive());
  // The same card is initialized again, so a reward of 0 has to hide what was shown before.
  card.Initialize(0);
  EXPECT_FALSE(card.Object().IsActive());
}

}  // namespace

}  // namespace Tilvane
