/*
 * Declares one stay on the event's screen, with entering and leaving as tasks that can wait. The
 * state owns its screen service and the handle of the screen, and borrows the services, the
 * notifier and the loop, which must outlive it.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Modes/Events/EventScreen.h"
#include "Features/Modes/Events/EventsService.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// One visit to the event's screen. Its popups come one after another.
class EventState : public Velmora::StateBase<EventStatePayload>, public Velmora::IStateUI {
 public:
  EventState(EventsService& events, ChangeRootStateNotifier& notifier,
             std::unique_ptr<IScreenService> screenService, Engine::Loop& loop)
      : _events(events), _notifier(notifier), _screenService(std::move(screenService)), _loop(loop) {}

  Engine::Task<> OnEnter(EventStatePayload payload) override;
  Engine::Task<> OnExit() override;

  // Null while no screen is held, so callers must check. The pointer is borrowed from the handle
  // and must not be kept beyond it.
  Tilvane::UIScreen* UIScreen() const override { return _screen ? &*_screen : nullptr; }

 private:
  EventScreenData GatherScreenData() const;
  EventGridData GatherGridData(int partIndex, const EventPart& part) const;
  void StartAction(Engine::Task<> action);
  Engine::Task<> Greet();
  Engine::Task<> ShowTutorial();
  Engine::Task<> Play(int level);
  Engine::Task<> UpdateRoutine();
  Engine::Task<> LeaveIfEnded();

  EventsService& _events;
  ChangeRootStateNotifier& _notifier;
  std::unique_ptr<IScreenService> _screenService;
  Engine::Loop& _loop;
  std::string _eventId;
  ScreenHandle<EventScreen> _screen;
  std::vector<Engine::Connection> _connections;
  // Members are destroyed in reverse order, so the scopes go first, while the connections, the
  // screen and the service still exist.
  Engine::TaskScope _action, _routine;
};

}  // namespace Tilvane
