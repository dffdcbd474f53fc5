/*
 * Shows the progress of the quest: a popup with the chest, a menu button with a ring, a flying key
 * and a key count. Initialize has to run before the popup's Show, which picks the stars' animation
 * and the chest opening by the _isCompleted stored there. Popup animations run in one task scope
 * and are cancelled as soon as the player answers.
 */
#include "Features/Meta/ChestQuest/ChestQuestViews.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/Random.h"
#include "Engine/Widgets/Particles.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Common/Widgets/RadialProgressBar.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Engine::Label;
using Engine::SceneObject;
using Engine::Task;
namespace Eases = Engine::Eases;

namespace {

constexpr float FadeTime = 0.5f, ChestMoveTime = 0.5f, RewardTime = 0.45f, KeyFlightTime = 0.5f;
constexpr float ChestWinPositionY = 50;  // down, into the room that the bar leaves

// The filled part of the bar or ring, at most 1: 7 keys of 20 give 0.35, and 23 of 20 give 1. With
// no keys and a goal of 0 the first branch answers, so nothing is divided by zero.
float PartOf(int keys, int goal) {
  return keys >= goal ? 1 : static_cast<float>(keys) / static_cast<float>(goal);
}

Task<> FadeAndScale(SceneObject& object, float alpha, float scale, float seconds) {
  return Engine::AllOf(Engine::FadeTo(object, alpha, seconds), Engine::ScaleTo(object, scale, seconds));
}

}  // namespace

void ChestQuestPopup::PostAwake() {
  AnswerOnClick("closeButton", PlayerClickType::Close);
  // The flag is read at the click, not here, so the answer follows the latest Initialize.
  OnClick("playButton",
          [this] { SetAnswer(_isCompleted ? PlayerClickType::Close : PlayerClickType::Continue); });
  // Sparkle never ends by itself, so the answer has to stop it.
  _answered = Answered.Subscribe([this] { _animations.Cancel(); });
}

void ChestQuestPopup::Initialize(const ChestQuestPopupArgs& args) {
  _isCompleted = args.isCompleted;
  Object()
      .Get<Label>("playLabel")
      .SetText(args.isCompleted ? GetLocalizedString("Continue") : args.playLabel);
  Object().Get<Engine::ProgressBar>("slider").SetValue(PartOf(args.savedKeys, args.goalKeys));
  Object().Get<Label>("counter").SetText(Engine::Fill("{0}/{1}", args.savedKeys, args.goalKeys));
  LocalizeText(Object().Get<Label>("description"),
               args.isCompleted ? "ChestQuest_popup_descriptionComplete" : "ChestQuest_popup_description");
  Object().Get<Label>("hints").SetText(Engine::Fill("x {0}", args.hints));
  Object().Get<Label>("coins").SetText(Engine::Fill("x {0}", args.coins));
  Object().Get("coinReward").SetActive(args.coins > 0);
  Object().Get("timer").SetActive(args.endDate >= Velmora::DateTimeWrapper::Now());
  Object().Get<CountdownTimerUI>("countdown").Init(args.endDate);
}

void ChestQuestPopup::Show() {
  PopupView::Show();
  // Each star gets a task of its own, so the random pauses and lengths let them drift out of step.
  for (const auto& star : Object().Get("stars").Children()) {
    _animations.Start(_isCompleted ? Engine::FadeTo(*star, 0, FadeTime) : Sparkle(*star));
  }
  if (_isCompleted) _animations.Start(AnimateWin());
}

// Repeats until its scope is cancelled. The upper bound of NextInt is excluded: a star waits 0 or
// 1 second, then grows to a scale of 0.80 to 1.24 and vanishes again, in 1.20 to 2.19 seconds for
// both halves together.
Task<> ChestQuestPopup::Sparkle(SceneObject& star) {
  const auto hundredths = [this](int first, int end) {
    return static_cast<float>(_random.NextInt(first, end)) / 100;
  };
  for (;;) {
    co_await Engine::Pause(star, static_cast<float>(_random.NextInt(0, 2)));
    const float halfTime = hundredths(120, 220) / 2;
    co_await FadeAndScale(star, 1, hundredths(80, 125), halfTime);
    co_await FadeAndScale(star, 0, 0, halfTime);
  }
}

