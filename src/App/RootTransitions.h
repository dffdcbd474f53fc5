#pragma once

#include "Features/Common/Navigation/RootStateMachineTrigger.h"
#include "Modules/StateMachine/StateMachine.h"

namespace Tilvane {

using RootStateMachine = Velmora::StateMachine<RootStateMachineTrigger>;

// Sets the initial state and every transition between the root states.
void ConfigureRootTransitions(RootStateMachine& machine);

}  // namespace Tilvane
