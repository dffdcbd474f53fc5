/*
 * Opens every settings page in every available language on a small screen with a banner, and
 * checks that texts fit and buttons can be reached. The test creates each page from its template,
 * fills it with sample data and shows it. ExpectNothingCutOff() then saves a picture and inspects
 * the objects visible below the page. The deletion popup is gone through once more in each of its
 * stages.
 */
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Localization/Locales.h"
#include "Features/Common/Screens/ScreenHandle.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Shell/Settings/DeleteMyDataSettingsPopup.h"
#include "Modules/Di/Factory.h"
#include "Support/AllAds.h"
#include "Support/SettingsPlayer.h"
#include "Support/Shots.h"
#include "Support/Sight.h"

namespace Tilvane {
namespace {

void ExpectNothingCutOff(Player& player, const std::string& address, const std::string& picture) {
  SCOPED_TRACE(picture);
  // One frame passes first so that changes made just before, such as SetStage(), are on the
  // screen. The picture is taken ahead of the checks, so a failing page leaves one too.
  player.Wait(Engine::Loop::FrameTime);
  LeaveShot(player, picture);
  ASSERT_TRUE(player.Find(address) && player.Find("TestBanner"));
  // The y axis points down, so the banner's smallest y is the lowest edge that a button may touch.
  const float bottom = player.Find("TestBanner")->CanvasRect().min.y;
  for (const Engine::SceneObject* object : Sight::VisibleBelow(*player.Find(address))) {
    if (auto* label = object->Find<Engine::Label>()) {
      const Engine::Vec2 text = label->Layout().size, place = object->Size();
      // A visible label without text fails as well; one unit of overhang is tolerated.
      EXPECT_TRUE(text.x > 0 && text.x <= place.x + 1 && text.y <= place.y + 1)
          << object->Name() << ": " << label->Text();
    }
    // Buttons inside a scroll area are left out, as they may lie beyond the edge until scrolled
    // to.
    if (object->Find<Engine::Button>() && !object->FindInParents<Engine::Scroll>()) {
      EXPECT_TRUE(object->CanvasRect().min.y >= 0 && object->CanvasRect().max.y <= bottom) << object->Name();
      EXPECT_FALSE(Sight::CoverOf(*object)) << object->Name();
    }
  }
}

TEST(SettingsLooksTest, EveryPageFitsAboveTheBannerOfAShortScreenInEveryLanguage) {
  SettingsPlayer player({.isOnline = true, .width = 540, .height = 960, .install = UseAllAds});
  player.User().UpdateLevelId(30);
  // Needed before the first page, because ExpectNothingCutOff() takes its lower limit from the
  // banner.
  player.Get<IAdsServiceFacade>().ShowBanner();
  ScreenHandle<UIPopupScreen> shown;
  const auto show = [&](const std::string& address) {
    auto& screen = *player.Get<Engine::Templates>()
                        .Create(address, *player.Find("TutorialContainer"))
                        .Find<UIPopupScreen>();
    shown = ScreenHandle(screen);
    screen.ShowSample(player.Get<Velmora::IFactory>());
    screen.Show();
    player.Wait(0.25);
  };
  auto& locales = player.Get<Locales>();
  // Goes through a copy, so that selecting a language can't disturb the list being walked.
  for (const Locale& locale : std::vector(locales.available)) {
    locales.Select(locale);
    // SettingsDeleteMyData must remain last: the stages below are set on the screen that shown
    // still holds after this loop.
    for (const std::string address :
         {"SettingsMain", "AboutScreen", "SettingsPrivacySettings", "SettingsAdsPreferences",
          "ChangeLanguageScreen", "ChangeFontStyleScreen", "ChangeLevelsScreen", "ChangeAppearanceScreen",
          "ContactUsPopup", "SettingsDeleteMyData"}) {
      show(address);
      ExpectNothingCutOff(player, address, address + "-" + locale.code);
    }
    player.Wait(3);  // the countdown, which covers the delete button's caption
    for (const auto stage : Engine::ValuesOf<DeleteMyDataSettingsPopup::Stage>()) {
      shown->Object().Find<DeleteMyDataSettingsPopup>()->SetStage(stage);
      ExpectNothingCutOff(player, "SettingsDeleteMyData",
                          "Delete" + Engine::NameOf(stage) + "-" + locale.code);
    }
  }
}

}  // namespace
}  // namespace Tilvane
