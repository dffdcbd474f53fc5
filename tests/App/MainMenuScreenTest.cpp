/*
 * Checks a main menu screen on its own, apart from the states that normally react to it. The
 * fixture starts a whole game, switches off the menu that came with it and puts a second screen
 * into the same layer. A test fills this screen with hand-made data or loads a widget into it,
 * lets the loop run for a moment, and then taps objects or looks them up by name. Without that
 * wait the results would not be on screen yet.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Widgets/WidgetButton.h"
#include "Features/Shell/Menu/MainMenuScreen.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Di/Factory.h"
#include "Support/ConsoleLines.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using Velmora::DateTimeWrapper;

// A menu screen that no state listens to.
class MainMenuScreenTest : public testing::Test {
 protected:
  MainMenuScreen& Show(const char* address = "MainMenuScreen") {
    // The running menu is looked up before the new screen exists, because its parent becomes the
    // new screen's layer and a second MainMenuScreen would make the name ambiguous.
    Engine::SceneObject& layer = *player.Find("MainMenuScreen")->Parent();
    layer.Children().back()->SetActive(false);
    auto& screen = *player.Get<Engine::Templates>().Create(address, layer).Find<MainMenuScreen>();
    screen.Object().SetAlpha(1);
    return screen;
  }

  void Fill(const MainMenuData& data) {
    screen.Initialize(data);
    player.Wait(0.05);
  }

  // The load runs as a task of the screen, and the short wait gives it time to finish. The task
  // writes to locals of this call through references, so it must be over before the return. A load
  // that yields no widget leaves the result null.
  WidgetButton* LoadWidget(MenuWidget widget, const char* address = "PictureLevelWidgetButton") {
    WidgetButton* button = nullptr;
    const auto load = [&]() -> Engine::Task<> { button = co_await screen.ShowWidget(widget, address); };
    screen.Object().Work().Start(load());
    player.Wait(0.1);
    return button;
  }

  static EventsBannerData EventIn(std::chrono::seconds wait) {
    return {
        .icon = "pictures/kite", .start = DateTimeWrapper::Now() + wait, .end = DateTimeWrapper::Now() + 72h};
  }

  // With the shop on, the coin counter of the hidden menu would take taps.
  MenuPlayer player{{.configure = [](Config::RemoteConfigs& configs) { configs.shopData.enabled = false; }}};
  // Must stay below the player: members are initialized in declaration order, and Show searches
  // the player's scene.
  MainMenuScreen& screen = Show();
};

TEST_F(MainMenuScreenTest, WithoutFeaturesThereAreOnlyTheLogoAndPlay) {
  Fill({});
  EXPECT_TRUE(player.Find("logoObject"));
  ASSERT_EQ(player.Buttons().size(), 1);
  EXPECT_EQ(player.Buttons()[0]->Name(), "play");

  Fill({.shopStatus = FeatureStatus::Active, .isCurrencyEnabled = true});
  EXPECT_FALSE(player.Find("shopButton"));
  Fill({.shopStatus = FeatureStatus::Pending});
  EXPECT_FALSE(player.Find("shopButton"));
  Fill({.genericGameModes = {GenericGameModesType::Picture, "Pictures", true, true},
        .pictureLevels = {true, true}});
  EXPECT_FALSE(player.Find("PictureLevelWidgetButton"));
}

TEST_F(MainMenuScreenTest, EveryButtonRaisesItsEventOnceAfterASecondFillAtEveryHeight) {
  const std::pair<const char*, Engine::Signal<>&> buttons[] = {
      {"play", screen.StartLevelClick},
      {"dailyBanner", screen.DailyOpenClick},
      {"settingsButton", screen.SettingsButtonClick},
      {"shopButton", screen.ShopButtonClick},
      {"leagueWidgetButton", screen.LeagueButtonClick},
      {"rewardsGalleryButton", screen.RewardsGalleryButtonClick},
      {"libraryButton", screen.LibraryButtonClick},
      {"PictureLevelWidgetButton", screen.PictureLevelWidgetButtonClick}};
  // The same screen is filled three times, so handlers added on top of old ones would show up as a
  // count of 2. The last two sizes keep 150 units free; at 1920 every button must therefore end at
  // 1770 or less.
  for (const auto [height, adBanner] : {std::pair{2340.f, 0.f}, {2340.f, 150.f}, {1920.f, 150.f}}) {
    player.TheGame().Scene().SetSize({1080, height}, {{0, 0}, {1080, height - adBanner}});
    screen.ShowSample(player.Get<Velmora::IFactory>());
    player.Wait(0.1);
    EXPECT_FALSE(player.Find("logoObject"));
    for (const auto& [name, signal] : buttons) {
      int count = 0;
      const Engine::Connection counting = signal.Subscribe([&] { ++count; });
      player.Tap(name);
      EXPECT_EQ(count, 1) << name << " at " << height;
      EXPECT_LE(player.Find(name)->CanvasRect().max.y, height - adBanner) << name;
    }
  }
}

TEST_F(MainMenuScreenTest, TheDailyBannerShowsTodayAndMarksAnOpenChallenge) {
  Fill({.dailyBanner = DailyBannerData{DateTimeWrapper::Today(), false}});
  EXPECT_EQ(player.Find("date")->Find<Engine::Label>()->Text(), "March 10");
  EXPECT_TRUE(player.Find("suggestion"));
  Fill({.dailyBanner = DailyBannerData{DateTimeWrapper::Today(), true}});
  EXPECT_FALSE(player.Find("suggestion"));
}

TEST_F(MainMenuScreenTest, AComingEventOpensOnlyAfterItsBannerHasChangedOver) {
  std::string opened;
  const auto opening = screen.EventsOpenClick.Subscribe([&](const std::string& from) { opened += from; });
  Fill({.eventsBanner = EventIn(2s)});
  EXPECT_TRUE(player.Find("comingSoon"));
  player.Tap("eventsBanner");
  player.Wait(2.5);
  // The start has passed 2.5 seconds after the fill, yet the banner is still changing over and the
  // tap does nothing. At about 3.1 seconds it opens, and since the text is appended, exactly
  // "main" proves a single opening.
  player.Tap("eventsBanner");
  EXPECT_EQ(opened, "");

  player.Wait(0.6);
  player.Tap("eventsBanner");
  EXPECT_EQ(opened, "main");
  EXPECT_FALSE(player.Find("comingSoon"));
}

TEST_F(MainMenuScreenTest, AMissingEventIconIsLoggedAndTheBannerWorks) {
  ConsoleLines console;
  EventsBannerData event = EventIn(0s);
  event.eventId = "Fair_2026";
  event.icon = "EventIcon_None";
  Fill({.eventsBanner = event});
  EXPECT_THAT(console.Take(),
              HasSubstr("EventsBanner couldn't load icon for event Fair_2026, EventIcon_None"));
  EXPECT_TRUE(player.Find("countdownTimer"));
}

TEST_F(MainMenuScreenTest, WidgetsKeepTheirOrderAndCanBeLoadedAgain) {
  Fill({});
  const WidgetButton* pictures = LoadWidget(MenuWidget::PictureLevel);
  // A failed load must not occupy the Race slot: the next one with a real address succeeds, and a
  // repeated load returns the widget already there.
  EXPECT_EQ(LoadWidget(MenuWidget::Race, "NoSuchWidget"), nullptr);
  const WidgetButton* race = LoadWidget(MenuWidget::Race);
  ASSERT_TRUE(race && pictures);
  EXPECT_EQ(LoadWidget(MenuWidget::Race), race);
  EXPECT_LT(race->Object().CanvasPosition().y, pictures->Object().CanvasPosition().y);

  EXPECT_TRUE(screen.HideWidget(MenuWidget::Race));
  EXPECT_NE(LoadWidget(MenuWidget::Race), race);
  // The hidden widget needs time to leave the container; afterwards the pictures and the new race
  // widget remain.
  player.Wait(0.4);
  EXPECT_EQ(screen.Object().Get("middleContainer").Children().size(), 2);
}

}  // namespace
}  // namespace Tilvane
