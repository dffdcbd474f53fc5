/*
 * Fills the hooks of WinStateBase from the user's place in the default sequence. The base calls
 * InitWinScreen while it enters and OnNextLevelButtonClick when the player moves on; NextLevelId
 * names the coming level for the interstitial. The members are references, so the injected
 * services must outlive the state.
 */
#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/LevelMap/LevelMapService.h"
#include "Features/Modes/Win/WinStateBase.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

namespace Tilvane {

// The win of a level of the default sequence.
class WinGameState : public WinStateBase {
 public:
  WinGameState(Velmora::IFactory& factory, UserDataProvider& user, ILevelsConverterHandler& levels,
               PlayButtonFactory& playButtons, Velmora::Switchable<ILevelMapService>& levelMap,
               ChangeRootStateNotifier& notifier)
      : WinStateBase(factory, {.beforeWin = "before_win", .win = "win"}),
        _user(user),
        _levels(levels),
        _playButtons(playButtons),
        _levelMap(levelMap),
        _notifier(notifier) {}

 private:
  Engine::Task<> InitWinScreen(WinScreenView& screen) override;
  Engine::Task<> OnNextLevelButtonClick() override;
  std::string NextLevelId() const override { return _user.DefaultLevelUniqId(); }
  Engine::Task<> ShowLevelMap(WinScreenView& screen, int completedLevel);
  // Read anew on each call, so the result follows the user's place when that moves.
  LevelInfo GetNextLevelData() const { return _levels.GetLevelData(_user.LevelNumInMap()); }

  UserDataProvider& _user;
  ILevelsConverterHandler& _levels;
  PlayButtonFactory& _playButtons;
  Velmora::Switchable<ILevelMapService>& _levelMap;
  ChangeRootStateNotifier& _notifier;
};

}  // namespace Tilvane
