#pragma once

#include <optional>

#include "Features/Common/Popups/PopupView.h"
#include "Features/Meta/Streak/StreakData.h"

namespace Tilvane {

// The flame with the number of days, lit or unlit.
class StreakFlameView : public Engine::Component {
 public:
  Engine::Signal<> NumberActivated;  // the flame has been lit

  void Initialize(int unlitDay, int litDay, bool isLit);
  Engine::Task<> AnimateNumberChangeAsync();
};

// The way from the last milestone to the next. Hidden when there is none.
class StreakProgressBarView : public Engine::Component {
 public:
  static float CalculateFill(int currentDay, int lastClaimedDay, int nextMilestoneDay);

  void ShowStatic(int nextMilestoneDay, bool isStreakActive, float fill = 0);
  Engine::Task<> AnimateFillAsync(float fill);
  Engine::Task<> AnimateFillToMilestoneAsync();
};

// What the popup and the tutorial share. Input is blocked while the main button is grey.
class StreakPopupBase : public PopupView<> {
 public:
  StreakFlameView& Flame() const;

 protected:
  StreakProgressBarView& Bar() const;
  void SetMainButtonActive(bool isActive);
  Engine::Task<> ActivateMainButton();
};

class StreakPopupView : public StreakPopupBase {
 public:
  void Initialize(const StreakPopupArgs& args);

  Engine::Task<> AnimateStreakUpdateAsync(StreakPopupArgs args);
  Engine::Task<> AnimateMilestoneAsync();  // input stays blocked until RefreshAfterMilestone
  Engine::Task<> RefreshAfterMilestone(int newNextMilestoneDay);

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  Engine::Task<> ShowInfoBubble();
};

// Two pages that follow the first counted win: the flame, then the milestones.
class StreakTutorialPopupView : public StreakPopupBase {
 public:
  Engine::Task<> ShowPage1Async();  // ends when the player has pressed "next"
  Engine::Task<> ShowPage2Async(int lastClaimedMilestoneDay, int nextMilestoneDay);

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  void ShowPage(int page);

  bool _isNextPressed = false;
};

// The flame and the days in the main menu.
class StreakWidgetButton : public Engine::Component {
 public:
  void SetState(const std::optional<StreakWidgetState>& state);  // hidden without one
};

}  // namespace Tilvane
