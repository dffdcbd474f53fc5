/*
 * Claims that a vibrator is present and lists the requested patterns in order, converted back to
 * haptics types.
 */
#pragma once

#include <vector>

#include "Features/Common/Haptics/HapticsService.h"
#include "Platform/Vibrator.h"

namespace Tilvane {

struct RecordingVibrator : Velmora::Vibrator {
  bool IsAvailable() const override { return true; }
  void Play(int pattern) override { played.push_back(static_cast<HapticsType>(pattern)); }

  std::vector<HapticsType> played;
};

}  // namespace Tilvane
