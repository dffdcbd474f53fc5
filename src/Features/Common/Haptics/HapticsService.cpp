/*
 * Keeps the haptics settings in the device data and uses them to decide what reaches the vibrator.
 */
#include "Features/Common/Haptics/HapticsService.h"

namespace Tilvane {

namespace {

bool IsDefined(int type) {
  // Relies on the enumerators running without gaps from None, -1, to SoftImpact, 8.
  return type >= static_cast<int>(HapticsType::None) && type <= static_cast<int>(HapticsType::SoftImpact);
}

}  // namespace

Engine::Task<> HapticsService::Initialize() {
  if (!Data().wasEnablingChanged) Data().SetHapticsEnabled(true, false);
  co_return;
}

void HapticsService::SetHapticsEnabled(bool isEnabled) {
  Data().SetHapticsEnabled(isEnabled, true);
  Save();
}

void HapticsService::SetHapticClickType(int type) {
  // Stored unchecked; the range is tested when a click is played.
  Data().hapticsClickType = type;
  Save();
}

void HapticsService::Play(HapticsType type) {
  // Overlapping vibrations would blur, so a new one is dropped while one plays.
  if (IsHapticsEnabled() && !_vibrator.IsPlaying()) _vibrator.Play(static_cast<int>(type));
}

void HapticsService::PlayWithAutoCorrectionHapticsStrength(HapticsType type) {
  // The argument only decides whether to play. With 6 saved, a LightImpact click plays
  // HeavyImpact.
  if (type < HapticsType::LightImpact || type > HapticsType::HeavyImpact) return;
  const int chosen = Data().hapticsClickType;
  if (IsDefined(chosen)) {
    Play(static_cast<HapticsType>(chosen));
  } else {
    _logger.Debug("Haptic click type is invalid {0}", chosen);
  }
}

}  // namespace Tilvane
