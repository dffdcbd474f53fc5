#pragma once

#include <string>

#include "Features/Common/Device/DeviceData.h"

namespace Tilvane {

// The kind of a level, as a badge shows it.
enum class LevelModificatorType {
  Default,
  Hard,
  Anagram,
  Random,
  DefaultLocked,
  HardLocked,
  AnagramLocked,
  RandomLocked,
  Blank,
  BlankLocked,
  DoubleSided,
  DoubleSidedLocked,
  Picture,
  PictureLocked
};

// What a play button shows.
struct PlayButtonSetupContainer {
  LevelModificatorType levelModificatorType = LevelModificatorType::Default;
  Device::AppearanceType appearanceType{};
  bool hasModificator = false;
  std::string playLevelText;  // localized
};

}  // namespace Tilvane
