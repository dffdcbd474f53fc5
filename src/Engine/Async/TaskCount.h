#pragma once

namespace Engine {

// The tasks that this thread has started and that have not ended, for finding leaks. A task counts as one
// with all that it awaits in turn.
int RunningTaskCount();

}  // namespace Engine
