/*
 * Writes the switches to the device data and tells the listeners. Setters store the value before
 * raising the signal, so a listener that reads the settings back sees the new state.
 */
#include "Features/Common/Audio/AudioSettings.h"

namespace Tilvane {

AudioSettings::AudioSettings(DeviceDataProvider& deviceDataProvider)
    : _deviceDataProvider(deviceDataProvider) {
  _loaded = _deviceDataProvider.Loaded.Subscribe([this] {
    MusicStatusChanged(IsMusicEnabled());
    SfxStatusChanged(IsSfxEnabled());
  });
}

void AudioSettings::SetIsMusicEnalbed(bool isEnabled) {
  Data().isMusicEnabled = isEnabled;
  MusicStatusChanged(isEnabled);
}

void AudioSettings::SetIsSfxEnalbed(bool isEnabled) {
  Data().isSfxEnabled = isEnabled;
  SfxStatusChanged(isEnabled);
}

}  // namespace Tilvane
