/*
 * Fills a popup that offers more of a limited resource for a rewarded video, and waits for one
 * answer. Initialize sets the texts and may start the countdown; ShowAndWire connects the buttons
 * after the show animation. A reward button runs its video in the _video scope, which keeps out a
 * second video and holds the countdown still. Any answer cancels that scope.
 */
#include "Features/Modes/Play/LimitationPopup.h"

#include <cmath>

#include "Engine/Scene/Scene.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Modes/Play/GetRewardButton.h"

namespace Tilvane {

namespace {
constexpr const char* AutoRestartText = "AutoRestasrtInN";
}

std::string LimitationPopup::GetPlacement(RewardType rewardType, AnalyticsLevelType levelType) {
  using namespace AdsAnalyticPlacements;
  // Skip ignores the level type. Otherwise a daily level gives DailyMoreTimeRewarded for More and
  // DailyOutOfTimeRewarded for OnFail.
  if (rewardType == RewardType::Skip) return SkipLevelRewarded;
  const bool isMore = rewardType == RewardType::More;
  switch (levelType) {
    case AnalyticsLevelType::daily: return isMore ? DailyMoreTimeRewarded : DailyOutOfTimeRewarded;
    case AnalyticsLevelType::liveops: return isMore ? EventsMoreTimeRewarded : EventsOutOfTimeRewarded;
    default: return isMore ? MoreTimeRewarded : OutOfTimeRewarded;
  }
}

void LimitationPopup::Initialize(const Offer& offer) {
  _levelType = offer.levelType;
  _answered = Answered.Subscribe([this] { _video.Cancel(); });
  LocalizeText(Object().Get<Engine::Label>("getSwapsText"), AddNText(), offer.amount);
  if (Engine::SceneObject* skip = Object().FindBelow("skipRoot")) skip->SetActive(offer.canSkip);
  if (Engine::SceneObject* countdown = Object().FindBelow("restartTimerText")) {
    countdown->SetActive(offer.restartTimer > 0 && !offer.canSkip);
    if (countdown->IsActive()) Object().Work().Start(TimerUpdate(*countdown, offer.restartTimer));
  }
}

// The popup may open under a finger that is still playing, so taps count only once it is fully shown.
Engine::Task<> LimitationPopup::ShowAndWire() {
  co_await AnimateShow();
  if (Object().FindBelow("restartButton")) AnswerOnClick("restartButton", LimitationResult::Restart);
  if (Object().FindBelow("closeButton")) AnswerOnClick("closeButton", LimitationResult::Cancel);
  WireReward("itemReward", RewardType::More, LimitationResult::Get);
  if (Object().FindBelow("skipReward")) WireReward("skipReward", RewardType::Skip, LimitationResult::Skip);
}

void LimitationPopup::WireReward(const char* button, RewardType rewardType, LimitationResult result) {
  // The closure keeps the bare pointer, so the name must outlive the popup, as a literal does.
  OnClick(button, [=, this] {
    if (_video.IsIdle()) _video.Start(TryShowReward(button, rewardType, result));
  });
}

Engine::Task<> LimitationPopup::TryShowReward(const char* button, RewardType rewardType,
                                              LimitationResult result) {
  // The handle lives in the coroutine, so the resting icon comes back after a reward, a refusal or
  // a cancelled video.
  const auto waiting = Object().Get<GetRewardButton>(button).ShowWaiting();
  // Without a reward no answer is set, and the popup stays open for another try.
  if (co_await _rewardAds.ShowRewardAd(GetPlacement(rewardType, _levelType), _levelType)) SetAnswer(result);
}

Engine::Task<> LimitationPopup::TimerUpdate(Engine::SceneObject& label, double secondsLeft) {
  Engine::Loop& loop = GetScene().GetLoop();
  // No rounded time equals -1, so the first pass always writes the label.
  for (int shown = -1; secondsLeft > 0 && !HasAnswer();) {
    const int seconds = static_cast<int>(std::lrint(secondsLeft));
    // The text changes only with the rounded second: 29.6 still shows 30, and 29.4 shows 29.
    if (std::exchange(shown, seconds) != seconds) {
      LocalizeText(*label.Find<Engine::Label>(), AutoRestartText, seconds);
    }
    co_await loop.NextFrame();
    // Time spent on a video or in the no-internet popup is not counted, so the automatic restart
    // cannot interrupt either.
    if (_video.IsIdle() && !_rewardAds.IsNoInternetPopupOpen()) secondsLeft -= loop.DeltaTime();
  }
  SetAnswer(LimitationResult::Restart);  // an earlier answer stays
}

}  // namespace Tilvane
