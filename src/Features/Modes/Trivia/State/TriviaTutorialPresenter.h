#pragma once

#include "Engine/Loop/Loop.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Modes/Trivia/Analytics/TriviaAnalyticsTracker.h"
#include "Features/Modes/Trivia/Views/TriviaPopups.h"

namespace Tilvane::Trivia {

// Leads through the tutorial's pages. The tutorial counts as shown only after the last one.
struct TriviaTutorialPresenter {
  TriviaProgressDataProvider& progress;
  const TriviaAnalyticsTracker& tracker;
  IHapticsService& haptics;
  ISfxPlayer& sounds;
  Engine::Loop& loop;

  Engine::Task<> PresentAsync(TriviaTutorialPopup& popup) const;

 private:
  Engine::Task<> WaitForContinueAsync(const TriviaTutorialPopup& popup, int step) const;
};

}  // namespace Tilvane::Trivia
