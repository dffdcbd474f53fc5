#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"
#include "Features/Common/Audio/SfxPresets.h"

namespace Tilvane {

class ISfxPlayer;

// Plays a sound whenever the button on the same object is clicked.
class ButtonAudio : public Engine::Component {
 public:
  explicit ButtonAudio(ISfxPlayer& player, SfxPresetId sound = SfxPresetId::UIClick)
      : _player(player), _sound(sound) {}

 private:
  void Awake() override;
  ISfxPlayer& _player;
  SfxPresetId _sound;
  Engine::Connection _click;
};

// Plays a sound whenever the toggle on the same object goes on or off.
class ToggleAudio : public Engine::Component {
 public:
  explicit ToggleAudio(ISfxPlayer& player, SfxPresetId sound = SfxPresetId::UIClick)
      : _player(player), _sound(sound) {}

 private:
  void Awake() override;
  ISfxPlayer& _player;
  SfxPresetId _sound;
  Engine::Connection _change;
};

// Plays a sound whenever its object appears: an animation shows its stages one after another.
class StateEnterAudio : public Engine::Component {
 public:
  explicit StateEnterAudio(ISfxPlayer& player, SfxPresetId sound = SfxPresetId::ValidationColor)
      : _player(player), _sound(sound) {}

 private:
  void OnEnable() override;
  ISfxPlayer& _player;
  SfxPresetId _sound;
};

}  // namespace Tilvane
