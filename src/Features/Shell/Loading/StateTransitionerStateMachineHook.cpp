/*
 * Chooses an animator by the new state's animation type and runs it between the two screens. The
 * opacities are set before and after it, so the animators can rely on their starting point and
 * needn't care about the end. A new state without a screen ends the transition at once.
 */
#include "Features/Shell/Loading/StateTransitionerStateMachineHook.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane {

using Velmora::IStateUI;

namespace {

// Asks the state for its screen at each call, as the screen may have gone during the animation;
// then nothing happens.
void SetAlpha(const IStateUI& state, float alpha) {
  if (UIScreen* screen = state.UIScreen()) screen->Object().SetAlpha(alpha);
}

}  // namespace

IStateTransitionerAnimator* StateTransitionerStateMachineHook::AnimatorOf(
    Velmora::UIStateAnimationType type) const {
  using enum Velmora::UIStateAnimationType;
  switch (type) {
    case Alpha: return &_animatorAlpha;
    case HorizontalMove: return &_animatorHorizontalMove;
    case CircleMask: return &_animatorCircleMask;
    // Leads to the null result, which OnTransition takes as a plain reveal.
    case None: break;
  }
  return nullptr;
}

Engine::Task<> StateTransitionerStateMachineHook::OnTransition(Velmora::IState* prevState,
                                                               Velmora::IState& newState) {
  // A null prevState gives null here as well, so it is handled like an old state without UI.
  const auto* prev = dynamic_cast<IStateUI*>(prevState);
  const auto* next = dynamic_cast<IStateUI*>(&newState);
  if (!next || !next->UIScreen()) co_return;
  IStateTransitionerAnimator* animator = AnimatorOf(next->AnimationType());
  // A screen may start transparent, so it is revealed even when there is nothing to animate.
  if (!animator || !prev || !prev->UIScreen()) co_return SetAlpha(*next, 1);

  SetAlpha(*prev, 1);
  SetAlpha(*next, 0);
  try {
    co_await animator->Animate(prev->UIScreen()->Object(), next->UIScreen()->Object());
  } catch (...) {
    Engine::Console::WriteException("The screen transition has failed", std::current_exception());
  }
  // Reached after a failure too, so a fade that stopped at 0.6 and 0.4 still ends at 0 and 1.
  SetAlpha(*prev, 0);
  SetAlpha(*next, 1);
}

}  // namespace Tilvane
