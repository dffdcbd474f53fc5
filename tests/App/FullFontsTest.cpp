/*
 * Checks how a full font travels from the local backend to the drawn text, and what the game does
 * until it has come. Begin leaves an offline player in the menu with shortened fonts. A test then
 * goes online, by Update or on its own, and looks at three things: the files stored under Content,
 * whether the font counts as loaded, and whether a rare letter has a glyph. These can differ, as
 * when a font is stored but not put to use. Levels that need the font show a popup meanwhile.
 */
#include <fstream>
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Core/Files.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Content/FontsContentSyncer.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/LocalizationFontsController.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Support/Autopilot.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/Shots.h"
#include "Support/TestBundles.h"

// A game without the full Japanese, Korean and Chinese fonts, which its players fetch.
namespace Tilvane {
namespace {

namespace fs = std::filesystem;

constexpr const char* Popup = "ContentAvailabilityPopup";
constexpr const char* Back = "ContentAvailabilityPopup/backButton";
constexpr const char* Play = "MainMenuScreen/play";
constexpr const char* Japanese = "NotoSansJP-Medium SDF Full";
constexpr const char* RareLetter = "龠";

// The same text is the file's path below the asset-host folder, which is how one test reads the
// real bundle from disk.
std::string Route(const std::string& font) { return "tilvanes/android/fonts/" + font + ".bundle"; }

class FullFontsTest : public testing::Test {
 protected:
  // An offline Japanese player in the menu.
  void Begin(int level) {
    // Comes before the player is built, because the player starts from the path of these changed
    // assets.
    assets.ShortenFonts();
    backend.SetAssets(ShippedAssets() + "/../asset-host");
    player.emplace(
        1, PlayerSetup{.date = "2027-06-28 12:00",
                       .language = "ja",
                       .backend = &backend,
                       .isDeveloper = true,
                       .hasSeasonalEvents = true,
                       .assets = assets.Path(),
                       .install = [this](auto& builder) { builder.template Replace<AssetHost>(host); }});
    autopilot.emplace(*player);
    player->User().UpdateLevelId(level);
    ASSERT_TRUE(autopilot->ReachMenu());
  }

  void Use(std::string_view button) {
    autopilot->Use(button, 1);
    player->Wait(1);
  }
  // Leaves the workers time.
  void WaitUntil(const std::function<bool()>& condition) {
    player->WaitUntil(
        [&] {
          std::this_thread::sleep_for(std::chrono::milliseconds(1));
          return condition();
        },
        60);
  }
  // Leaves the player online. It waits only for the update to end, which a failed one does too, so
  // callers must check the font themselves.
  void Update() {
    player->SetOnline(true);
    Engine::TaskScope update;
    update.Start(player->Get<IContentProvider>().RequestContentUpdateAsync(true, true));
    WaitUntil([&] { return update.IsIdle(); });
  }

  bool IsFontLoaded(GameLanguage language = GameLanguage::Japanese) {
    return player->Get<LocalizationFontsController>().IsLoadedFullFontFor(language);
  }
  // The full font alone has this letter.
  bool CanDraw(std::string_view letter) {
    // Glyph 0 is what a font gives for a letter it lacks.
    return player->TheGame().Scene().Resources().fonts.Shape(letter, 800).front().glyph != 0;
  }
  // A stored font is a folder with one file for each weight, such as ja-800, and not the bundle as
  // it was sent.
  fs::path Stored(const char* name) { return player->DataFolder() / "Content" / name; }

