/*
 * Runs the registered systems each frame and keeps the loop awake while one of them asks for it.
 */
#include "Features/Modes/Trivia/Views/TickSystemManager.h"

#include <algorithm>

#include "Engine/Scene/Scene.h"

namespace Tilvane::Trivia {

void TickSystemManager::AddUpdateSystem(ITickable& updateSystem) {
  // A second registration is ignored, so a system isn't updated twice in one frame.
  if (std::ranges::count(_updateSystems, &updateSystem) == 0) _updateSystems.push_back(&updateSystem);
}

void TickSystemManager::RemoveUpdateSystem(ITickable& updateSystem) {
  std::erase(_updateSystems, &updateSystem);
}

void TickSystemManager::Update() {
  // By index, since a system's update may change the list.
  for (std::size_t i = 0; i < _updateSystems.size(); ++i) {
    if (_updateSystems[i]->Update()) GetScene().GetLoop().RequestFrame();
  }
}

}  // namespace Tilvane::Trivia
