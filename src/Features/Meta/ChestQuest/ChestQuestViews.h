#pragma once

#include <string>

#include "Engine/Motion/Motion.h"
#include "Features/Common/Popups/PopupView.h"
#include "Features/Common/Widgets/WidgetButton.h"
#include "Features/Meta/ChestQuest/ChestQuestWidgetData.h"

namespace Engine {
class Random;
}

namespace Tilvane {

class IHapticsService;

struct ChestQuestPopupArgs {
  std::string playLabel;
  bool isLevelInProgress = false;
  int goalKeys = 0;
  int savedKeys = 0;
  Velmora::DateTime endDate;  // a past one hides the countdown
  bool isCompleted = false;
  int hints = 0;
  int coins = 0;
};

// The chest and the keys found so far. It answers Continue when the player wants to play. With all keys found
// the chest opens, and both buttons answer Close.
class ChestQuestPopup : public PopupView<> {
 public:
  ChestQuestPopup(IHapticsService& haptics, Engine::Random& random) : _haptics(haptics), _random(random) {}

  void Initialize(const ChestQuestPopupArgs& args);
  void Show() override;
  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
  Engine::Task<> Sparkle(Engine::SceneObject& star);
  Engine::Task<> AnimateWin();

  IHapticsService& _haptics;
  Engine::Random& _random;
  bool _isCompleted = false;
  Engine::Connection _answered;
  Engine::TaskScope _animations;
};

// The quest's button in the main menu and on the win screen. The children "countdown" and "keys" are
// optional.
class ChestQuestWidgetButton : public WidgetButton {
 public:
  void Initialize(const ChestQuestWidgetData& data);
};

// A key that flies to a target, shrinking to nothing.
class AnimatedCollectedKey : public Engine::Component {
 public:
  Engine::Signal<> OnKeyCollected;

  Engine::Task<> AnimateFlyTo(std::weak_ptr<Engine::SceneObject> target);
};

// "+3" in its child "amount"; hidden without keys.
class ChestQuestKeyRewardView : public Engine::Component {
 public:
  void Setup(int keyCount);
};

}  // namespace Tilvane
