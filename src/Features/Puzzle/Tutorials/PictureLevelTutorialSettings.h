#pragma once

namespace Tilvane {

// What the picture tutorial needs from the picture levels.
class IPictureLevelTutorialSettings {
 public:
  virtual ~IPictureLevelTutorialSettings() = default;

  virtual bool RequiredTutorialPopup() const = 0;  // false while picture levels are switched off
  virtual bool IsTimerEnabled() const = 0;
  virtual void CompleteTutorial() = 0;
};

}  // namespace Tilvane
