/*
 * Shows the templates one by one, then plays a new player's first levels, and looks for texts that
 * don't fit, lack a value or can't be drawn. ExpectSoundTexts walks a tree of objects and reports
 * what FaultOf finds in each label, while ExpectInSight checks that buttons and labels of a screen
 * stay within the safe area. Environment variables choose the language, screen size and banner,
 * and whether pictures are written.
 */
#include "Engine/Scene/Shot.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/Locales.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizeStringSimple.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Platform/Ads/SimulatedMediation.h"
#include "Support/ConsoleLines.h"
#include "Support/Environment.h"
#include "Support/LifePlayer.h"
#include "Support/Shots.h"
#include "Support/Sight.h"

// With the variables that tools/shots.sh sets, these tests also write a picture of all that they look at.
namespace Tilvane {
namespace {

using Engine::SceneObject;

// Null when the variable isn't set. The first test then goes through all languages, while the
// others fall back to one.
const char* const OnlyLanguage = std::getenv("TILVANE_LANGUAGE");
// The shortest screen, with the banner, leaves the least room.
const int Width = FromEnvironment("TILVANE_WIDTH", 540), Height = FromEnvironment("TILVANE_HEIGHT", 960);
const bool HasBanner = FromEnvironment("TILVANE_BANNER", 1);

// A label with a key leaves a gap where a value is missing, not the placeholder.
bool LacksValues(const Engine::Label& label) {
  const auto* localized = label.Object().Find<LocalizeStringSimple>();
  if (!localized || !DoesKeyExist(localized->Key())) return false;
  // Formats the text again with empty values and compares. "Level {0}" becomes "Level ", and a
  // label that shows just that never got its number. Without the check for a brace, every text
  // that takes no values would be equal too and count as faulty.
  return GetLocalizedString(localized->Key()).contains('{') &&
         label.Text() == GetLocalizedString(localized->Key(), "", "", "");
}

// Empty when nothing is wrong.
std::string_view FaultOf(Engine::Label& label) {
  const std::string& text = label.Text();
  if (text.empty()) return {};
  if (text.contains('{') || LacksValues(label)) return "has a placeholder without a value";
  // The underscore is tested first, so ordinary texts without one are never looked up as keys.
  if (text.contains('_') && DoesKeyExist(text)) return "is a key";
  const Engine::TextLayout& layout = label.Layout();
  const Engine::Vec2 place = label.Object().Size();
  // Up to one unit of overhang is accepted, here and for the height.
  if (layout.size.x > place.x + 1) return "is too wide";
  // Height counts only for text of several lines. With a place 40 high, two lines that take 60 are
  // a fault, but a single line of 60 is not.
  if (layout.size.y > place.y + 1 && layout.lines.size() > 1) return "has too many lines";
  for (const auto& line : layout.lines) {
    // Glyph 0 is what a font gives for a character that it doesn't have.
    if (std::ranges::any_of(line.glyphs, [](const auto& shaped) { return shaped.glyph == 0; }))
      return "has a letter that no font has";
  }
  return {};
}

// Hidden texts too: most of them belong to another state of the screen.
void ExpectSoundTexts(const SceneObject& object, const std::string& where) {
  if (auto* label = object.Find<Engine::Label>()) {
    // A failure is added without stopping, so one run lists the faults of the whole tree.
    if (const std::string_view fault = FaultOf(*label); !fault.empty())
      ADD_FAILURE() << where << ": " << object.Name() << " \"" << label->Text() << "\" " << fault;
  }
  for (const auto& child : object.Children()) ExpectSoundTexts(*child, where);
}

// What lies in a scrolling list may be partly out of sight.
void ExpectInSight(const SceneObject& object, const Engine::Rect& room, const std::string& where) {
  // Returning here leaves out everything below the object as well, so a list that clips hides its
  // whole content from this check.
  if (!object.IsActive() || object.Clips() || object.GetGroup().alpha == 0) return;
  if (object.Find<Engine::Button>() || object.Find<Engine::Label>()) {
    const Engine::Rect rect = object.CanvasRect();
    // Only the vertical position is checked, with one unit to spare at each end.
    EXPECT_TRUE(rect.min.y >= room.min.y - 1 && rect.max.y <= room.max.y + 1)
        << where << ": " << object.Name() << " reaches from " << rect.min.y << " to " << rect.max.y;
  }
  for (const auto& child : object.Children()) ExpectInSight(*child, room, where);
}

void Play(Game& game, int tenthsOfASecond) {
  while (tenthsOfASecond-- > 0) game.Loop().RunFrame(0.1);
}

struct Display {
  int width, height;
  float notch = 0;  // on the canvas
};

// In all languages unless one is named.
void ExpectEveryTemplateToFit(const Display& phone, const char* language) {
  TemporaryFolder folder;
  Game game({ShippedAssets(), folder.path.string()}, Engine::CanvasFit(phone.width, phone.height));
  // The safe area begins below the notch and reaches down to the full size of the scene.
  game.Scene().SetSafeArea({{0, phone.notch}, game.Scene().Size()});
  game.ShowOnly("TestBanner");
  if (HasBanner)
    game.Services().Get<Velmora::ISimulatedAdsHost>().ShowBanner(Velmora::BannerPosition::Bottom);
  const SceneObject& layer = game.Scene().Root().Get("MainContainer");
  const Engine::Catalog catalog(ShippedAssets());
  auto& locales = game.Services().Get<Locales>();
  ConsoleLines console;

  // The loop walks a copy, so selecting a locale can't disturb the list under it.
  for (const Locale& locale : std::vector(locales.available)) {
    if (language && locale.code != language) continue;
    locales.Select(locale);
    for (const auto& [address, file] : catalog.Entries()) {
      if (!file.path.starts_with("templates/") || address == "styles") continue;
      const std::string where = address + " in " + locale.code;
      game.ShowOnly(address);
      // The template just shown is the last child of the layer.
      const SceneObject& shown = *layer.Children().back();
      // These two addresses are treated as screens even if they have no UIScreen.
      const bool isScreen = shown.Find<UIScreen>() || address == "Preloader" || address == "CurrencyOverlay";
      // For a picture, a screen gets 30 frames of 0.1 seconds, which is 3 seconds to settle.
      // Otherwise one frame is enough for the checks.
      Play(game, isScreen && ShotsFolder() ? 30 : 1);
      ExpectSoundTexts(shown, where);
      EXPECT_FALSE(console.Take().contains("localization key")) << where << " asks for an unknown key";
      if (!isScreen) continue;
      if (address != "TestVideoScreen") ExpectInSight(shown, game.Scene().SafeArea(), where);
      if (!ShotsFolder()) continue;
      Engine::WriteShot(game.Scene(), phone.width, phone.height,
                        Engine::Fill("{0}/{1}.png", ShotsFolder(), address));
    }
  }
}

TEST(LooksTest, EveryTemplateFitsInEveryLanguage) { ExpectEveryTemplateToFit({Width, Height}, OnlyLanguage); }

TEST(LooksTest, NoButtonOrTextLiesUnderANotch) {
  // With a notch of 160, the top edge of a button or label may be at 159 at the least.
  ExpectEveryTemplateToFit({.width = 540, .height = 1170, .notch = 160}, OnlyLanguage ? OnlyLanguage : "en");
}

// The samples above can't show what the running game writes into its screens.
TEST(LooksTest, EverythingThatANewPlayerReadsFits) {
  LifePlayer player({.date = "2026-11-20 09:00",
                     .language = OnlyLanguage ? OnlyLanguage : "de",
                     .width = Width,
                     .height = Height});
  int looks = 0;
  const auto look = [&](std::string what) {
    // The text becomes part of the name given to LeaveShot, where a slash would read as a folder.
    std::ranges::replace(what, '/', '-');
    // The running number comes first, padded to three digits, so names sort in the order of play:
    // the seventh look, at "play" on level 2, is "007-level2-play".
    const std::string where = Engine::Fill("{0:000}-level{1}-{2}", ++looks, player.User().LevelNum(), what);
    ExpectSoundTexts(player.TheGame().Scene().Root(), where);
    LeaveShot(player, where);
  };
  const Engine::Connection beforeTap = player.Pilot().Tapped.Subscribe([&](std::string_view button) {
    if (ShotsFolder()) player.Pilot().Pass(1);
    look(std::string(button));
  });
  const Engine::Connection beforePlay = player.BoardOpened.Subscribe([&] { look("board"); });

  player.GoToMenu();
  // Levels, not days, end the loop. By default it stops once level 4 is reached, and as this is
  // checked between days, the last day is played to its end.
  for (int day = 0; player.User().LevelNum() <= FromEnvironment("TILVANE_LEVELS", 3); ++day) {
    player.PlayDay(day);
    player.Sleep();
  }
}

}  // namespace
}  // namespace Tilvane
