#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Button.h"

namespace Tilvane {
class BoostersPanelView;
class CurrencyRVButton;
class CurrencyService;
}  // namespace Tilvane

// The small parts of the trivia screen around the table.
namespace Tilvane::Trivia {

class TriviaModeLevelInfo : public Engine::Component {
 public:
  void Initialize(std::string levelName);
};

class TriviaModeProgressBar : public Engine::Component {
 public:
  void Initialize(int currentProgress, int maxProgress);
  void SetProgress(int progress);

 private:
  void Show(int progress, float seconds);

  int _maxProgress = 0;
  Engine::Movement _filling;
};

// One heart. A lost one leaves its pale shape behind.
class TriviaModeHealthView : public Engine::Component {
 public:
  void PlayLoseHealthAnimation() { _movement.Start(Lose()); }
  void PlayRestoreHealthAnimation() { _movement.Start(Restore()); }
  void LoseHealthWithoutAnimation() { _heart->SetAlpha(0); }

 private:
  void Awake() override { _heart = &Object().Get("heart"); }
  Engine::Task<> Lose();
  Engine::Task<> Restore();

  Engine::SceneObject* _heart = nullptr;
  Engine::Movement _movement;
};

// The row of hearts, which shrinks when it holds more of them than it has room for.
class TriviaModeHealthBar : public Engine::Component {
 public:
  Engine::SceneObject& HealthIconContainer() const { return Object(); }

 private:
  void Arrange() override;
};

// Pause, the hint and coins for a video.
class TriviaModeResourceButtonPanel : public Engine::Component {
 public:
  Engine::Signal<> OnPauseButtonClicked;

  // Without hints, only the pause button remains.
  void SetupResourcePanel(bool isHintsEnabled, CurrencyService& currencyService);

  BoostersPanelView& HintButton() const;
  CurrencyRVButton& RvButton() const;

 private:
  void Awake() override;

  Engine::Connection _pauseClick;
};

// The countdown before an ad. It lies over the progress bar and takes no touches.
class TriviaAdBreakView : public Engine::Component {
 public:
  void SetAdBreakEnabled(bool isEnabled) { Object().SetActive(isEnabled); }
  void SetAdBreakTimerLabel(std::string text);
};

// The button that lets a level play itself. Hidden unless cheats are enabled.
class TriviaCheatView : public Engine::Component {
 public:
  Engine::Signal<>& AutoCompleteButtonClicked() const { return Object().Find<Engine::Button>()->Clicked; }
};

}  // namespace Tilvane::Trivia
