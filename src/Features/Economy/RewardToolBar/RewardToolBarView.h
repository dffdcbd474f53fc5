#pragma once

#include <span>

#include "Engine/Async/TaskScope.h"
#include "Engine/Scene/Component.h"
#include "Features/Common/Config/Sections/Rewards.h"

namespace Engine {
class Attributes;
class Templates;
}  // namespace Engine

namespace Tilvane {

// A bubble that lists rewards, such as the contents of a chest: <Use template="RewardToolBarView"/>. A
// template of its own may set disableTip, autoHideDelaySeconds, fadeDuration and scaleDuration.
class RewardToolBarView : public Engine::Component {
 public:
  explicit RewardToolBarView(Engine::Templates& templates) : _templates(templates) {}

  // Replaces the row. A reward without an icon is logged and left out.
  void SetupRewards(std::span<const Config::RewardData> rewards, bool useLabel);

  // A newer call takes over from one that still runs. Destroying the task stops the bar where it is.
  Engine::Task<> ShowRewardToolBarAsync(bool useAutoHide);
  Engine::Task<> HideRewardToolBarAsync();

  void ReadTemplate(const Engine::Attributes& attributes);

 private:
  void OnEnable() override;
  void OnDisable() override { _autoHide.Cancel(); }
  Engine::Task<bool> AnimateTo(float value);  // false when it was taken over or the bar is gone
  Engine::Task<> AutoHide();

  Engine::Templates& _templates;
  bool _disableTip = false;
  float _autoHideDelaySeconds = 3;
  float _fadeDuration = 0.3f;
  float _scaleDuration = 0.3f;
  int _animations = 0;
  Engine::TaskScope _autoHide;
};

}  // namespace Tilvane
