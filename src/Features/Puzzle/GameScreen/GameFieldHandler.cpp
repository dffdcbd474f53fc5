#include "Features/Puzzle/GameScreen/GameFieldHandler.h"

#include <algorithm>
#include <cmath>

#include "Features/Puzzle/Board/TilePicture.h"

namespace Tilvane {

namespace {

constexpr float BeforeExtraPhase = 0.8f;
constexpr float TimeForWaitAnimations = 0.5f;  // after a move, before an ad

// While a row lights up, the player may go on with the others. What moves tiles by itself comes first.
bool IsInTheWay(const BoardEvent& event) {
  return !std::holds_alternative<TilesSwapped>(event) && !std::holds_alternative<TileFlipped>(event) &&
         !std::holds_alternative<RowCompleted>(event) && !std::holds_alternative<TilesHinted>(event) &&
         !std::holds_alternative<CategoryHinted>(event) && !std::holds_alternative<CipherWordRevealed>(event);
}

}  // namespace

void GameFieldHandler::Initialize(GameplayScreen& screen, BoardModel& board) {
  _screen = &screen;
  _board = &board;
  _tiles.emplace(board, screen.Field(), _templates, _sounds, _haptics);
  _drag.emplace(board, screen.Field(), *_tiles, _sounds, _haptics);
  _boosters.emplace(board, _hints.user, _hints.cipherWords, _hints.configs, _hints.currency, _hints.random);
  _connections.push_back(_drag->OnTileViewCollectEndDragEvent.Subscribe(
      [this](Coordinates dragged, Coordinates target) { Start(_board->Swap(dragged, target)); }));
  _connections.push_back(_drag->TileViewEndPointerClickEvent.Subscribe(
      [this](Coordinates place) { Start(_board->Flip(place)); }));
  _connections.push_back(
      screen.Boosters().OnBoosterUsed.Subscribe([this](BoosterType type) { UseBooster(type); }));
  if (const std::string hinted = board.HintedCategory(); !hinted.empty()) {
    const Tile& tile = *std::ranges::find(board.Level().tileData, hinted, &Tile::category);
    Announce(CategoryHinted{hinted, tile.isPictureCategory && !board.Level().textLevel});
  }
  UpdateBoosterView();
  StartTimers();
}

// --- Time ---

void GameFieldHandler::StartTimers() {
  UserDataProvider& user = _hints.user;
  _connections.push_back(
      _loop.During(Engine::Phase::Update).Subscribe([this, last = _loop.GameTime().Now()]() mutable {
        const double now = _loop.GameTime().Now();
        const auto seconds = static_cast<float>(now - std::exchange(last, now));
        if (_pauses.IsAny()) return;
        _timer.Update(seconds);
        _limitationTimer.Update(seconds);
      }));
  for (Timer* timer : {&_timer, &_limitationTimer}) {
    _connections.push_back(timer->SaveTimersEvent.Subscribe([&user] { user.Save(); }));
  }
  _connections.push_back(
      _timer.TimeEvent.Subscribe([&user](float time) { user.UpdateLevelTime(time, false); }));
  _connections.push_back(_limitationTimer.TimeEvent.Subscribe([this, &user](float time) {
    user.UpdateLimitationTime(time, false);
    _screen->UpdateLimitations(_board->Level());
    _loop.RequestFrame(std::fmod(_board->Level().LimitationTimeLeft(), 1.0f));  // for the next second shown
    if (!_board->Level().IsTimerEnded()) return;
    _limitationTimer.DeactivateTimer();
    _drag->ForceDropDraggingTile();
    FailedLevel();
  }));
  const Record::LevelData& level = _board->Level();
  _timer.ActivateTimer(static_cast<float>(user.LevelTime()));
  if (level.IsTimerEnabled() && !level.IsTimerInfinite()) {
    _limitationTimer.ActivateTimer(level.limitationTimePassed);
  }
}

void GameFieldHandler::OnContinueFailedLevel() {
  _screen->UpdateLimitations(_board->Level());
  _limitationTimer.ActivateTimer();
}

// --- Hints ---

void GameFieldHandler::UseBooster(BoosterType type) {
  if (IsInProcess()) return;
  BoosterController::Answer answer = _boosters->Use(type);
  if (answer.next == BoosterController::Answer::Next::Play) {
    ++HintUsed[type];
    _sounds.Play(SfxPresetId::HintUse);
    _haptics.Play(HapticsType::MediumImpact);
    OnHintUsed(type);
    Start(std::move(answer.events));
  }
  UpdateBoosterView();
}

void GameFieldHandler::UpdateBoosterView() {
  std::vector<BoosterController::Button> buttons = _boosters->Buttons();
  for (BoosterController::Button& button : buttons) {
    // There is no video and no shop yet to bring more of them.
    if (button.state != BoosterState::Available) button.state = BoosterState::Unavailable;
  }
  _screen->Boosters().Show(buttons);
}

// --- Moves ---

void GameFieldHandler::Start(std::vector<BoardEvent> events) {
  if (events.empty()) return;
  const bool isWon = std::holds_alternative<LevelCompleted>(events.back());
  if (_board->IsLastCategoryComplete()) _limitationTimer.DeactivateTimer();
  if (isWon) _timer.DeactivateTimer();
  _work.Start(Play(std::move(events)));
  if (isWon) LevelWon();
}

Engine::Task<> GameFieldHandler::Play(std::vector<BoardEvent> events) {
  auto block = std::ranges::any_of(events, IsInTheWay) ? _drag->Block() : nullptr;
  for (const BoardEvent& event : events) {
    if (std::holds_alternative<ExtraPhaseStarted>(event)) co_await _loop.GameTime().Delay(BeforeExtraPhase);
    std::visit([this](const auto& told) { Announce(told); }, event);
    co_await _tiles->Play(event);
  }
  UpdateBoosterView();
  const bool isWon = std::holds_alternative<LevelCompleted>(events.back());
  if (isWon) CompleteLevel();
  block.reset();
  if (!OnAdsTriggerAfterSwap) co_return;
  co_await _loop.GameTime().Delay(TimeForWaitAnimations);
  co_await OnAdsTriggerAfterSwap(isWon);
}

void GameFieldHandler::Announce(const RowCompleted& event) {
  AnnounceCategory(event.category, event.completedCategories, false);
}

void GameFieldHandler::Announce(const PictureRowMerged& event) {
  AnnounceCategory(event.category, event.completedCategories, false);
}

void GameFieldHandler::AnnounceCategory(const std::string& category, int completed, bool isExtraCategory) {
  const Record::LevelData& level = _board->Level();
  _screen->UpdateCategoryCountView(completed, level, isExtraCategory);
  if (_board->HintedCategory().empty()) _screen->OnCompleteHintedCategory();
  CompleteCategory(category, completed == level.CategoryCountWithExtra());
}

void GameFieldHandler::Announce(const ExtraPhaseStarted&) {
  const Record::LevelData& level = _board->Level();
  _screen->UpdateCategoryCountView(level.categoryCount, level, true);
  OpenExtraCategoryView();
}

void GameFieldHandler::Announce(const ExtraCategoryCompleted&) {
  AnnounceCategory(_board->Level().extraCategory, _board->Level().CategoryCountWithExtra(), true);
}

void GameFieldHandler::Announce(const CategoryHinted& event) {
  _screen->UpdateCategoryHintView(event.category, GetColorCategoryData(_board->Level(), event.category),
                                  event.isPictureCategory ? GetPictureLevelSprite(event.category) : "");
}

}  // namespace Tilvane
