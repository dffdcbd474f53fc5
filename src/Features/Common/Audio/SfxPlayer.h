#pragma once

#include <map>

#include "Engine/Async/TaskScope.h"
#include "Engine/Sound/Speaker.h"
#include "Features/Common/Audio/SfxPresets.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Logging/Logger.h"

namespace Tilvane {

struct SfxSequenceItem {
  bool IsFullPlayTime() const { return PlayTime >= 0; }

  SfxPresetId Preset;
  float PlayTime = -1;  // seconds until the next item; negative for the whole clip
};

// Plays sound effects, which may overlap. The awaitable forms end with the sound, in game time.
class ISfxPlayer {
 public:
  virtual ~ISfxPlayer() = default;

  virtual Engine::Task<> PlayAsync(SfxPresetId id) = 0;
  virtual Engine::Task<> PlayAsync(AudioArgs args) = 0;
  virtual void Play(SfxPresetId id) = 0;
  virtual void Play(const AudioArgs& args) = 0;
  virtual void PlaySequence(std::vector<SfxSequenceItem> sequence) = 0;
  virtual Engine::Task<> PlaySequenceAsync(std::vector<SfxSequenceItem> sequence) = 0;

  // Ends when the sound has begun.
  virtual Engine::Task<> PlayWithDelay(SfxPresetId id, int milliseconds) = 0;
};

class SfxPlayerNull : public ISfxPlayer {
 public:
  Engine::Task<> PlayAsync(SfxPresetId) override { co_return; }
  Engine::Task<> PlayAsync(AudioArgs) override { co_return; }
  void Play(SfxPresetId) override {}
  void Play(const AudioArgs&) override {}
  void PlaySequence(std::vector<SfxSequenceItem>) override {}
  Engine::Task<> PlaySequenceAsync(std::vector<SfxSequenceItem>) override { co_return; }
  Engine::Task<> PlayWithDelay(SfxPresetId, int) override { co_return; }
};

// The game's player for code that the container doesn't make. Views take ISfxPlayer in their constructors.
class SfxPlayerService {
 public:
  // Returns a silent player until one is injected.
  static ISfxPlayer& Player();

  // Player returns this player until the handle is destroyed.
  static Velmora::Disposable Inject(ISfxPlayer& player);
};

// Plays the sound presets. Injects itself into SfxPlayerService for its lifetime.
class SfxPlayer : public ISfxPlayer {
 public:
  SfxPlayer(Engine::ISpeaker& speaker, Engine::Loop& loop, Velmora::ILogger& logger,
            const std::vector<SfxPreset>& presets);

  Engine::Task<> PlayAsync(SfxPresetId id) override;
  Engine::Task<> PlayAsync(AudioArgs args) override;
  void Play(SfxPresetId id) override;
  void Play(const AudioArgs& args) override;
  void PlaySequence(std::vector<SfxSequenceItem> sequence) override;
  Engine::Task<> PlaySequenceAsync(std::vector<SfxSequenceItem> sequence) override;
  Engine::Task<> PlayWithDelay(SfxPresetId id, int milliseconds) override;

 private:
  // Returns null and logs an error when there is no such preset.
  const AudioArgs* Find(SfxPresetId id) const;

  Engine::ISpeaker& _speaker;
  Engine::Loop& _loop;
  Velmora::ILogger& _logger;
  std::map<SfxPresetId, AudioArgs> _presets;
  Velmora::Disposable _injected = SfxPlayerService::Inject(*this);
  Engine::TaskScope _work;
};

}  // namespace Tilvane
