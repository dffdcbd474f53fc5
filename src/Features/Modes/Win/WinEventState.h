#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Modes/Win/WinStateBase.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

namespace Tilvane {

// The win of a stage of an event level. After the last stage it shows the level's piece of the picture.
class WinEventState : public WinStateBase {
 public:
  WinEventState(Velmora::IFactory& factory, EventsService& events, UserDataProvider& user,
                PlayButtonFactory& playButtons, ChangeRootStateNotifier& notifier)
      : WinStateBase(factory, {.beforeWin = "events_before_win", .win = "events_win"}),
        _events(events),
        _user(user),
        _playButtons(playButtons),
        _notifier(notifier) {}

 private:
  Engine::Task<> InitWinScreen(WinScreenView& screen) override;
  void InitInInheritedView() override;
  Engine::Task<> OnNextLevelButtonClick() override;
  void ToMainMenuButtonClick() override;
  void SendPartAnalytics(int part);
  const CoreStatePayload& WonStage() const { return Payload().coreStatePayload; }

  EventsService& _events;
  UserDataProvider& _user;
  PlayButtonFactory& _playButtons;
  ChangeRootStateNotifier& _notifier;
};

}  // namespace Tilvane
