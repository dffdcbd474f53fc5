/*
 * Plays sound effects by preset, alone, after a delay or in sequence, and provides the player to
 * code that can't have it passed in. Calls by id go through Find, which logs an unknown preset and
 * lets the call end without sound. The waits run on game time.
 */
#include "Features/Common/Audio/SfxPlayer.h"

#include <cmath>

#include "Engine/Core/EnumName.h"
#include "Modules/Di/InstanceContainer.h"

namespace Tilvane {

namespace {

// The game waits for sounds in whole milliseconds.
double Rounded(double seconds) { return std::nearbyint(seconds * 1000) / 1000; }

Velmora::InstanceContainer<ISfxPlayer> injected;

}  // namespace

// Falls back to a silent player while none is injected. A reference kept from that time stays
// silent, so ask again for each use.
ISfxPlayer& SfxPlayerService::Player() {
  static SfxPlayerNull silent;
  return injected.Instance() ? *injected.Instance() : silent;
}

Velmora::Disposable SfxPlayerService::Inject(ISfxPlayer& player) { return injected.Attach(player); }

SfxPlayer::SfxPlayer(Engine::ISpeaker& speaker, Engine::Loop& loop, Velmora::ILogger& logger,
                     const std::vector<SfxPreset>& presets)
    : _speaker(speaker), _loop(loop), _logger(logger) {
  for (const SfxPreset& preset : presets) {
    // The first preset with an id wins; a later duplicate is logged and dropped.
    if (!_presets.try_emplace(preset.Id, preset.Args).second) {
      _logger.Error("SfxPlayer has preset {0} twice", Engine::NameOf(preset.Id));
    }
  }
}

const AudioArgs* SfxPlayer::Find(SfxPresetId id) const {
  const auto found = _presets.find(id);
  if (found != _presets.end()) return &found->second;
  _logger.Error("SfxPlayer couldn't find preset {0}", Engine::NameOf(id));
  return nullptr;
}

void SfxPlayer::Play(SfxPresetId id) {
  if (const AudioArgs* args = Find(id)) Play(*args);
}

void SfxPlayer::Play(const AudioArgs& args) { _speaker.Play(args.Clip, args.Volume); }

Engine::Task<> SfxPlayer::PlayAsync(SfxPresetId id) {
  if (const AudioArgs* args = Find(id)) co_await PlayAsync(*args);
}

// Takes the arguments by value so that the coroutine owns its copy while it waits.
Engine::Task<> SfxPlayer::PlayAsync(AudioArgs args) {
  Play(args);
  // A clip of 1.2346 seconds is waited for as 1.235.
  co_await _loop.GameTime().Delay(Rounded(_speaker.LengthOf(args.Clip)));
}

void SfxPlayer::PlaySequence(std::vector<SfxSequenceItem> sequence) {
  _work.Start(PlaySequenceAsync(std::move(sequence)));
}

Engine::Task<> SfxPlayer::PlaySequenceAsync(std::vector<SfxSequenceItem> sequence) {
  for (const SfxSequenceItem& item : sequence) {
    // The item's own PlayTime sets the wait here; otherwise the length of the clip does. An
    // unknown preset in the other branch adds no wait, and the sequence goes on.
    if (item.IsFullPlayTime()) {
      Play(item.Preset);
      co_await _loop.GameTime().Delay(Rounded(item.PlayTime));
    } else {
      co_await PlayAsync(item.Preset);
    }
  }
}

Engine::Task<> SfxPlayer::PlayWithDelay(SfxPresetId id, int milliseconds) {
  // Dividing by 1000.0 keeps the fraction: 250 gives 0.25 seconds, not 0.
  co_await _loop.GameTime().Delay(milliseconds / 1000.0);
  Play(id);
}

}  // namespace Tilvane
