/*
 * Switches the device between the default and the alternative level sequence, where both reading
 * and changing the choice depend on the same three conditions.
 */
#include "Features/Meta/LevelSequence/LevelSequence.h"

namespace Tilvane {

bool LevelsChangeService::IsAvailable() const {
  return _gate.configs.GetConfig().data.configs.contentData.enableSwitchingToAlternative &&
         _gate.localization.CurrentLanguage() == GameLanguage::English &&
         _gate.appearance.CurrentAppearance() == AppearanceType::Redesign;
}

bool LevelsChangeService::IsAlternative() const {
  return IsAvailable() && _device.DeviceData().levelSequenceData.isAlternativeSequence;
}

bool LevelsChangeService::ChangeLevels(bool isAlternative) {
  if (!IsAvailable()) return false;
  _device.DeviceData().levelSequenceData.isAlternativeSequence = isAlternative;
  _device.Save();
  // Levels cached under the previous choice must not outlive it.
  _cache.ClearDefaultLevels();
  return true;
}

Engine::Task<> LevelChangeStep::Initialize() {
  // A user past level 1 keeps the flag as it is, so the popup stays possible.
  if (_user.HasPassed(1)) co_return;
  _device.DeviceData().levelSequenceData.hasShownLevelChangePopup = true;
  _device.Save();
}

}  // namespace Tilvane
