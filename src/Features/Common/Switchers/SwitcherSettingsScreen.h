#pragma once

#include <vector>

#include "Engine/Scene/SceneObject.h"
#include "Features/Common/Audio/AudioSettings.h"
#include "Features/Common/Haptics/HapticsService.h"

namespace Tilvane {

// The switches for music, sound and haptics, as a panel of another screen. Changes take effect and are saved
// at once.
class SwitcherSettingsScreen : public Engine::Component {
 public:
  SwitcherSettingsScreen(IAudioSettings& audioSettings, IHapticsService& hapticsService)
      : _audioSettings(audioSettings), _hapticsService(hapticsService) {}

  void Init();                         // when the owner is shown
  void Clear() { _bindings.clear(); }  // when it is hidden

 private:
  void Bind(std::string_view switcher, bool isEnabled, std::function<void(bool)> set);

  IAudioSettings& _audioSettings;
  IHapticsService& _hapticsService;
  std::vector<Engine::Connection> _bindings;
};

}  // namespace Tilvane