// Each wait finishes before the next step starts: the bar and the reward fade out, the chest moves
// into the free room, and only then does it open with particles and haptics.
Task<> ChestQuestPopup::AnimateWin() {
  SceneObject& reward = Object().Get("reward");
  co_await Engine::AllOf(Engine::FadeTo(Object().Get("progress"), 0, FadeTime),
                         Engine::FadeTo(reward, 0, FadeTime));
  co_await Engine::MoveTo(Object().Get("chest"), {0, ChestWinPositionY}, ChestMoveTime);

  Object().Get("chestClosed").SetActive(false);
  Object().Get("chestOpen").SetActive(true);
  Object().Get<Engine::Particles>("burst").Play();
  _haptics.Play(HapticsType::Success);

  // The prize rises out of the chest.
  const Engine::Vec2 above = reward.Place().position;
  // The reward is still transparent from the first fade, so the jump to the chest goes unseen. Its
  // old position had to be read before this line, as it is where the reward flies back to. The
  // scale goes to 0 before the alpha goes to 1, so it doesn't flash up at full size.
  reward.SetPosition(Object().Get("chest").Place().position);
  reward.SetScale(0);
  reward.SetAlpha(1);
  co_await Engine::AllOf(Engine::MoveTo(reward, above, RewardTime),
                         Engine::ScaleTo(reward, 1.2f, RewardTime, Eases::OutBack));
}

void ChestQuestPopup::ShowSample(Velmora::IFactory&) {
  Initialize({.playLabel = GetLocalizedString("PlayLevel", 48),
              .goalKeys = 20,
              .savedKeys = 7,
              .endDate = Velmora::DateTimeWrapper::Now() + std::chrono::hours(63),
              .hints = 2,
              .coins = 50});
}

void ChestQuestWidgetButton::Initialize(const ChestQuestWidgetData& data) {
  // A full set of keys puts the button in its notification state, as there is a chest to open. The
  // ring takes percent, so 7 keys of 20 show as 35.
  data.savedKeys >= data.goalKeys ? SetStateNotification() : SetStateActive();
  Object().Get<RadialProgressBar>("ring").SetProgressPercent(100 * PartOf(data.savedKeys, data.goalKeys));
  if (Object().FindBelow("countdown")) Object().Get<CountdownTimerUI>("countdown").Init(data.endDate);
  if (Object().FindBelow("keys"))
    Object().Get<Label>("keys").SetText(Engine::Fill("{0}/{1}", data.savedKeys, data.goalKeys));
}

// The target is held weakly and may disappear at any time. If it is gone at the start, nothing
// moves and OnKeyCollected isn't sent. If it goes during the flight, the key stays where it was
// last placed, shrinks on, and the signal still follows.
Task<> AnimatedCollectedKey::AnimateFlyTo(std::weak_ptr<SceneObject> target) {
  if (target.expired()) co_return;
  const Engine::Vec2 start = Object().CanvasPosition(), startScale = Object().Place().scale;
  // The goal's position is read at each step, so the key follows a target that moves. Halfway
  // through, the key has half its starting scale.
  co_await Engine::Animate(Object(), KeyFlightTime, Eases::Linear, [&](float part) {
    if (const auto goal = target.lock()) Object().SetCanvasPosition(Mix(start, goal->CanvasPosition(), part));
    Object().SetScale(startScale * (1 - part));
  });
  OnKeyCollected();
}

void ChestQuestKeyRewardView::Setup(int keyCount) {
  Object().SetActive(keyCount > 0);
  Object().Get<Label>("amount").SetText(Engine::Fill("+{0}", keyCount));
}

}  // namespace Tilvane
