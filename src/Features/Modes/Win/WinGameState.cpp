#include "Features/Modes/Win/WinGameState.h"

#include "Features/Modes/Win/WinScreenView.h"

namespace Tilvane {

Engine::Task<> WinGameState::InitWinScreen(WinScreenView& screen) {
  const bool isRandom = _user.IsRandomLevel();
  screen.InitializeClassic(
      GetWinScreenData(GetLevelCompletedLabel(_user.LastLevelInMapNumber() - 1, isRandom),
                       _playButtons.GetPlayButtonSetupContainer(_user.LevelNumInMap(), GetNextLevelData(),
                                                                LevelType::Default, false)));
  if (Payload().isHardLevel && !isRandom) {
    screen.EnableLevelModificatorForCurrentLevel(LevelModificatorType::Hard);
  }
  co_return;
}

Engine::Task<> WinGameState::TryToLaunchNextLevel() {
  if (CheckContentEnd()) co_return;
  _user.ResetLevelAttempts();
  TryShowWinInterstitial();
  _notifier.RequestCoreGame(GetNextLevelPayload(_user.LevelNumInMap(), GetNextLevelData()));
}

}  // namespace Tilvane
