/*
 * Steers the game by looking at the visible objects every 0.3 s and tapping the first pressable
 * button of a table. ReachMenu, DismissPopupsUntil and Reach are loops of the same kind: look, tap
 * if something is in the way, then let Pass run frames. The order of rows in a table is the order
 * of preference, and a table is left after one tap, because the screen may be another one
 * afterwards. Tap is the single place where touches are counted, announced and made.
 */
#include "Support/Autopilot.h"

#include <stdexcept>
#include <unordered_set>

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Support/Sight.h"

namespace Tilvane {

using Engine::SceneObject;

namespace {

constexpr double Frame = 0.1;   // the longest that game time follows
constexpr double Glance = 0.3;  // between two looks at the screen
// The count has to exceed this, so with a glance of 0.3 s the menu must be free for about six
// looks in a row. Popups that come up a little later are caught that way.
constexpr double MenuQuietSeconds = 1.5;

// "Screen/button". The first row whose button can be pressed is used.
constexpr std::string_view PopupButtons[] = {
    // Tutorials
    "next",
    "DailyChallengesTutorialScreen/mainButton",
    "EventTutorialPopup/continueButton",
    "GalleryTutorialPopup/mainButton",
    "RaceTutorialPopup/continuePage1",
    "RaceTutorialPopup/continuePage2",
    "StreakTutorialPopup/nextButton",
    "StreakTutorialPopup/continueButton",
    "TriviaTutorialPopup/continueButton",
    "TriviaTutorialWithHintPopup/continueButton",
    "TriviaTutorialWithHintPopup/hintContinueButton",
    // News
    "ChestQuestLosePopup/mainButton",
    "ChestQuestStartPopup/mainButton",
    "DailyChallengesActivationPopup/mainButton",
    "EventEndedPopup/continueButton",
    "EventStartedPopup/continueButton",
    "LevelChangePopup/mainButton",
    "LibraryStartPopUp/mainButton",
    "PictureLevelStartPopup/mainButton",
    "RaceStartPopup/closeButton",
    // Rewards and standings
    "BookCollectView/claim",
    "ChestQuestPopup/closeButton",
    "CurrencyDailyPopup/continueButton",
    "EventFullyCompletedPopup/continueButton",
    "EventPictureCompletedPopup/continueButton",
    "LeagueResultScreen/continue",
    "LeagueScreen/back",
    "RaceScreen/back",
    "StreakPopup/continueButton",
    "StreakPopup/playLevelButton",
    "okButton",
    // In a level
    "DailyChallengeCalendarRestartDialog/continueButton",
    "DailyChallengeRestartDialog/continueButton",
    "OutOfTimePopup/restartButton",
    "PictureLevelOutOfTimePopup/restartButton",
    "TriviaLosePopup/restartButton",
    // Questions
    "ContentAvailabilityPopup/backButton",
    "NoInternetConnectionPopup/noButton",
    "RateUsDialog/noButton",
    // Offers, the shop, the settings, the pause menu and whatever else has a cross
    "closeRestartScreenButton",
    "closeButton",
    "close",
};

// What has to be tapped before the popups' buttons, or the pause menu would only be closed again.
constexpr std::string_view PauseExit[] = {"PauseScreenWithAudio/mainButton"};

// One step towards the menu.
constexpr std::string_view ScreenExits[] = {
    "pause",      "WinScreen/main-menu", "DailyChallengesScreen/backButton", "LibraryScreen/exit", "back",
    "backButton", "Preloader/tryAgain",
};

// These have no button and go on after a tap anywhere.
constexpr std::string_view TappedAnywhere[] = {"RaceWinScreen"};

// Gathers the names of the object and of its active descendants; whatever lies below an inactive
// child is skipped. The views refer to the objects' names, so the set must not be used after the
// tree has changed.
void CollectActiveNames(const SceneObject& object, std::unordered_set<std::string_view>& names) {
  names.insert(object.Name());
  for (const auto& child : object.Children()) {
    if (child->IsActive()) CollectActiveNames(*child, names);
  }
}

}  // namespace

std::optional<int> Autopilot::ReachMenu(double seconds) {
  const int tapsBefore = _taps;
  // Only the glances are taken off the time. What DismissPopup passes by itself, such as a whole
  // video, comes on top.
  for (double quiet = 0; seconds > 0; seconds -= Glance) {
    quiet = CanPress("settingsButton") ? quiet + Glance : 0;
    if (quiet > MenuQuietSeconds) return _taps - tapsBefore;
    // Nothing is tapped while the settings button can be pressed, only waited. Otherwise the pause
    // menu goes first, then popups, and a screen is left only when neither was there.
    if (quiet == 0 && !TapFirstOf(PauseExit) && !DismissPopup()) LeaveScreen();
    Pass(Glance);
  }
  return {};
}

bool Autopilot::DismissPopupsUntil(const std::function<bool()>& condition, double seconds) {
  for (; seconds > 0; seconds -= Glance) {
    // Checked before each tap, so a popup that the condition waits for isn't dismissed.
    if (condition()) return true;
    DismissPopup();
    Pass(Glance);
  }
  return false;
}

bool Autopilot::Reach(std::string_view button, double quietSeconds) {
  for (double quiet = 0, left = 60; left > 0; left -= Glance) {
    quiet = CanPress(button) ? quiet + Glance : 0;
    // With `quietSeconds` at 0 the first look that finds the button is enough, as 0.3 > 0. With
    // 0.5 it takes two looks in a row.
    if (quiet > quietSeconds) return true;
    if (quiet == 0) DismissPopup();
    Pass(Glance);
  }
  return false;
}

void Autopilot::Use(std::string_view button, double quietSeconds) {
  if (!Reach(button, quietSeconds))
    throw std::runtime_error(std::string(button) + " can't be reached. " + Describe());
  // Reach has just seen the button and no frame has run since, so Pressable finds it again.
  Tap(*Pressable(button), button);
}

void Autopilot::Pass(double seconds) {
  // Half a frame of tolerance rounds to the nearest count. Pass(1) runs ten frames; compared with
  // 0, the rounding error left after ten subtractions would add an eleventh.
  for (; seconds > Frame / 2; seconds -= Frame) _player.TheGame().Loop().RunFrame(Frame);
}

std::string Autopilot::Describe() const {
  std::string text = "Screens:";
  for (const SceneObject* object : Sight::VisibleBelow(_player.TheGame().Scene().Root())) {
    if (object->Find<UIScreen>()) text += " " + object->Name();
  }
  text += ". Buttons:";
  for (const SceneObject* button : _player.Buttons()) text += " " + button->Name();
  return text + (_player.TheGame().Scene().Pointer().IsBlocked() ? ". Input is blocked." : ".");
}

bool Autopilot::DismissPopup() {
  if (_player.Find("TestVideoScreen")) {
    // Plays the video beyond its length, so that the cross is looked up only afterwards. The call
    // counts as a dismissal even if the screen has gone by then.
    Pass(TestVideoScreen::Seconds + 1);
    // Not by Pressable: an ad takes touches even while the game's input is blocked.
    if (SceneObject* cross = _player.Find("TestVideoScreen/closeButton")) Tap(*cross, "TestVideoScreen");
    return true;
  }
  if (TapFirstOf(PopupButtons)) return true;
  for (const std::string_view name : TappedAnywhere) {
    if (SceneObject* screen = _player.Find(name)) {
      Tap(*screen, name);
      // Gives the screen a second to go on before anybody looks again.
      Pass(1);
      return true;
    }
  }
  return false;
}

bool Autopilot::LeaveScreen() { return TapFirstOf(ScreenExits); }

bool Autopilot::TapFirstOf(std::span<const std::string_view> buttons) {
  // Rules out most rows, since finding out what can be pressed is slow.
  std::unordered_set<std::string_view> names;
  CollectActiveNames(_player.TheGame().Scene().Root(), names);
  for (const std::string_view path : buttons) {
    // For "RaceScreen/back" the name RaceScreen must be active before the slow search is made. A
    // row without a slash is looked up whole.
    SceneObject* button = names.contains(path.substr(0, path.find('/'))) ? Pressable(path) : nullptr;
    if (!button) continue;
    Tap(*button, path);
    return true;
  }
  return false;
}

void Autopilot::Tap(SceneObject& object, std::string_view name) {
  ++_taps;
  Tapped(name);
  // The place is taken before the touch, which may destroy the object. Both signals fire before it
  // too, so a listener still sees the screen as it was.
  const Engine::Vec2 place = object.CanvasRect().Center();
  Tapping(place);
  _player.TapAt(place);
}

SceneObject* Autopilot::Pressable(std::string_view button) const {
  // Several visible objects can match the name; the first that is pressable is taken, not simply
  // the first.
  for (SceneObject* object : Sight::VisibleBelow(_player.TheGame().Scene().Root(), button)) {
    if (Sight::IsPressable(*object)) return object;
  }
  return nullptr;
}

}  // namespace Tilvane
