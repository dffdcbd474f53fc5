/*
 * Acts as a haptics service that is always available and enabled, whatever is set, and overwrites
 * the stored time when a type is played again.
 */
#pragma once

#include <map>

#include "Engine/Loop/Loop.h"
#include "Features/Common/Haptics/HapticsService.h"

namespace Tilvane {

// Notes the game time at which each haptic was last played.
struct RecordingHaptics : IHapticsService {
  explicit RecordingHaptics(Engine::Loop& clock) : loop(clock) {}
  bool IsHapticsAvailable() const override { return true; }
  bool IsHapticsEnabled() const override { return true; }
  void SetHapticsEnabled(bool) override {}
  void SetHapticClickType(int) override {}
  void Save() override {}
  void Play(HapticsType type) override { last[type] = loop.GameTime().Now(); }
  // Leaves no trace in the map, so a test cannot see these.
  void PlayWithAutoCorrectionHapticsStrength(HapticsType) override {}

  Engine::Loop& loop;
  std::map<HapticsType, double> last;
};

}  // namespace Tilvane
