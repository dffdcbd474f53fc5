/*
 * Declares the state that holds what belongs to one visit: the services, the screen, its
 * connections and the running tasks.
 */
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Modes/DailyScreens/DailyChallengesScreen.h"
#include "Modules/Di/Factory.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// One visit to the calendar of the daily puzzles.
class DailyChallengesState : public Velmora::StateBase<>, public Velmora::IStateUI {
 public:
  explicit DailyChallengesState(Velmora::IFactory& factory);
  ~DailyChallengesState() override;

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override;

  // The return type is qualified because the method has the same name as the class.
  Tilvane::UIScreen* UIScreen() const override { return _screen ? &*_screen : nullptr; }

 private:
  struct Services;

  Engine::Task<> Play(CalendarDay day);
  void OnShowTutorialRequested();
  Engine::Task<> ShowTutorial();
  void OnHideTutorial();

  std::unique_ptr<Services> _services;
  std::unique_ptr<IScreenService> _screenService;
  ScreenHandle<DailyChallengesScreen> _screen;
  Velmora::Disposable _published;
  // Set from the opening of the tutorial until its event is sent.
  std::optional<Velmora::DateTime> _dateOfOpenTutorial;
  std::vector<Engine::Connection> _connections;
  // Declared last and so destroyed first, before the members that the tasks use.
  Engine::TaskScope _tutorial, _start;
};

}  // namespace Tilvane
