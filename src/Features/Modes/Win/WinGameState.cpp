/*
 * Fills the win screen after a default level and starts the next one. The user's record already
 * points at the level to play next, so the won level's number is derived from it. The map comes
 * last, since the screen shrinks its results to fit above it.
 */
#include "Features/Modes/Win/WinGameState.h"

#include "Features/Meta/LevelMap/LevelMapView.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Features/Modes/WinCount/WinReport.h"

namespace Tilvane {

Engine::Task<> WinGameState::InitWinScreen(WinScreenView& screen) {
  const bool isRandom = _user.IsRandomLevel();
  // With 13 as the map's last level number, the win was level 12; on a random level 13 itself is
  // used.
  const int completed = _user.LastLevelInMapNumber() - (isRandom ? 0 : 1);
  screen.InitializeClassic(
      GetWinScreenData(GetLevelCompletedLabel(completed, isRandom),
                       _playButtons.GetPlayButtonSetupContainer(_user.LevelNumInMap(), GetNextLevelData(),
                                                                LevelType::Default, false)));
  screen.InitBooks(Report().book);
  if (Payload().isHardLevel && !isRandom && Report().book.id.empty()) {
    screen.EnableLevelModificatorForCurrentLevel(LevelModificatorType::Hard);
  }
  co_await ShowLevelMap(screen, completed);
}

Engine::Task<> WinGameState::ShowLevelMap(WinScreenView& screen, int completedLevel) {
  LevelMapView* map =
      co_await _levelMap->InitializeLevelMapView(completedLevel, screen.Object().Get("table"));
  if (map) screen.MakeRoomFor(map->Object());
  if (!map || _user.IsRandomLevel()) co_return;
  auto nextLook = co_await _levelMap->GetLevelMapSetting(_user.LevelNumInMap());
  // Started on the map's own scope and not awaited, so the rest of the entry doesn't wait for the
  // animation.
  map->Object().Work().Start(map->PlayCompleteLevelAnimationAsync(std::move(nextLook)));
}

Engine::Task<> WinGameState::OnNextLevelButtonClick() {
  if (!co_await WaitUntilAvailable(_user.LevelNumInMap()) || CheckContentEnd()) co_return;
  _user.ResetLevelAttempts();
  TryShowWinInterstitial();
  _notifier.RequestCoreGame(GetNextLevelPayload(_user.LevelNumInMap(), GetNextLevelData()));
}

}  // namespace Tilvane
