#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// The key on a tile.
class ChestQuestKeyView : public Engine::Component {
 public:
  static constexpr const char* Address = "ChestQuestKey";

  // The key moves into the container, rises, grows, fades and destroys itself.
  void KeyCollected(Engine::SceneObject& animationContainer);

 private:
  Engine::Task<> AnimateCollection();
};

}  // namespace Tilvane
