/*
 * Holds what one visit needs between OnEnter and OnExit: the screen, its click connections and the
 * tutorial's task.
 */
#pragma once

#include <memory>
#include <vector>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Meta/Gallery/GalleryScreen.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// One visit to the gallery.
class GalleryState : public Velmora::StateBase<>, public Velmora::IStateUI {
 public:
  GalleryState(GalleryServiceProxy& gallery, ChangeRootStateNotifier& notifier, PopupService& popups,
               std::unique_ptr<IScreenService> screenService)
      : _gallery(gallery), _notifier(notifier), _popups(popups), _screenService(std::move(screenService)) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override;

  // The return type is qualified because the method's own name hides the class here. The result is
  // null while no screen is loaded, so callers must check it.
  Tilvane::UIScreen* UIScreen() const override { return _screen ? &*_screen : nullptr; }

 private:
  void StartTutorial();
  Engine::Task<> ShowTutorial();

  GalleryServiceProxy& _gallery;
  ChangeRootStateNotifier& _notifier;
  PopupService& _popups;
  // Owned by this state, unlike the references above, whose objects must outlive it.
  std::unique_ptr<IScreenService> _screenService;
  ScreenHandle<GalleryScreen> _screen;
  std::vector<Engine::Connection> _connections;
  // StartTutorial starts a task here only when the scope is idle, and OnExit cancels it.
  Engine::TaskScope _tutorial;
};

}  // namespace Tilvane
