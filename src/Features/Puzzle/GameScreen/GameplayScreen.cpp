/*
 * Turns the level state handed in by callers into what the screen's named child objects show, and
 * passes button clicks on as signals. Initialize sets the title, the counters and the timer;
 * InitializeStages may follow and can reuse that title; the update methods then refresh single
 * parts. A hint, an ad countdown, a timer and a picture level all affect whether the tip is seen,
 * so ShowTip decides that in one place, from the current state of the objects.
 */
#include "Features/Puzzle/GameScreen/GameplayScreen.h"

#include <algorithm>

#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Economy/Currency/CurrencyRVButton.h"
#include "Features/Economy/Currency/CurrencyRVMediator.h"
#include "Features/Puzzle/GameScreen/CategoryNameView.h"
#include "Features/Puzzle/GameScreen/CategoryPanelView.h"
#include "Features/Puzzle/GameScreen/StageProgressionBar.h"
#include "Features/Puzzle/PlayButton/LevelModificatorView.h"

namespace Tilvane {

using Engine::Label;

namespace {
constexpr float AdsBreakTime = 2, AnimationTime = 0.2f;
constexpr float TipPulse = 0.05f, TipPulseTime = 0.8f;
constexpr float DockWidth = 1032;
constexpr int Hurry = 10;  // seconds
}  // namespace

void GameplayScreen::PostAwake() {
  OnClick("pause", [this] { PauseButtonClick(); });
  OnClick("timerButton", [this] { TimerButtonClick(); });
  OnClick("shopButton", [this] { ShopButtonClick(); });
  OnClick("rvButton", [this] { RVClick(); });
  // Looked up once, as each Update needs it.
  _dock = &Object().Get("dock");
  Object().SetAlpha(0);
}

// Three buttons fit at full size; a level with a further booster shows them smaller.
void GameplayScreen::Update() {
  // A dock 1290 wide is scaled by 1032 / 1290 = 0.8, while one narrower than 1032 stays at 1. The
  // inner max prevents a division by zero while the dock has no width.
  const float scale = std::min(DockWidth / std::max(_dock->Size().x, 1.0f), 1.0f);
  _dock->SetScale({scale, scale});
}

void GameplayScreen::UpdateShopView(FeatureStatus shopStatus, const CurrencyRVMediator& mediator) {
  const bool isOpen = shopStatus == FeatureStatus::Active || shopStatus == FeatureStatus::UpdateAvailable;
  // The button gives way to the mediator's, but the update mark below follows the status alone.
  Object().Get("shopButton").SetActive(isOpen && !mediator.IsButtonEnabled());
  Object().Get("shop-update").SetActive(shopStatus == FeatureStatus::UpdateAvailable);
}

void GameplayScreen::UpdateRVButton(const CurrencyRVMediator& mediator) {
  auto& button = Object().Get<CurrencyRVButton>("rvButton");
  button.Object().SetActive(mediator.IsButtonEnabled());
  button.Init(mediator.Service());
  // Passing Disabled hides the shop button and its update mark at once. When the video button goes
  // away, the shop is left as it is, and it takes a call of UpdateShopView with the real status to
  // bring it back.
  if (mediator.IsButtonEnabled()) UpdateShopView(FeatureStatus::Disabled, mediator);
}

void GameplayScreen::Initialize(const Title& title, const Record::LevelData& level) {
  _isPictureLevel = level.pictureLevel;
  // Set before UpdateCategoryCountView compares against it, so that the first tip appears without
  // a pulse.
  _hasExtraTip = level.IsExtraCategoryReady();
  LocalizeText(Object().Get<Label>("title"), title.isRandom ? "RandomLevel" : "Level", title.number);
  // A hard level drawn at random carries no mark, but a picture level does in either case.
  Object().Get("level-kind").SetActive(level.pictureLevel || (title.isHard && !title.isRandom));
  Object()
      .Get<LevelModificatorView>("kind-pennant")
      .SetupLevelModificator(level.pictureLevel ? LevelModificatorType::Picture : LevelModificatorType::Hard);
  UpdateCategoryCountView(level.CompletedTotalCategoryCount(), level, level.IsExtraCategoryReady());
  UpdateLimitations(level);
  // Needed although UpdateLimitations calls it too: that method returns early if the seconds are
  // unchanged, as on a fresh screen with an untimed level, where they stay at -1.
  ShowTip();
}

void GameplayScreen::InitializeStages(int stage, int totalStages, std::string title) {
  if (totalStages < 2) return;
  // Read from the label that Initialize fills, so Initialize has to run first.
  if (title.empty()) title = Object().Get<Label>("title").Text();
  Object().Get("title").SetActive(false);
  Object().Get("staged-title").SetActive(true);
  Object().Get<Label>("staged-title").SetText(std::move(title));
  const bool isShort = totalStages == 2;
  auto& bar = Object().Get<StageProgressionBar>(isShort ? "two-stages" : "stages");
  bar.Object().SetActive(true);
  // Init itself brings the stages into order. For stage 0 of 5 it receives -1, 0, 4 and shows 0,
  // 1, 4. The short bar drops the middle value, which is why -1 will do there.
  isShort ? bar.Init(stage, -1, 1) : bar.Init(stage - 1, stage, totalStages - 1);
  // From the second stage on, the bar ticks off the stage before, and that brings in the current
  // circle. Stage 0 has nothing to tick off.
  bar.Object().Work().Start(stage == 0 ? bar.ActivateStage(0, true, true)
                                       : bar.AnimateCompletion(stage - 1, true, false, true));
  bar.ShowCirclesText(true);
  _activeBar = &bar;
  _stage = stage;
}

void GameplayScreen::UpdateProgress(float progress) {
  if (_activeBar) _activeBar->AnimateProgress(_stage, progress);
}

void GameplayScreen::UpdateCategoryCountView(int completed, const Record::LevelData& level,
                                             bool isExtraCategory) {
  Object()
      .Get<CategoryPanelView>("categories")
      .SetCategoryCount(completed, level.categoryCount + (isExtraCategory ? 1 : 0));
  if (level.pictureLevel) return;
  auto& tip = Object().Get<Label>("tip");
  LocalizeText(tip, (isExtraCategory ? "GameTip02_" : "GameTip01_") + level.size);
  // The exchange stores the new phase and returns the old one, so the tip pulses only on the call
  // that changes the phase.
  if (std::exchange(_hasExtraTip, isExtraCategory) != isExtraCategory)
    tip.Object().Work().Start(Engine::Punch(tip.Object(), TipPulse, TipPulseTime));
}

void GameplayScreen::UpdateLimitations(const Record::LevelData& level) {
  const bool isLimited = level.IsTimerEnabled() && !level.IsTimerInfinite();
  // -1 stands for no countdown, whether the level is untimed or its timer infinite. Fractions are
  // cut off, so 9.8 seconds show as 9, and overdue time shows as 0.
  const int seconds = isLimited ? std::max(static_cast<int>(level.LimitationTimeLeft()), 0) : -1;
  // Set before the early return, because untimed and infinite levels both give -1 and a switch
  // between them would look like no change.
  Object().Get("timerInfiniteButton").SetActive(level.IsTimerInfinite());
  if (std::exchange(_secondsLeft, seconds) == seconds) return;
  Object().Get("time-limit").SetActive(isLimited);
  Object().Get("hurry").SetActive(isLimited && seconds <= Hurry);
  // 75 seconds are passed as 1 and 15.
  if (isLimited) LocalizeText(Object().Get<Label>("time"), "TimerPanelText", seconds / 60, seconds % 60);
  ShowTip();
}

void GameplayScreen::UpdateCategoryHintView(const std::string& name, const ColorCategoryData& colors,
                                            const std::string& picture) {
  Object().Get<CategoryNameView>("hinted-category").SetHintedCategory(name, colors, picture);
  ShowTip();
}

void GameplayScreen::OnCompleteHintedCategory() {
  Object().Get<CategoryNameView>("hinted-category").OnCompleteCategory();
  ShowTip();
}

void GameplayScreen::Celebrate() { Object().Get<Engine::Particles>("confetti").Play(); }

void GameplayScreen::ShowTip() {
  const auto& hint = Object().Get<CategoryNameView>("hinted-category");
  const bool isAdsBreak = Object().Get("ads-break").IsActive();
  const bool isTimed =
      Object().Get("time-limit").IsActive() || Object().Get("timerInfiniteButton").IsActive();
  hint.Object().SetActive(hint.IsActive() && !isAdsBreak);
  // An ad break comes before a hint, and the plain tip shows only if there is neither of them, no
  // timer and no picture level.
  Object().Get("tip").SetActive(!hint.IsActive() && !isAdsBreak && !isTimed && !_isPictureLevel);
}

void GameplayScreen::UpdateAdsBreakView(int adsBreakCount, bool enable) {
  // Does not hide a running countdown; that is left to the delay.
  if (!enable) return;
  LocalizeText(Object().Get<Label>("ads-break-text"), "AdBreak", adsBreakCount);
  Object().Get("ads-break").SetActive(true);
  ShowTip();
  if (adsBreakCount == 1) {
    Engine::SceneObject& overlay = Object().Get("ads-break-overlay");
    overlay.SetActive(true);
    // An earlier break leaves the overlay opaque, so the fade needs a fresh start.
    overlay.SetAlpha(0);
    overlay.Work().Start(Engine::FadeTo(overlay, 1, AnimationTime));
  }
  // Each step restarts the two seconds. If the earlier wait went on, it would hide the text in the
  // middle of the countdown.
  _adsBreak.Cancel();
  _adsBreak.Start(HideAdsBreakView());
}

Engine::Task<> GameplayScreen::HideAdsBreakView() {
  co_await GetScene().GetLoop().RealTime().Delay(AdsBreakTime);
  // Must come before ShowTip, which reads this object to decide whether the hint or the tip may
  // return.
  Object().Get("ads-break").SetActive(false);
  Object().Get("ads-break-overlay").SetActive(false);
  ShowTip();
}

}  // namespace Tilvane
