#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Device/DeviceDataProvider.h"

namespace Tilvane {

// The player's switches for music and sounds. Setting one raises its signal at once; Save persists it.
class IAudioSettings {
 public:
  virtual ~IAudioSettings() = default;

  virtual bool IsMusicEnabled() const = 0;
  virtual bool IsSfxEnabled() const = 0;
  Engine::Signal<bool> MusicStatusChanged, SfxStatusChanged;

  virtual void SetIsMusicEnalbed(bool isEnabled) = 0;
  virtual void SetIsSfxEnalbed(bool isEnabled) = 0;
  virtual void Save() = 0;
};

// Stores the switches in the device data, and raises their signals when that is loaded.
class AudioSettings : public IAudioSettings {
 public:
  explicit AudioSettings(DeviceDataProvider& deviceDataProvider);

  bool IsMusicEnabled() const override { return Data().isMusicEnabled; }
  bool IsSfxEnabled() const override { return Data().isSfxEnabled; }
  void SetIsMusicEnalbed(bool isEnabled) override;
  void SetIsSfxEnalbed(bool isEnabled) override;
  void Save() override { _deviceDataProvider.Save(); }

 private:
  Device::AudioData& Data() const { return _deviceDataProvider.DeviceData().audioData; }

  DeviceDataProvider& _deviceDataProvider;
  Engine::Connection _loaded;
};

}  // namespace Tilvane