  ConsoleLines console;
  LocalBackend backend;
  // Built from the backend's address, so it must stay declared after the backend.
  AssetHost host{backend.UrlOf("")};
  ChangedAssets assets;
  std::optional<LevelPlayer> player;
  std::optional<Autopilot> autopilot;
};

TEST_F(FullFontsTest, TheEleventhLevelOpensWhenItsFontHasCome) {
  Begin(10);
  // Level 10 opens offline with the shortened font; level 11 below is the first that has to wait.
  Use(Play);
  EXPECT_TRUE(player->Find("tiles"));
  player->User().UpdateLevelId(11);
  ASSERT_TRUE(autopilot->ReachMenu());

  Use(Play);
  // A long wait offline must neither open the level nor close the popup.
  player->Wait(60);
  ASSERT_TRUE(player->Find(Popup));
  LeaveShot(*player, "waiting-for-the-font");
  player->Tap(Back);
  player->Wait(1);
  EXPECT_TRUE(player->Find("MainMenuScreen") && !player->Find(Popup));

  Use(Play);
  // Nothing is tapped after this: the network's return alone must fetch the font, close the popup
  // and open the level.
  player->SetOnline(true);
  WaitUntil([&] { return player->Find("tiles"); });
  EXPECT_FALSE(player->Find(Popup));
  EXPECT_TRUE(CanDraw(RareLetter));
  player->Wait(1);
  LeaveShot(*player, "with-the-font");

  // After a restart without a network the level opens from the stored font, so the route still
  // counts a single call.
  player->SetOnline(false);
  player->LaunchToMenu();
  ASSERT_TRUE(autopilot->ReachMenu());
  Use(Play);
  WaitUntil([&] { return player->Find("tiles"); });
  EXPECT_EQ(backend.Calls(Route(Japanese)).size(), 1);
}

TEST_F(FullFontsTest, EveryWayIntoALevelWaitsAndLeadsBack) {
  Begin(30);
  // The notifier enters a level directly, without the popup, so a win screen can be reached while
  // the font is missing. The button on that screen is what has to wait.
  const auto win = [&] {
    Use("pause");
    player->Tap("winButton");
    player->WaitFor("WinScreen");
  };
  auto& notifier = player->Get<ChangeRootStateNotifier>();
  const struct {
    const char* name;
    std::function<void()> goThere;
    const char* button;
  } ways[] = {
      {"level", [] {}, Play},
      {"picture level", [] {}, "PictureLevelWidgetButton"},
      {"event", [&] { Use("eventsBanner"); }, "EventScreen/greenButton"},
      {"daily puzzle", [&] { notifier.RequestDaily(); }, "DailyChallengesScreen/playButton"},
      {"next level", [&] { notifier.RequestCoreGame({.levelNumber = 30}), win(); }, "WinScreen/next-level"},
      {"next picture level",
       [&] {
         notifier.RequestPictureLevelGame(
             {.levelNumber = 1, .levelType = LevelType::Picture, .isPictureLevel = true});
         win();
       },
       "WinScreen/next-level"},
  };
  // Going back must end neither in the popup nor in a level, and the second try must wait just as
  // the first did. Returning to the menu gives the next way the same start.
  for (const auto& [name, goThere, button] : ways) {
    SCOPED_TRACE(name);
    goThere();
    Use(button);
    ASSERT_TRUE(player->Find(Popup));
    player->Tap(Back);
    player->Wait(2);
    EXPECT_FALSE(player->Find(Popup) || player->Find("tiles"));
    Use(button);
    EXPECT_TRUE(player->Find(Popup));
    ASSERT_TRUE(autopilot->ReachMenu());
  }
}

TEST_F(FullFontsTest, ABrokenDownloadIsFetchedAgain) {
  Begin(1);
  const std::string whole = *Engine::ReadFile(ShippedAssets() + "/../asset-host/" + Route(Japanese));
  const auto serve = [&](const std::string& body, int status = 200) {
    backend.SetRoute(Route(Japanese), LocalBackend::Access::Open, [=](const auto&) {
      return LocalBackend::Reply{status, body, "application/octet-stream"};
    });
  };
  // A font is taken whole or not at all. The last case has a good ja-500 but no ja-800, and even
  // that one may not be loaded or stored. Since no fault leaves anything behind, the next update
  // asks again.
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"error status", [&] { serve(whole, 503); }},
      {"cut", [&] { serve(whole.substr(0, whole.size() / 2)); }},
      {"no fonts", [&] { serve(BundleOf({{"ja-500", "no font"}, {"ja-800", "no font"}})); }},
      {"one font", [&] { serve(BundleOf({{"ja-500", Engine::Bundle::FromBytes(whole)->Read("ja-500")}})); }},
  };
  for (const auto& [name, breakIt] : faults) {
    SCOPED_TRACE(name);
    breakIt();
    Update();
    EXPECT_FALSE(IsFontLoaded());
    EXPECT_FALSE(fs::exists(Stored(Japanese)));
  }
  serve(whole);
  Update();
  EXPECT_TRUE(IsFontLoaded() && CanDraw(RareLetter));

