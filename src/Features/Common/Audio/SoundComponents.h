#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"
#include "Features/Common/Audio/SfxPresets.h"

namespace Tilvane {

// Plays a sound whenever the button on the same object is clicked.
class ButtonAudio : public Engine::Component {
 public:
  explicit ButtonAudio(SfxPresetId sound = SfxPresetId::UIClick) : _sound(sound) {}

 private:
  void Awake() override;
  SfxPresetId _sound;
  Engine::Connection _click;
};

// Plays a sound whenever the toggle on the same object goes on or off.
class ToggleAudio : public Engine::Component {
 public:
  explicit ToggleAudio(SfxPresetId sound = SfxPresetId::UIClick) : _sound(sound) {}

 private:
  void Awake() override;
  SfxPresetId _sound;
  Engine::Connection _change;
};

// Plays a sound whenever its object appears: an animation shows its stages one after another.
class StateEnterAudio : public Engine::Component {
 public:
  explicit StateEnterAudio(SfxPresetId sound = SfxPresetId::ValidationColor) : _sound(sound) {}

 private:
  void OnEnable() override;
  SfxPresetId _sound;
};

}  // namespace Tilvane
