/*
 * Turns drags, taps and boosters into calls on the board model, and the events it returns into
 * animations, sounds and signals. The model changes first; Start then launches a coroutine that
 * shows the events in order, after those of earlier actions. Announcements made along the way
 * update the counters and finally end the level. Alongside, two clocks run on game time: one for
 * the time played, one for the level's limit. Initialize must come before the other calls that use
 * the board or its views.
 */
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"

#include <algorithm>
#include <cmath>

#include "Features/Puzzle/Board/CategoryName.h"
#include "Features/Puzzle/Board/TilePicture.h"

namespace Tilvane {

namespace {

constexpr float SwapTime = 0.25f;                     // until the rows are validated
constexpr float TimeForWaitPictureAnimations = 0.8f;  // until the extra phase opens
constexpr float ActivateExtraCategoryHapticDelay = 1;
constexpr float TimeForWaitAnimations = 0.5f;  // after a swap, before an ad
constexpr float TimeForWin = 1.5f;

template <class... Kinds>
bool Is(const BoardEvent& event) {
  return (std::holds_alternative<Kinds>(event) || ...);
}

// A swap blocks input until it is processed. A flip or a hint does so only when it changes where tiles lie or
// may go.
bool BlocksInput(const BoardEvent& event) {
  return Is<TilesSwapped, PictureRowMerged, ExtraPhaseStarted, LevelCompleted>(event);
}

}  // namespace

void GameFieldHandler::Initialize(const FieldContainer& container) {
  GameplayScreen& screen = container.gameplayScreen;
  BoardModel& board = container.board;
  _screen = &screen;
  _board = &board;
  _levelType = container.levelType;
  // The board may already be in its extra phase when it is handed over.
  _isDefaultCategory = !board.IsExtraCategoryStarted();
  _tiles.emplace(board, screen.Field(), _templates, _sounds, _haptics);
  // The drag view works on the tile views, so those have to be created first.
  _drag.emplace(board, screen.Field(), *_tiles, _sounds, _haptics);
  _boosters.emplace(_hints, BoosterFlow::Level{board, screen.Boosters(), _pauses, _levelType, container.level,
                                               container.levelStatus});
  _connections.push_back(_drag->OnTileViewCollectEndDragEvent.Subscribe(
      [this](Coordinates dragged, Coordinates target) { Swap(dragged, target); }));
  _connections.push_back(_drag->TileViewEndPointerClickEvent.Subscribe(
      [this](Coordinates place) { Start(_board->Flip(place)); }));
  _connections.push_back(
      screen.Boosters().OnBoosterUsed.Subscribe([this](BoosterType type) { UseBooster(type); }));
  // A board can arrive with a hint already given, so its plate is put up again. The category's
  // first tile tells whether it is a picture category; at least one such tile must exist.
  if (const std::string hinted = board.HintedCategory(); !hinted.empty()) {
    const Tile& tile = *std::ranges::find(board.Level().tileData, hinted, &Tile::category);
    Announce(CategoryHinted{hinted, tile.isPictureCategory && !board.Level().textLevel});
  }
  UpdateBoosterView();
  StartTimers();
}

AnalyticsCategoryType GameFieldHandler::GetCategoryType(const std::string& categoryName) const {
  // Once the extra phase has opened, the name no longer matters.
  if (!_isDefaultCategory) return AnalyticsCategoryType::Extra;
  return _board->IsCategoryDoubleSided(categoryName) ? AnalyticsCategoryType::DoubleSided
                                                     : AnalyticsCategoryType::Standard;
}

// --- The end of the level ---

void GameFieldHandler::OnCompleteLevel() {
  // No events means that there was nothing to skip, so neither signal is raised.
  if (_board->Skip().empty()) return;
  LevelWon();
  FinishLevel();
}

void GameFieldHandler::FinishLevel() {
  // Held in a member rather than a local, so that input stays blocked after this call.
  _finalBlock = _drag->Block();
  const bool isSolved = _board->Level().IsLevelComplete();  // and not skipped
  const Engine::Pictures& pictures = _screen->GetScene().Resources().pictures;
  // A skipped level passes on empty data instead of a solved board.
  _completedLevel.SetLevelData(isSolved ? ViewCompleteLevelDataMapper::Map(*_board, _levelType, pictures)
                                        : ViewCompletedLevelData());
  _work.Start(ClearBannersLater());
  CompleteLevel();
}

Engine::Task<> GameFieldHandler::ClearBannersLater() {
  co_await _loop.GameTime().Delay(TimeForWin);
  _tiles->ClearBanners();
}

void GameFieldHandler::OnResetLevel() {
  if (_board->IsClosed()) return;
  _finalBlock = _drag->Block();
  _screen->UpdateCategoryCountView(_board->Level().CompletedTotalCategoryCount(), _board->Level(),
                                   !_isDefaultCategory);
  _tiles->ClearBanners();
  _board->Reset();
  _user.UpdateLevelTime(0, true);
}

// --- Time ---

void GameFieldHandler::StartTimers() {
  _connections.push_back(
      _loop.During(Engine::Phase::Update).Subscribe([this, last = _loop.GameTime().Now()]() mutable {
        const double now = _loop.GameTime().Now();
        // The last time moves on even when UpdateTimers returns early, so a pause isn't added to
        // the clocks afterwards. Going from 10.0 to 10.25 passes on 0.25 seconds.
        UpdateTimers(static_cast<float>(now - std::exchange(last, now)));
      }));
  for (Timer* timer : {&_timer, &_limitationTimer}) {
    _connections.push_back(timer->SaveTimersEvent.Subscribe([this] { _user.Save(); }));
  }
  _connections.push_back(
      _timer.TimeEvent.Subscribe([this](float time) { _user.UpdateLevelTime(time, false); }));
  _connections.push_back(_limitationTimer.TimeEvent.Subscribe([this](float time) {
    _board->UpdateLimitationTime(time);
    _screen->UpdateLimitations(_board->Level());
    // With 12.3 seconds left, the frame is requested for 0.3 seconds from now.
    _loop.RequestFrame(std::fmod(_board->Level().LimitationTimeLeft(), 1.0f));  // for the next second shown
    if (!_board->Level().IsTimerEnded()) return;
    // Stopping the clock first keeps the next frames from reporting the failure again. A tile
    // still in the player's hand is dropped before listeners hear of it.
    _limitationTimer.DeactivateTimer();
    _drag->ForceDropDraggingTile();
    FailedLevel();
  }));
  _timer.ActivateTimer(static_cast<float>(_user.LevelTime()));
  StartLimitationTimer();
}

void GameFieldHandler::StartLimitationTimer() {
  const Record::LevelData& level = _board->Level();
  if (level.IsTimerEnabled() && !level.IsTimerInfinite()) {
    // Continues from the time already used, both for a resumed level and after a failure.
    _limitationTimer.ActivateTimer(level.limitationTimePassed);
  }
}

void GameFieldHandler::UpdateTimers(float seconds) {
  if (_pauses.IsAny() || _board->IsClosed() || _board->IsLevelComplete()) return;
  _timer.Update(seconds);
  // During the last category the play time still counts, but the limit stands still.
  if (!IsCountdownRunning()) return;
  _limitationTimer.Update(seconds);
  CountdownTick(seconds);
}

bool GameFieldHandler::IsCountdownRunning() const {
  return !_pauses.IsAny() && !_board->IsClosed() && !_board->IsLastCategoryComplete();
}

void GameFieldHandler::OnContinueFailedLevel() {
  _screen->UpdateLimitations(_board->Level());
  // The clock was switched off when time ran out, so it has to be started again.
  StartLimitationTimer();
}

// --- Hints ---

void GameFieldHandler::UseBooster(BoosterType type) {
  if (_board->IsLevelComplete()) return;
  // The countdown also runs during a move, so more time can't wait for its end.
  if (!_drag->IsInteractable() && type != BoosterType::PictureTimerHint)
    return _nextBooster.Start(UseBoosterAfterBlock(type));
  std::optional<Events> events = _boosters->Use(type);
  // No value means that the booster wasn't used, so nothing is counted. An empty list is still a
  // use, although Start then has nothing to play.
  if (!events) return;
  ++HintUsed[type];
  ++_hintsUsedBeforeComplete;
  _sounds.Play(SfxPresetId::HintUse);
  _haptics.Play(HapticsType::MediumImpact);
  OnHintUsed(type);
  Start(std::move(*events));
}

Engine::Task<> GameFieldHandler::UseBoosterAfterBlock(BoosterType type) {
  co_await _loop.Until([this] { return _drag->IsInteractable(); });
  // Going through UseBooster again repeats its checks, since the level may have been completed
  // during the wait.
  UseBooster(type);
}

void GameFieldHandler::SetPictureLevelTimer(IPictureLevelTimer* timer) {
  _boosters->SetPictureLevelTimer(timer);
  UpdateBoosterView();
}

// --- Moves ---

void GameFieldHandler::Swap(Coordinates dragged, Coordinates target) {
  // Ordinary rows are validated 0.25 seconds after the swap has been shown; in the extra phase
  // this wait is left out.
  const float validationDelay = _board->IsExtraCategoryStarted() ? 0 : SwapTime;
  Start(_board->Swap(dragged, target), validationDelay);
}

void GameFieldHandler::Start(Events events, float validationDelay) {
  if (events.empty()) return;
  // LevelCompleted is looked for only at the end of the list, here and in Play. The signal is
  // raised before the coroutine starts, so the win doesn't depend on the animations.
  if (Is<LevelCompleted>(events.back())) LevelWon();
  _work.Start(Play(std::move(events), validationDelay));
}

// The first event is the player's action, shown at once. What follows from it waits for earlier actions.
Engine::Task<> GameFieldHandler::Play(Events events, float validationDelay) {
  auto block = std::ranges::any_of(events, BlocksInput) ? _drag->Block() : nullptr;
  std::shared_ptr<void> showing = std::make_shared<int>();
  // The token stands for this action being shown. Each action keeps a weak reference to its
  // predecessor's token and leaves its own for the next: of A, B and C, B waits for A and C for B.
  // The first finds an empty reference, which counts as expired.
  const std::weak_ptr<void> earlier = std::exchange(_lastAction, showing);
  const bool isWon = Is<LevelCompleted>(events.back());

  co_await Show(events.front());
  if (validationDelay > 0) co_await _loop.GameTime().Delay(validationDelay);
  // Later actions may already have shown their first event, but their consequences must not
  // overtake those of this one.
  co_await _loop.Until([&] { return earlier.expired(); });
  for (const BoardEvent& event : std::span(events).subspan(1)) {
    if (Is<ExtraPhaseStarted>(event) && !isWon) block.reset();  // its banner needs no waiting for
    co_await Show(event);
  }
  // The boosters are brought up to date before input opens again.
  UpdateBoosterView();
  block.reset();
  // Released before the ad, so that the next action's events don't wait for it.
  showing.reset();

  if (!Is<TilesSwapped>(events.front()) || !OnAdsTriggerAfterSwap) co_return;
  co_await _loop.GameTime().Delay(TimeForWaitAnimations);
  // The level may have been closed during the delay.
  if (!_board->IsClosed()) co_await OnAdsTriggerAfterSwap(_board->IsLevelComplete());
}

Engine::Task<> GameFieldHandler::Show(const BoardEvent& event) {
  // The event's type picks the matching Announce overload; those with an empty body need no
  // announcement.
  const auto announce = [&] { std::visit([this](const auto& told) { Announce(told); }, event); };
  if (Is<ExtraPhaseStarted>(event)) {
    _tiles->PlayHapticWithDelay(HapticsType::Warning, ActivateExtraCategoryHapticDelay);
    // The haptic was scheduled for 1 second from now, so it comes about 0.2 seconds after this
    // wait ends.
    co_await _loop.GameTime().Delay(TimeForWaitPictureAnimations);
  }
  if (const auto* row = std::get_if<RowCompleted>(&event))
    co_await _tiles->ScaleAndMoveTilesForPictureLevels(row->row);
  // A row counts as its painting begins, the extra category when it is painted.
  if (!Is<ExtraCategoryCompleted>(event)) announce();
  co_await _tiles->Play(event);
  if (Is<ExtraCategoryCompleted>(event)) announce();
}

void GameFieldHandler::Announce(const RowCompleted& event) {
  AnnounceCategory(event.category, event.completedCategories, false);
}

void GameFieldHandler::Announce(const PictureRowMerged& event) {
  AnnounceCategory(event.category, event.completedCategories, false);
  // Reset only after CompleteCategory has been raised, so its listeners can still read how many
  // hints this category took.
  _hintsUsedBeforeComplete = 0;
}

void GameFieldHandler::AnnounceCategory(const std::string& category, int completed, bool isExtraCategory) {
  const Record::LevelData& level = _board->Level();
  _screen->UpdateCategoryCountView(completed, level, isExtraCategory);
  if (_board->HintedCategory().empty()) _screen->OnCompleteHintedCategory();
  // With four ordinary categories and an extra one, the fourth is not the last; the fifth is.
  const bool isLast = completed == level.CategoryCountWithExtra();
  // Listeners hear of the category before FinishLevel raises CompleteLevel.
  CompleteCategory(category, isLast);
  if (isLast) FinishLevel();  // while the row is still being painted
}

void GameFieldHandler::Announce(const ExtraPhaseStarted&) {
  const Record::LevelData& level = _board->Level();
  _screen->UpdateCategoryCountView(level.categoryCount, level, true);
  // Changed before the signal, so that listeners asking for the category type already get the
  // extra one.
  _isDefaultCategory = false;
  OpenExtraCategoryView();
}

void GameFieldHandler::Announce(const ExtraCategoryCompleted&) {
  // The event carries no name or count, so both come from the level. Passing the full count makes
  // this the last category, which ends the level.
  AnnounceCategory(_board->Level().extraCategory, _board->Level().CategoryCountWithExtra(), true);
}

void GameFieldHandler::Announce(const CategoryHinted& event) {
  const Engine::Pictures& pictures = _screen->GetScene().Resources().pictures;
  _screen->UpdateCategoryHintView(
      GetShownCategoryName(_board->Level(), event.category),
      GetColorCategoryData(_board->Level(), event.category),
      event.isPictureCategory ? GetPictureLevelSprite(pictures, event.category) : "");
}

}  // namespace Tilvane
