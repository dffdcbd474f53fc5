#pragma once

#include "Features/Common/Screens/ScreenService.h"
#include "Features/Shell/Loading/LoadingScreen.h"
#include "Modules/StateMachine/StateMachineHook.h"

namespace Tilvane {

// Covers a change of state with the loading overlay, in a machine whose old state exits first. Without its
// template it does nothing.
class LoadingStateMachineHook : public Velmora::IStateMachineHook {
 public:
  static constexpr const char* LoadingScreenAssetKey = "LoadingCanvas";

  explicit LoadingStateMachineHook(std::unique_ptr<IScreenService> screens) : _screens(std::move(screens)) {}

  // Places the overlay on the canvas.
  Engine::Task<> Initialize();

  Engine::Task<> OnBeforeExit(Velmora::HookExitPayload) override;
  Engine::Task<> OnAfterEnter(Velmora::HookEnterPayload) override;

 private:
  std::unique_ptr<IScreenService> _screens;
  ScreenHandle<LoadingScreen> _loadingScreen;
  Engine::TaskScope _hiding;
};

}  // namespace Tilvane
