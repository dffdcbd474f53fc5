/*
 * Plays the gallery of won pictures through the menu. Pictures are unlocked directly on the
 * gallery service, the screen is opened by a tap or through the notifier, and the tests then look
 * at its tabs, the flight of a picture into its frame, and the saved data. Memory use is judged
 * from the pages of the texture atlas after a drawn frame. Unlocking comes before opening
 * throughout, and a menu already on show needs a reload to offer its gallery button.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Meta/Gallery/GalleryInspector.h"
#include "Features/Meta/Gallery/GalleryScreen.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

using Status = GalleryInspector::Status;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* EventId = "event_27_Kites_0";

class GalleryPlayer : public MenuPlayer {
 public:
  using MenuPlayer::MenuPlayer;

  GalleryServiceProxy& Gallery() { return Get<GalleryServiceProxy>(); }

  // Counts from February 2025, so one month gives dc_02_25. The twelfth gives month 12 % 12 + 1 =
  // 1 of 2025 + 1, January 2026, and the 47th gives December 2028.
  void WinMonths(int count) {
    for (int month = 1; month <= count; ++month) {
      Gallery()->Unlock(GalleryHelper::GetRewardIdForMonth(month % 12 + 1, 2025 + month / 12));
    }
  }

  void OpenGallery() {
    // Without this the tutorial would open over the gallery and take the taps.
    Gallery()->MarkIntroductionAsShown(true);
    Notifier().RequestRewardsGallery();
    Settle();
  }

  Status InspectorStatus() {
    return Find("GalleryScreen")->Get<GalleryInspector>("galleryInspector").CurrentStatus();
  }

  // Draws a frame and returns the version of each page that holds a month's picture, known by its
  // proportions.
  std::vector<std::uint32_t> UnpackedPictures() {
    // The frame is drawn first so that the pages match what is in sight now and not at some
    // earlier moment.
    Engine::DrawList frame;
    TheGame().Scene().Draw(frame, 0.5f);
    std::vector<std::uint32_t> versions;
    for (const auto& page : TheGame().Scene().Resources().atlas.Pages()) {
      const float aspect = static_cast<float>(page->bitmap.width) / std::max(page->bitmap.height, 1);
      // 1008 / 448 is 2.25, so a page between 2.15 and 2.35 counts. Pages with a skyline are
      // passed over whatever their shape.
      if (page->skyline.empty() && std::abs(aspect - 1008.0f / 448) < 0.1f) versions.push_back(page->version);
    }
    return versions;
  }
};

TEST(GalleryTest, TheMenuLeadsToANewPictureAndTheTutorialShowsOnce) {
  GalleryPlayer player;
  EXPECT_FALSE(player.Find("rewardsGalleryButton"));
  player.WinMonths(1);
  player.ReloadMenu();
  EXPECT_TRUE(player.Find("rewardsGalleryButton/notification"));

  player.Tap("rewardsGalleryButton");
  player.Settle();
  EXPECT_THAT(player.Events().Of("g_screen_show"), testing::Contains(HasSubstr("'reward_gallery'")));
  player.Tap("GalleryTutorialPopup/mainButton");
  player.Settle();
  EXPECT_TRUE(player.Find("dc_02_25"));
  player.Tap("back");
  player.Settle();
  EXPECT_FALSE(player.Find("rewardsGalleryButton/notification"));

  player.Tap("rewardsGalleryButton");
  player.Settle();
  EXPECT_FALSE(player.Find("GalleryTutorialPopup"));
  GalleryScreen& screen = *player.Find("GalleryScreen")->Find<GalleryScreen>();
  // Both clicks come before a frame has run, and one tap on the popup's button must then be enough
  // to be rid of it.
  screen.TutorialClicked();
  screen.TutorialClicked();
  player.Settle();
  player.Tap("GalleryTutorialPopup/mainButton");
  player.Settle();
  EXPECT_FALSE(player.Find("GalleryTutorialPopup")) << "two quick taps have opened two";
}

TEST(GalleryTest, WithOnlyEventPicturesTheirTabIsOpen) {
  GalleryPlayer player;
  player.Gallery()->Unlock(EventId);
  player.OpenGallery();
  EXPECT_TRUE(player.Find(EventId));

  player.Tap("dailyTab");
  EXPECT_FALSE(player.Find(EventId));
  EXPECT_TRUE(player.Find("dailyPage/empty"));
  player.Tap("eventTab");
  // Two entries for two taps: opening straight on the event tab is not reported as an action.
  EXPECT_THAT(player.Events().Of("g_screen_action"),
              ElementsAre(AllOf(HasSubstr("'reward_gallery'"), HasSubstr("'daily_challenge'")),
                          HasSubstr("'event'")));
}

TEST(GalleryTest, APictureFliesIntoTheFrameOfItsKindAndBack) {
  GalleryPlayer player;
  player.WinMonths(3);
  player.Gallery()->Unlock(EventId);
  player.OpenGallery();
  // Three pictures leave one place in a row without a card, and this tap lands there, to the right
  // of dc_04_25.
  player.TapAt(player.Find("dc_04_25")->CanvasRect().Center() + Engine::Vec2{516, 0});
  EXPECT_EQ(player.InspectorStatus(), Status::Idle) << "the place beside an odd picture is empty";

  for (const auto& [tab, id, root] :
       {std::tuple("dailyTab", "dc_03_25", "rootDaily"), std::tuple("eventTab", EventId, "rootEvents")}) {
    SCOPED_TRACE(id);
    player.Tap(tab);
    Engine::SceneObject& card = *player.Find(id);
    Engine::SceneObject& frame = player.Find("GalleryScreen")->Get(root);
    // Called directly, the handler runs even at moments when a tap might not reach the button,
    // which is what the checks below need.
    auto& close = frame.Get<Engine::Button>("close").Clicked;
    card.Find<Engine::Button>()->Clicked();
    player.Wait(0.44);
    // At 0.44 seconds the picture is still flying, and closing must be ignored. By 0.56 it has
    // arrived.
    close();
    EXPECT_EQ(player.InspectorStatus(), Status::Opening);
    player.Wait(0.12);
    EXPECT_EQ(player.InspectorStatus(), Status::Inspecting);
    const Engine::Rect picture = player.Find("zoomed")->CanvasRect();
    const Engine::Rect place = frame.Get("framedPicture").CanvasRect();
    // Adds the distances of two opposite corners, so a wrong place and a wrong size both show.
    EXPECT_LT((picture.min - place.min).Length() + (picture.max - place.max).Length(), 0.1f);
    EXPECT_FALSE(player.TryTap("back"));

    player.Tap(frame.Get("close"));
    // A second close during the flight back must not disturb it; the picture still ends up in its
    // card.
    close();
    player.Wait(0.6);
    EXPECT_EQ(player.InspectorStatus(), Status::Idle);
    EXPECT_TRUE(player.Find(std::string(id) + "/image"));
  }
}

TEST(GalleryTest, OnlyThePicturesInSightAreUnpacked) {
  GalleryPlayer player;
  player.WinMonths(47);
  EXPECT_THAT(player.UnpackedPictures(), testing::IsEmpty());
  player.OpenGallery();
  auto& scroll = player.Find("dailyPage")->Get<Engine::Scroll>("rewardsScroll");
  for (const float position : {0.0f, 0.5f, 1.0f}) {
    scroll.SetPosition(position);
    // Of 47 pictures about a dozen are unpacked at each position, so those scrolled out of sight
    // must be given up again.
    EXPECT_THAT(player.UnpackedPictures().size(), AllOf(testing::Ge(10), testing::Le(14))) << position;
  }
  EXPECT_TRUE(player.Find("dc_12_28"));

  player.Tap("back");
  player.Settle();
  EXPECT_THAT(player.UnpackedPictures(), testing::IsEmpty());
}

TEST(GalleryTest, AFetchedConfigurationUnpacksNoPictureAgain) {
  LocalBackend backend;
  GalleryPlayer player({.isOnline = true, .backend = &backend});
  player.WinMonths(5);
  player.OpenGallery();
  // Versions are compared and not just counted, because a page unpacked again could leave the
  // count at five.
  const std::vector<std::uint32_t> before = player.UnpackedPictures();
  ASSERT_EQ(before.size(), 5);

  backend.SetConfigs(R"({"application":{"boosterCount":77}})");
  Engine::TaskScope fetch;
  fetch.Start([](ConfigsContentSyncer& configs) -> Engine::Task<> {
    co_await configs.TryUpdate();
  }(player.Get<ConfigsContentSyncer>()));
  // The value 77 shows that the fetched configuration is in force; comparing earlier would prove
  // nothing.
  ASSERT_TRUE(player.WaitUntil([&] { return LiveConfigs(player).application.boosterCount == 77; }));
  EXPECT_EQ(player.UnpackedPictures(), before);
}

TEST(GalleryTest, AKillAtAnyFrameLosesNoPicture) {
  GalleryPlayer player;
  // Counts the kills after which the picture was there. It lives outside the player, whose game is
  // started anew after each kill.
  int withPicture = 0;
  player.KillAtEveryFrame(
      [&] {
        player.WinMonths(1);
        player.Wait(0.1);
        player.Notifier().RequestRewardsGallery();
        player.Settle();
      },
      [&] {
        const Record::RewardsGalleryData& data = player.User().UserData().rewardsGalleryData;
        // Before the picture is saved, its mark as new must be missing too, and once it has been
        // seen no later kill may lose it.
        if (data.rewardIds.empty()) {
          EXPECT_EQ(withPicture, 0) << "it was there a frame earlier";
          EXPECT_THAT(data.newRewardIds, testing::IsEmpty());
          return;
        }
        EXPECT_THAT(data.rewardIds, ElementsAre("dc_02_25"));
        // Only the first sighting must still have the mark, since later kills can fall after the
        // gallery has opened and cleared it.
        if (withPicture++ == 0) EXPECT_THAT(data.newRewardIds, ElementsAre("dc_02_25"));
      });
  EXPECT_GE(withPicture, 2);
}

}  // namespace
}  // namespace Tilvane
