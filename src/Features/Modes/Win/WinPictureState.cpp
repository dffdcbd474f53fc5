/*
 * Fills the win screen after a picture level and leads to the next one. The place in the picture
 * sequence has already moved on, so the won level's number is one less. The next level's data can
 * be missing: the play button is then set up without it, and a tap ends in the main menu instead
 * of a game.
 */
#include "Features/Modes/Win/WinPictureState.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Modes/Win/WinScreenView.h"

namespace Tilvane {

Engine::Task<> WinPictureState::InitWinScreen(WinScreenView& screen) {
  const std::optional<LevelInfo> next = _pictureLevels->TryGetLevelData();
  screen.InitializeClassic(GetWinScreenData(
      GetLevelCompletedLabel(Place().levelId - 1, Place().isRandomLevel),
      _playButtons.GetPlayButtonSetupContainer(Place().levelId, next, LevelType::Picture, false)));
  if (Payload().isHardLevel && !Place().isRandomLevel) {
    screen.EnableLevelModificatorForCurrentLevel(LevelModificatorType::Hard);
  }
  co_return;
}

Engine::Task<> WinPictureState::OnNextLevelButtonClick() {
  if (!co_await WaitUntilAvailable(Place().levelId)) co_return;
  _user.ResetLevelAttempts();
  // Looked up again after the wait, during which the level may have arrived.
  const std::optional<LevelInfo> level = _pictureLevels->TryGetLevelData();
  if (!level) {
    Logger().Error("WinPictureState: Level info for level {0} is not available", Place().levelId - 1);
    _notifier.RequestMainMenu();
    co_return;
  }
  TryShowWinInterstitial();
  _notifier.RequestPictureLevelGame(GetNextLevelPayload(Place().levelId, *level));
}

std::string WinPictureState::NextLevelId() const {
  const std::optional<LevelInfo> next = _pictureLevels->TryGetLevelData();
  return next ? next->uuid : "";
}

}  // namespace Tilvane
