/*
 * Polls for the answer, testing the weak handle first so that HasAnswer isn't called on a
 * destroyed view.
 */
#include "Features/Common/Popups/PopupView.h"

#include "Engine/Scene/Scene.h"

namespace Tilvane {

Engine::Task<> PopupViewBase::UntilAnswered() const {
  co_await GetScene().GetLoop().Until(
      [this, alive = Object().Weak()] { return !alive.expired() && HasAnswer(); });
}

}  // namespace Tilvane
