#pragma once

#include <memory>

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// The cover behind which the menu is rebuilt.
class ReloadMineMenuScreen : public UIScreen {};

// Lies between two visits to the menu, after a change of the language, the level sequence or the player's
// data. It reloads the content if that has become necessary.
class ReloadMainMenuState : public Velmora::StateBase<>, public Velmora::IStateUI {
 public:
  ReloadMainMenuState(std::unique_ptr<IScreenService> screenService, ChangeRootStateNotifier& notifier,
                      IContentProvider& contentService, Engine::Loop& loop)
      : _screenService(std::move(screenService)),
        _notifier(notifier),
        _contentService(contentService),
        _loop(loop) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override;

  Tilvane::UIScreen* UIScreen() const override { return _screen ? &*_screen : nullptr; }

 private:
  Engine::Task<> LoadMainScreenWithDelay();

  std::unique_ptr<IScreenService> _screenService;
  ChangeRootStateNotifier& _notifier;
  IContentProvider& _contentService;
  Engine::Loop& _loop;
  ScreenHandle<ReloadMineMenuScreen> _screen;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
