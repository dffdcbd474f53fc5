/*
 * Fills in the small panels around the trivia table and animates progress and hearts. The progress
 * bar and each heart keep their own movement. The resource panel passes pause clicks on through
 * its own signal, so listeners need not know the button.
 */
#include "Features/Modes/Trivia/Views/TriviaPanels.h"

#include "Engine/Async/Combine.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Economy/Currency/CurrencyRVButton.h"
#include "Features/Puzzle/Boosters/BoostersPanelView.h"

namespace Tilvane::Trivia {

namespace Eases = Engine::Eases;

namespace {

constexpr float ProgressDuration = 0.5f;
constexpr float ScaleUpAmount = 1.2f, ScaleUpDuration = 0.2f;
constexpr float DisappearScale = 0.4f, DisappearDuration = 0.3f;

}  // namespace

void TriviaModeLevelInfo::Initialize(std::string levelName) {
  Object().Find<Engine::Label>()->SetText(std::move(levelName));
}

void TriviaModeProgressBar::Initialize(int currentProgress, int maxProgress) {
  _maxProgress = maxProgress;
  // The maximum must be stored first, because Show uses it for both the text and the fraction.
  Show(currentProgress, 0);
}

void TriviaModeProgressBar::SetProgress(int progress) { Show(progress, ProgressDuration); }

void TriviaModeProgressBar::Show(int progress, float seconds) {
  Object().Get<Engine::Label>("count").SetText(std::to_string(progress) + "/" + std::to_string(_maxProgress));
  auto& bar = Object().Get<Engine::ProgressBar>("bar");
  // A maximum of 0 is treated as 1 to avoid dividing by zero; 3 of 12 gives 0.25.
  const float to = static_cast<float>(progress) / static_cast<float>(std::max(_maxProgress, 1));
  // The filling starts from the value the bar shows now, so a change in the middle of a filling
  // goes on from there without a jump. The text above has already switched to the new count.
  _filling.Start(Engine::Animate(
      Object(), seconds, Eases::OutQuad,
      [&bar, from = bar.Value(), to](float part) { bar.SetValue(Engine::Mix(from, to, part)); }));
}

// Swells the heart to 1.2, then shrinks it to 0.4 while it fades. It ends transparent but still at
// that small scale.
Engine::Task<> TriviaModeHealthView::Lose() {
  co_await Engine::ScaleTo(*_heart, ScaleUpAmount, ScaleUpDuration, Eases::OutBack);
  co_await Engine::AllOf(Engine::ScaleTo(*_heart, DisappearScale, DisappearDuration, Eases::InBack),
                         Engine::FadeTo(*_heart, 0, DisappearDuration));
}

// Plays the loss backwards: past full size while fading in, then back to 1. After
// LoseHealthWithoutAnimation, which changes only the opacity, the scale has not been reduced to
// 0.4 beforehand.
Engine::Task<> TriviaModeHealthView::Restore() {
  co_await Engine::AllOf(Engine::ScaleTo(*_heart, ScaleUpAmount, DisappearDuration, Eases::InBack),
                         Engine::FadeTo(*_heart, 1, DisappearDuration));
  co_await Engine::ScaleTo(*_heart, 1, ScaleUpDuration, Eases::OutBack);
}

void TriviaModeHealthBar::Arrange() {
  const float room = Object().Size().x;
  // The larger of the two widths is the divisor, so the row is never enlarged: a room of 300 and a
  // preferred width of 400 give 0.75, while a preferred width of 200 gives 1.
  Object().SetScale(room / std::max(room, Object().PreferredSize().x));
}

void TriviaModeResourceButtonPanel::Awake() {
  _pauseClick = Object().Get<Engine::Button>("pause").Clicked.Subscribe([this] { OnPauseButtonClicked(); });
}

void TriviaModeResourceButtonPanel::SetupResourcePanel(bool isHintsEnabled,
                                                       CurrencyService& currencyService) {
  Object().Get("dock").SetActive(isHintsEnabled);
  // The video button gets its currency service only here, so it stays uninitialised in a level
  // without hints.
  if (isHintsEnabled) RvButton().Init(currencyService);
}

BoostersPanelView& TriviaModeResourceButtonPanel::HintButton() const {
  return Object().Get<BoostersPanelView>("boosters");
}

CurrencyRVButton& TriviaModeResourceButtonPanel::RvButton() const {
  return Object().Get<CurrencyRVButton>("rvButton");
}

void TriviaAdBreakView::SetAdBreakTimerLabel(std::string text) {
  Object().Get<Engine::Label>("adBreakText").SetText(std::move(text));
}

}  // namespace Tilvane::Trivia
