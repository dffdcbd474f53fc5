/*
 * Draws the streak: a flame with the day's number, a bar towards the next milestone, two popups
 * made of both, and the widget's button. Each lit or unlit part holds an "active" and an
 * "inactive" child, which Switch sets at once and FadeSwitch crossfades. A popup is first put into
 * its starting state, and its animation methods then lead to the final one. After a win the main
 * button stays blocked until ActivateMainButton at the end, so the methods have to run in the
 * order that the presenter gives them.
 */
#include "Features/Meta/Streak/StreakViews.h"

#include <algorithm>

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

using Engine::Label;
using Engine::SceneObject;
using Engine::Task;

namespace {

// Scales relative to the normal size: the object overshoots, shrinks below 1 and then settles at
// 1.
constexpr float BounceSizeStep1 = 1.3f, BounceSizeStep2 = 0.85f;
constexpr float FadeElementTime = 0.3f, FillAnimationDuration = 0.6f, InfoBubbleHangTime = 3;

// For an object with the children "active" and "inactive", of which one is seen.
void Switch(SceneObject& object, bool isActive) {
  object.Get("active").SetAlpha(isActive ? 1 : 0);
  object.Get("inactive").SetAlpha(isActive ? 0 : 1);
}

Task<> FadeSwitch(SceneObject& object) {
  // Fades in one direction only, from unlit to lit, so Switch with false should have set the
  // start.
  return Engine::AllOf(Engine::FadeTo(object.Get("active"), 1, FadeElementTime),
                       Engine::FadeTo(object.Get("inactive"), 0, FadeElementTime));
}

Task<> Bounce(SceneObject& object) {
  // Three steps of 0.1 seconds take 0.3 in all, as long as the fade that runs beside them.
  for (const float size : {BounceSizeStep1, BounceSizeStep2, 1.0f})
    co_await Engine::ScaleTo(object, size, FadeElementTime / 3);
}

void SetDay(SceneObject& object, std::string_view label, int day) {
  object.Get<Label>(label).SetText(std::to_string(day));
}

float FillOf(const StreakPopupArgs& args) {
  return StreakProgressBarView::CalculateFill(args.currentDay, args.lastClaimedMilestoneDay,
                                              args.nextMilestoneDay);
}

}  // namespace

// --- The flame and the bar ---

void StreakFlameView::Initialize(int unlitDay, int litDay, bool isLit) {
  // The two numbers lie in the unlit and the lit flame. After a win they differ, such as 4 and 5,
  // and the crossfade turns one into the other.
  SetDay(Object(), "dayInactiveCounter", unlitDay);
  SetDay(Object(), "dayActiveCounter", litDay);
  Switch(Object(), isLit);
}

Task<> StreakFlameView::AnimateNumberChangeAsync() {
  co_await Engine::AllOf(Bounce(Object()), FadeSwitch(Object()));
  // Raised after both the bounce and the fade have ended. The presenter answers with sound and
  // haptics.
  NumberActivated();
}

float StreakProgressBarView::CalculateFill(int currentDay, int lastClaimedDay, int nextMilestoneDay) {
  const auto from = static_cast<float>(lastClaimedDay);
  const float span = static_cast<float>(nextMilestoneDay) - from;
  // The bar starts at the last claimed milestone and not at 0: on day 12 between 7 and 14 it is
  // 5/7 full, about 0.71. Without a next milestone the day is 0 and the span is below 1, which
  // gives a full bar and avoids a division by zero.
  return span < 1 ? 1 : std::clamp((static_cast<float>(currentDay) - from) / span, 0.0f, 1.0f);
}

void StreakProgressBarView::ShowStatic(int nextMilestoneDay, bool isStreakActive, float fill) {
  // A day of 0 means that there is no milestone to aim at, so the whole bar is hidden.
  Object().SetActive(nextMilestoneDay > 0);
  Object().Get("fillBarActive").SetActive(isStreakActive);
  Object().Get("fillBarInactive").SetActive(!isStreakActive);
  Object().Get<Engine::ProgressBar>(isStreakActive ? "fillBarActive" : "fillBarInactive").SetValue(fill);
  // The fire at the bar's end is put out here each time, so a bar that has just reached its
  // milestone can start on the next.
  Switch(Object().Get("milestoneFire"), false);
  SetDay(Object(), "milestoneLabel", nextMilestoneDay);
}

