#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Common/Popups/PopupView.h"
#include "Features/Economy/Currency/RewardAdsController.h"

namespace Tilvane {

enum class LimitationResult { Get, Restart, Cancel, Skip };

// Offers more of what a level has run out of, for a rewarded video. The template needs "itemReward" and
// "getSwapsText"; "restartButton", "closeButton", "skipRoot" with "skipReward" and the countdown to an
// automatic restart, "restartTimerText", are optional.
class LimitationPopup : public PopupView<LimitationResult> {
 public:
  enum class RewardType { OnFail, More, Skip };

  struct Offer {
    int amount = 0;
    float restartTimer = 0;  // seconds; a popup that offers skipping never counts down
    bool canSkip = false;
    AnalyticsLevelType levelType = AnalyticsLevelType::standard;
  };

  explicit LimitationPopup(RewardAdsController& rewardAds) : _rewardAds(rewardAds) {}

  // Level types without a name of their own get that of standard levels.
  static std::string GetPlacement(RewardType rewardType, AnalyticsLevelType levelType);

  void Initialize(const Offer& offer);
  void Show() override { Object().Work().Start(ShowAndWire()); }
  void ShowSample(Velmora::IFactory&) override { Initialize({.amount = 60, .restartTimer = 30}); }

 protected:
  virtual const char* AddNText() const = 0;  // the key of the amount line

 private:
  Engine::Task<> ShowAndWire();
  void WireReward(const char* button, RewardType rewardType, LimitationResult result);
  Engine::Task<> TryShowReward(const char* button, RewardType rewardType, LimitationResult result);
  Engine::Task<> TimerUpdate(Engine::SceneObject& label, double secondsLeft);

  RewardAdsController& _rewardAds;
  AnalyticsLevelType _levelType = AnalyticsLevelType::standard;
  Engine::Connection _answered;
  Engine::TaskScope _video;
};

class GetTimePopup : public LimitationPopup {
 public:
  explicit GetTimePopup(RewardAdsController& rewardAds) : LimitationPopup(rewardAds) {}

 private:
  const char* AddNText() const override { return "AddNTime"; }
};

}  // namespace Tilvane
