#pragma once

#include "Features/Shell/Loading/StateTransitionerAnimators.h"
#include "Modules/StateMachine/StateMachineHook.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// Animates the change between two states that are IStateUI, in the way that the new state asks for. When the
// animation fails, that is logged and the screens switch at once.
class StateTransitionerStateMachineHook : public Velmora::IStateMachineHook {
 public:
  StateTransitionerStateMachineHook(StateTransitionerAnimatorAlpha& alpha,
                                    StateTransitionerAnimatorHorizontalMove& horizontalMove,
                                    StateTransitionerAnimatorCircleMask& circleMask)
      : _animatorAlpha(alpha), _animatorHorizontalMove(horizontalMove), _animatorCircleMask(circleMask) {}

  Engine::Task<> OnTransition(Velmora::IState* prevState, Velmora::IState& newState) override;

 private:
  IStateTransitionerAnimator* AnimatorOf(Velmora::UIStateAnimationType type) const;

  IStateTransitionerAnimator& _animatorAlpha;
  IStateTransitionerAnimator& _animatorHorizontalMove;
  IStateTransitionerAnimator& _animatorCircleMask;
};

}  // namespace Tilvane