Task<> StreakProgressBarView::AnimateFillAsync(float fill) {
  auto& bar = Object().Get<Engine::ProgressBar>("fillBarActive");
  // ShowStatic may have left the unlit bar visible, as it does after a win, so the lit one takes
  // its place before it grows from 0.
  Object().Get("fillBarInactive").SetActive(false);
  bar.Object().SetActive(true);
  bar.SetValue(0);
  co_await Engine::Animate(Object(), FillAnimationDuration, Engine::Eases::OutQuad,
                           [&](float part) { bar.SetValue(fill * part); });
}

Task<> StreakProgressBarView::AnimateFillToMilestoneAsync() {
  // Fills to the end whatever the day, and the fire is lit only once the bar has arrived.
  co_await AnimateFillAsync(1);
  co_await FadeSwitch(Object().Get("milestoneFire"));
}

// --- The popups ---

StreakFlameView& StreakPopupBase::Flame() const { return Object().Get<StreakFlameView>("flame"); }
StreakProgressBarView& StreakPopupBase::Bar() const {
  return Object().Get<StreakProgressBarView>("progressBar");
}

void StreakPopupBase::SetMainButtonActive(bool isActive) {
  Switch(Object().Get("mainButton"), isActive);
  // The look and the blocking change together, so a button that looks unlit can't be tapped. The
  // view itself is the key for both calls.
  isActive ? InteractivityBlocker.Unblock(this) : InteractivityBlocker.Block(this);
}

Task<> StreakPopupBase::ActivateMainButton() {
  co_await FadeSwitch(Object().Get("mainButton"));
  // The fade has already set the look, and this call lifts the block. Taps therefore count only
  // after the fade.
  SetMainButtonActive(true);
}

void StreakPopupView::PostAwake() {
  AnswerOnClick("continueButton", PlayerClickType::Continue);
  // Both buttons give the same answer, as only one of them is shown at a time. The presenter tells
  // them apart by the mode.
  AnswerOnClick("playLevelButton", PlayerClickType::Continue);
  OnClick("infoButton", [this] { Object().Work().Start(ShowInfoBubble()); });
}

void StreakPopupView::Initialize(const StreakPopupArgs& args) {
  const bool isLit = args.mode == StreakPopupMode::WidgetActive;
  const bool offersPlay = args.mode == StreakPopupMode::WidgetInactive;
  // With an inactive streak the unlit flame is the final picture and shows the current day. After
  // a win it shows the previous day until the animation.
  Flame().Initialize(offersPlay ? args.currentDay : args.previousDay, args.currentDay, isLit);
  // After a win the bar starts empty and unlit, and AnimateFillAsync fills it. From the widget it
  // is shown at its final value.
  Bar().ShowStatic(args.nextMilestoneDay, isLit, args.IsFromWidget() ? FillOf(args) : 0);
  // From the widget nothing is animated, so nothing would unblock the button later.
  SetMainButtonActive(args.IsFromWidget());

  Object().Get("infoButton").SetActive(args.IsFromWidget());
  Object().Get("nextGoal").SetActive(!offersPlay && args.nextMilestoneDay > 0);
  Object().Get("hoursReset").SetActive(offersPlay);
  Object().Get("continueButton").SetActive(!offersPlay);
  Object().Get("playLevelButton").SetActive(offersPlay);
  LocalizeText(Object().Get<Label>("hoursReset"), "Streak_hours_reset", args.hoursUntilReset);
  LocalizeText(Object().Get<Label>("playLevelButtonLabel"),
               args.isRandomLevel ? "PlayRandomLevel" : "PlayLevel", args.levelNumber);
}

