/*
 * Shows the state of a round through small systems that work on the same two worlds and their
 * event queues. Their Update methods read what has been queued, then change a view, play feedback,
 * queue a further event or report to the observer. A judged word passes through twice: as a logic
 * event with the verdict, and as a view event once it has settled. Work that must wait for the
 * view, such as the report of a win, hangs on the second. Records that a system keeps in the view
 * world are added in Initialize, before anything reads them by index 0.
 */
#include "Features/Modes/Trivia/ViewSystems/FeedbackViewSystems.h"

#include <cmath>

#include "Engine/Scene/Scene.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Economy/Currency/CurrencyRVButton.h"
#include "Features/Modes/Trivia/TriviaModeConstants.h"
#include "Features/Puzzle/Boosters/BoostersPanelView.h"

namespace Tilvane::Trivia {

using enum GameCommunicationStates;

// --- The state of the game ---

void GameStateViewSystem::Initialize() {
  const TriviaGameStateEntity& game = _logic.Game();
  // The order of the hearts matters later: those below HealthAmount count as kept and the rest as
  // lost.
  for (int i = 0; i < game.MaxHealthAmount; ++i) {
    TriviaModeHealthView& heart = _screen.CreateHealthView(_viewContext.Templates);
    _created.emplace_back(heart);
    _view.HealthViewEntities.Add({&heart});
  }
  _screen.LevelInfo().Initialize(
      game.IsRandomLevel ? GetLocalizedString(TriviaModeConstants::RandomLevel)
                         : GetLocalizedString(TriviaModeConstants::Level, int{game.CurrentLevel}));
  _screen.ProgressBar().Initialize(game.LevelProgress, game.MaxLevelProgress);
}

void GameStateViewSystem::Update() {
  for (const auto& entry : _logic.GameStateEventQueue) HandleGameState(entry.Event);
  for (const auto& entry : _logic.ResourceEventQueue) HandleResourceEvent(entry.Event);
  // Logic events go before view events, so that a word is counted into _tilesInFlight before it
  // can be counted out.
  for (const auto& entry : _logic.TileEventQueue) HandleTileEvent(entry.Event);
  for (const auto& entry : _view.TileViewEventQueue) HandleTileViewEvent(entry.Event);
}

void GameStateViewSystem::HandleGameState(GameState state) {
  if (state == GameState::Initialized) Report(OnGameInitialized);
  if (state != GameState::AdHealth) return;
  // With three hearts and HealthAmount 1, only the first one plays the animation.
  for (const auto& heart : _view.HealthViewEntities | std::views::take(_logic.Game().HealthAmount)) {
    heart.HealthView->PlayRestoreHealthAnimation();
  }
  // Opens the latch in CheckGameState again, so that a later win or loss of the continued round
  // can be reported.
  _logic.Game().IsFinishFlowRunning = false;
}

void GameStateViewSystem::HandleResourceEvent(ResourceEvent event) {
  switch (event) {
    case ResourceEvent::OnHintResourcePurchaseSuccess: return Report(OnGameHintPurchaseSuccess);
    case ResourceEvent::OnHintSpendBalanceSuccess: return Report(OnGameHintSpendSuccess);
    case ResourceEvent::OnHintSpendFailed: return Report(OnGameShopRequested);
    default: return;
  }
}

// The progress bar moves at the verdict, while the hearts wait for the view event in
// HandleTileViewEvent. Right and wrong words both count as in flight, since either may be the one
// that ends the round.
void GameStateViewSystem::HandleTileEvent(TriviaTileEvent event) {
  if (event == TriviaTileEvent::OnTileConsumed)
    _screen.ProgressBar().SetProgress(_logic.Game().LevelProgress);
  if (event == TriviaTileEvent::OnTileConsumed || event == TriviaTileEvent::OnTileConsumeFailed)
    ++_tilesInFlight;
}

void GameStateViewSystem::HandleTileViewEvent(TriviaTileViewEvent event) {
  if (event == TriviaTileViewEvent::OnTileConsumeFailed) {
    // With three hearts and HealthAmount 2, the call goes to the third. At HealthAmount 1 it goes
    // to the second and third, so a heart lost earlier gets it again.
    for (const auto& heart : _view.HealthViewEntities | std::views::drop(_logic.Game().HealthAmount)) {
      heart.HealthView->PlayLoseHealthAnimation();
    }
  } else if (event != TriviaTileViewEvent::OnTileConsumeFinished) {
    return;
  }
  // With two words in flight the first to settle leaves 1 and checks nothing; the second reaches 0
  // and checks. This needs one view event for each verdict, or the count would not come back to 0.
  if (--_tilesInFlight == 0) CheckGameState();
}

void GameStateViewSystem::CheckGameState() {
  TriviaGameStateEntity& game = _logic.Game();
  if (game.State != GameState::Lose && game.State != GameState::Win) return;
  // The exchange sets the flag and returns its old value, so one ending is reported once even if
  // more words settle after it.
  if (std::exchange(game.IsFinishFlowRunning, true)) return;
  Report(game.State == GameState::Win ? OnGameWon : OnGameLost);
}

// --- Ad breaks ---

void AdBreakViewSystem::Initialize() {
  // The record has to exist before SetState, which reaches it through AdBreak().
  _view.AdBreakViewEntities.Add({.AdBreakView = &_screen.AdBreakView(),
                                 .AdBreakDelayTime = _logicContext.RemoteConfig.AdBreakDelayTime});
  SetState(TriviaAdBreakState::Disabled);
  // The callback only queues the request; Update decides whether it starts a countdown.
  _requested = Observer().OnAdBreakRequested.Subscribe(
      [this] { _view.AdBreakViewEventQueue.Add(TriviaAdBreakViewEvent::OnAdBreakRequested); });
}

void AdBreakViewSystem::Update() {
  // Time left above 0 is what marks a countdown as running.
  if (AdBreak().AdBreakDelayTimeLeft > 0) HandleEnabledAdBreak();
  for (const auto& entry : _view.AdBreakViewEventQueue) HandleAdBreakEvent(entry.Event);
  for (const auto& entry : _view.TileViewEventQueue) {
    if (entry.Event == TriviaTileViewEvent::OnTileConsumeFinished) Report(OnGameAdRequested);
  }
}

void AdBreakViewSystem::HandleEnabledAdBreak() {
  if (!Observer().IsTableFree()) {
    // No OnAdBreakFinished is queued on this path, and it is the handling of that event that sends
    // the report.
    AdBreak().AdBreakDelayTimeLeft = 0;
    return SetState(TriviaAdBreakState::Disabled);
  }
  // The last step may go below 0: 0.01 seconds left less a frame of 0.02 gives -0.01. The finished
  // event then sets it back to 0.
  AdBreak().AdBreakDelayTimeLeft -= static_cast<float>(_screen.GetScene().GetLoop().DeltaTime());
  if (AdBreak().AdBreakDelayTimeLeft > 0) return ShowTimeLeft();
  _view.AdBreakViewEventQueue.Add(TriviaAdBreakViewEvent::OnAdBreakFinished);
}

void AdBreakViewSystem::HandleAdBreakEvent(TriviaAdBreakViewEvent event) {
  TriviaAdBreakViewEntity& adBreak = AdBreak();
  // A request during a running countdown is ignored, so it can't start the time anew.
  if (event == TriviaAdBreakViewEvent::OnAdBreakRequested &&
      adBreak.AdBreakState == TriviaAdBreakState::Disabled) {
    adBreak.AdBreakDelayTimeLeft = adBreak.AdBreakDelayTime;
    ShowTimeLeft();
    SetState(TriviaAdBreakState::Enabled);
    _view.AdBreakViewEventQueue.Add(TriviaAdBreakViewEvent::OnAdBreakShown);
  } else if (event == TriviaAdBreakViewEvent::OnAdBreakFinished) {
    adBreak.AdBreakDelayTimeLeft = 0;
    SetState(TriviaAdBreakState::Disabled);
    // The round may have ended during the countdown; then the break closes without a report.
    if (IsPlaying()) Report(OnGameAdBreakFinished);
  }
}

// The state in the record and the visibility of the view change together here, so go through this
// method rather than setting either alone.
void AdBreakViewSystem::SetState(TriviaAdBreakState state) {
  _view.AdBreakStateAssociatedCollector.SetState({}, AdBreak().AdBreakState, state);
  AdBreak().AdBreakView->SetAdBreakEnabled(state == TriviaAdBreakState::Enabled);
}

void AdBreakViewSystem::ShowTimeLeft() {
  // Rounds up, so 2.1 seconds show as 3 and the last 0.4 still show as 1.
  const int seconds = static_cast<int>(std::ceil(AdBreak().AdBreakDelayTimeLeft));
  AdBreak().AdBreakView->SetAdBreakTimerLabel(GetLocalizedString(TriviaModeConstants::AdsBreakText, seconds));
}

// --- Hints ---

void ResourceViewSystem::Initialize() {
  const TriviaModeResourceButtonPanel& panel = _screen.ResourceButtonPanel();
  // UpdateResourceButtons reads this record at index 0, so it is added before the first call
  // below.
  _view.ResourceViewEntities.Add({&panel.HintButton(), &panel.RvButton()});
  _hintClick = panel.HintButton().OnBoosterUsed.Subscribe(
      [this](BoosterType) { _logic.ResourceEventQueue.Add(ResourceEvent::OnHintButtonClicked); });
  _rvClick = panel.RvButton().Button().Clicked.Subscribe([this] { Report(OnGameRvRequested); });
  UpdateResourceButtons();
}

void ResourceViewSystem::Update() {
  // The kind of event doesn't matter: the buttons are built afresh from the current resources.
  if (_logic.ResourceEventQueue.Count() > 0) UpdateResourceButtons();
}

void ResourceViewSystem::UpdateResourceButtons() {
  const TriviaResourceEntity& resources = _logic.Resources();
  // An empty stock turns the same button into an offer at HintCost.
  const auto state =
      resources.HintAmount > 0 ? BoosterState::Available : BoosterState::PurchasableWithCurrency;
  _view.ResourceViewEntities[0].ColorHintButtonView->Show(
      {{BoosterType::ShowColorHint, state, resources.HintAmount, resources.HintCost}});
}

// Finds the colours through the category named in the event: its style handle leads to the style
// setting in the view world. The category must therefore have taken a style before one of its
// words is hinted.
void HintViewSystem::Update() {
  for (const auto& [event, data] : _logic.TileEventQueue) {
    if (event != TriviaTileEvent::OnTileHintRequested) continue;
    const StyleHandle style = _logic.CategoryEntities[data.CategoryID].AssociatedStyleSettingID;
    ViewOf(data.TileID).TileView->Animator().SetHintColor(_view.CategoryStyleEntities[style].StyleSetting);
  }
}

// --- Sounds and haptics ---

namespace {

struct Feedback {
  SfxPresetId sound;
  HapticsType haptics;
};

// The one table behind both sound and haptics, which keeps the two in step for an event. It calls
// play once for each matching entry, so two words judged in the same frame play twice. The caller
// picks the half of the pair it needs.
void ForEachFeedback(const TriviaLogicWorld& logic, const TriviaViewWorld& view, const auto& play) {
  const auto on = [&](const auto& queue, auto event, Feedback feedback) {
    for (const auto& entry : queue) {
      if (entry.Event == event) play(feedback);
    }
  };
  using enum SfxPresetId;
  using enum HapticsType;
  on(logic.TileEventQueue, TriviaTileEvent::OnTileConsumed, {ValidationProccess, LightImpact});
  // Taken from the logic queue, so it plays at the verdict and doesn't wait for the word to be
  // back on the field.
  on(logic.TileEventQueue, TriviaTileEvent::OnTileConsumeFailed, {TileDrop, RigidImpact});
  on(logic.TileEventQueue, TriviaTileEvent::OnTileHintRequested, {HintUse, MediumImpact});
  on(view.TileViewEventQueue, TriviaTileViewEvent::OnTileBeginDrag, {TilePickUp, Selection});
  on(view.CategoryViewEventQueue, TriviaCategoryViewEvent::OnCategoryShowStarted, {PopupOpened, LightImpact});
}

}  // namespace

void AudioViewSystem::Update() {
  ForEachFeedback(_logic, _view, [this](Feedback feedback) { _viewContext.SfxPlayer.Play(feedback.sound); });
}

void HapticViewSystem::Update() {
  ForEachFeedback(_logic, _view,
                  [this](Feedback feedback) { _viewContext.HapticProvider.Play(feedback.haptics); });
}

// --- Auto-complete ---

void CheatViewSystem::Initialize() {
  // Cheat() reads element 0, so the record must be there before the first Update.
  _view.CheatViewEntities.Add({.IsAutoCompleteEnabled = _logicContext.CheatData.AutoCompleteEnabled});
  _screen.CheatView().Object().SetActive(true);
  _click = _screen.CheatView().AutoCompleteButtonClicked().Subscribe(
      [this] { _view.CheatEventQueue.Add(TriviaCheatEvent::OnCheatButtonClicked); });
}

void CheatViewSystem::Update() {
  // Each click flips the switch, so only an odd count changes it: two clicks in one frame cancel
  // out, three act as one.
  if (_view.CheatEventQueue.Count() % 2 == 1) Cheat().IsAutoCompleteEnabled = !Cheat().IsAutoCompleteEnabled;
  // Frees the way for the next request before it is checked below, so a new word can follow in the
  // same update.
  for (const auto& entry : _view.TileViewEventQueue) {
    using enum TriviaTileViewEvent;
    if (entry.Event == OnTileConsumeFinished || entry.Event == OnTileConsumeFailed)
      Cheat().IsConsumeInFlight = false;
  }
  if (Cheat().IsAutoCompleteEnabled && !Cheat().IsConsumeInFlight && IsPlaying()) TryRequestConsume();
}

// Requests the first active word that can be placed, with its own category as the target, which
// makes the answer right. If none qualifies, the flag stays false and the next update searches
// again.
void CheatViewSystem::TryRequestConsume() {
  for (const TileHandle tile : _logic.Tiles(TriviaTileState::Active)) {
    const CategoryHandle category = _logic.TileEntities[tile].TriviaCategoryID;
    // The rules may have opened a card that its view doesn't show as active yet, so both states
    // must agree.
    const bool isCardOpen = _logic.CategoryEntities[category].CategoryState == TriviaCategoryState::Active &&
                            ViewOf(category).PreviousCategoryViewState == TriviaCategoryState::Active;
    const TriviaTileViewEntity& view = ViewOf(tile);
    // Leaves out words whose view isn't active on the field or can't be touched at the moment.
    const bool isOnField =
        view.PreviousTileViewState == TriviaTileState::Active && view.TileView->IsInteractable();
    if (!isCardOpen || !isOnField) continue;
    _logic.TileEventQueue.Add(TriviaTileEvent::OnTileConsumeRequested, {tile, category, _logic.Game().State});
    Cheat().IsConsumeInFlight = true;
    return;
  }
}

}  // namespace Tilvane::Trivia