  // The game maps its stored fonts into memory, so it is stopped before one of them is
  // overwritten.
  player->Quit();
  Engine::WriteFile(Stored(Japanese) / "ja-800", "damaged");
  player->SetOnline(false);
  player->LaunchToMenu();
  // The damaged file is noticed at launch and the font stays out of use until the next update
  // replaces it.
  EXPECT_FALSE(IsFontLoaded());
  Update();
  EXPECT_TRUE(IsFontLoaded() && CanDraw(RareLetter));
}

TEST_F(FullFontsTest, AnotherLanguagesFontTakesItsPlace) {
  Begin(1);
  Update();
  EXPECT_TRUE(CanDraw(RareLetter));
  // On Linux this file lists what the process has mapped, with paths. A stored font's path
  // contains its name, so finding the name means the font is still open.
  const auto isMapped = [](const char* font) {
    std::ifstream maps("/proc/self/maps");
    return std::string(std::istreambuf_iterator(maps), {}).contains(font);
  };
  EXPECT_TRUE(isMapped(Japanese));
  player->Get<ILocalizationService>().TrySetLanguage(GameLanguage::Korean);
  // Changing the language fetches nothing by itself; the Korean font is in use only after the
  // update, and the Japanese one is closed by then.
  EXPECT_FALSE(IsFontLoaded(GameLanguage::Korean));
  Update();
  EXPECT_TRUE(IsFontLoaded(GameLanguage::Korean) && CanDraw("뷁"));
  EXPECT_FALSE(isMapped(Japanese));
  player->Get<ILocalizationService>().TrySetLanguage(GameLanguage::English);
  // English needs no full font, so it counts as loaded without an update.
  EXPECT_TRUE(IsFontLoaded(GameLanguage::English));
}

TEST_F(FullFontsTest, AFontThatComesTooLateLeavesTheCurrentOneOpen) {
  Begin(1);
  auto& localization = player->Get<ILocalizationService>();
  localization.TrySetLanguage(GameLanguage::Korean);
  Update();
  ASSERT_TRUE(IsFontLoaded(GameLanguage::Korean));

  localization.TrySetLanguage(GameLanguage::Japanese);
  const std::string font = *Engine::ReadFile(ShippedAssets() + "/../asset-host/" + Route(Japanese));
  // The player changes back to Korean while the Japanese font is on its way, so it arrives for a
  // language no longer in use. It is still stored for later, but must not push out the Korean one.
  backend.SetRoute(Route(Japanese), LocalBackend::Access::Open, [&](const auto&) {
    localization.TrySetLanguage(GameLanguage::Korean);
    return LocalBackend::Reply{200, font, "application/octet-stream"};
  });
  Engine::TaskScope update;
  update.Start([](FontsContentSyncer& fonts) -> Engine::Task<> {
    co_await fonts.TryUpdate();
  }(player->Get<FontsContentSyncer>()));
  WaitUntil([&] { return update.IsIdle(); });
  EXPECT_TRUE(fs::exists(Stored(Japanese)));
  EXPECT_TRUE(IsFontLoaded(GameLanguage::Korean));
}

}  // namespace
}  // namespace Tilvane