Task<> StreakPopupView::AnimateStreakUpdateAsync(StreakPopupArgs args) {
  // The flame and the bar run together, and the button waits for the slower of them.
  co_await Engine::AllOf(Flame().AnimateNumberChangeAsync(), Bar().AnimateFillAsync(FillOf(args)));
  co_await ActivateMainButton();
}

Task<> StreakPopupView::AnimateMilestoneAsync() {
  // Leaves the main button blocked. RefreshAfterMilestone unblocks it after the presenter has
  // shown the coins.
  return Engine::AllOf(Flame().AnimateNumberChangeAsync(), Bar().AnimateFillToMilestoneAsync());
}

Task<> StreakPopupView::RefreshAfterMilestone(int newNextMilestoneDay) {
  Bar().ShowStatic(newNextMilestoneDay, true);
  co_await ActivateMainButton();
}

Task<> StreakPopupView::ShowInfoBubble() {
  auto& button = Object().Get<Engine::Button>("infoButton");
  // Disabled while the bubble hangs. Otherwise a second tap would start another wait, and the end
  // of the first would hide the bubble too early.
  button.SetInteractable(false);
  Object().Get("infoBubble").SetActive(true);
  co_await Engine::Pause(Object(), InfoBubbleHangTime);
  Object().Get("infoBubble").SetActive(false);
  button.SetInteractable(true);
}

void StreakPopupView::ShowSample(Velmora::IFactory&) {
  // Gives a lit flame with 12 and a bar that is 5/7 full.
  Initialize({.mode = StreakPopupMode::WidgetActive,
              .currentDay = 12,
              .nextMilestoneDay = 14,
              .lastClaimedMilestoneDay = 7});
}

void StreakTutorialPopupView::PostAwake() {
  // Only sets a flag, which ShowPage1Async waits for in the loop. The page turns there and not in
  // the click.
  OnClick("nextButton", [this] { _isNextPressed = true; });
  AnswerOnClick("continueButton", PlayerClickType::Continue);
  // The tutorial follows the first counted win, so the flame goes from 0 to 1.
  Flame().Initialize(0, 1, false);
  ShowPage(1);
}

void StreakTutorialPopupView::ShowPage(int page) {
  for (const char* name : {"page1", "nextButton", "nextLabel"}) Object().Get(name).SetActive(page == 1);
  for (const char* name : {"page2", "continueButton", "continueLabel"})
    Object().Get(name).SetActive(page == 2);
  // Blocks the main button again when the second page opens, because the first page has left it
  // active.
  SetMainButtonActive(false);
}

Task<> StreakTutorialPopupView::ShowPage1Async() {
  co_await Flame().AnimateNumberChangeAsync();
  co_await ActivateMainButton();
  co_await GetScene().GetLoop().Until([this] { return _isNextPressed; });
}

Task<> StreakTutorialPopupView::ShowPage2Async(int lastClaimedMilestoneDay, int nextMilestoneDay) {
  ShowPage(2);
  Bar().ShowStatic(nextMilestoneDay, true);
  // The day is always 1 here. With nothing claimed and a milestone on day 3, the bar fills to a
  // third.
  co_await Bar().AnimateFillAsync(
      StreakProgressBarView::CalculateFill(1, lastClaimedMilestoneDay, nextMilestoneDay));
  co_await ActivateMainButton();
}

void StreakTutorialPopupView::ShowSample(Velmora::IFactory&) {
  // Replaces the unlit start from PostAwake with the state after the flame's animation.
  Flame().Initialize(0, 1, true);
  SetMainButtonActive(true);
}

// --- The widget ---

void StreakWidgetButton::SetState(const std::optional<StreakWidgetState>& state) {
  // An empty state hides the button. WidgetState returns it when the streak is off or no win has
  // counted yet.
  Object().SetActive(state.has_value());
  if (!state) return;
  // Both labels get the same number, since Switch shows just one of them.
  SetDay(Object(), "streakDays", state->streakDay);
  SetDay(Object(), "unlitStreakDays", state->streakDay);
  Switch(Object(), state->isActiveToday);
}

}  // namespace Tilvane
