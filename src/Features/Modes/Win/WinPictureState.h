/*
 * Plugs the picture sequence into WinStateBase, which calls the overrides as the screen opens and
 * as the player leaves it. The user's progress isn't cached here, but read through Place when it
 * is needed.
 */
#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Modes/Win/WinStateBase.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

namespace Tilvane {

// The win of a level of the picture sequence.
class WinPictureState : public WinStateBase {
 public:
  WinPictureState(Velmora::IFactory& factory, UserDataProvider& user, PictureLevelServiceProxy& pictureLevels,
                  PlayButtonFactory& playButtons, ChangeRootStateNotifier& notifier)
      : WinStateBase(factory, {.beforeWin = "picture_before_win", .win = "picture_win"}),
        _user(user),
        _pictureLevels(pictureLevels),
        _playButtons(playButtons),
        _notifier(notifier) {}

 private:
  Engine::Task<> InitWinScreen(WinScreenView& screen) override;
  Engine::Task<> OnNextLevelButtonClick() override;
  // Gives an empty id when the next level's data isn't there.
  std::string NextLevelId() const override;
  // A reference into the live user data, so its values can change across a co_await.
  const Record::PictureLevelsData& Place() const { return _user.UserData().pictureLevelsData; }

  UserDataProvider& _user;
  PictureLevelServiceProxy& _pictureLevels;
  PlayButtonFactory& _playButtons;
  ChangeRootStateNotifier& _notifier;
};

}  // namespace Tilvane
