#pragma once

#include "Engine/Container/Container.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

namespace Tilvane {

// A hand above the game that follows the finger, for recording videos. It starts hidden.
class HandForCreative : public Engine::Component {
 public:
  // Shows or hides every hand.
  static void ChangeState();

 private:
  void Awake() override;
  void Toggle();
  void Press(Engine::Vec2 position);
  void Release();

  Engine::SceneObject* _hand = nullptr;
  bool _isHeld = false;
  std::vector<Engine::Connection> _connections;
  Engine::Movement _animation;
};

// Puts a hand into the scene, and lets a key show and hide it.
class HandForCreativeKey : public Engine::IInitializable {
 public:
  static constexpr std::string_view Key = "F9";

  explicit HandForCreativeKey(Engine::Scene& scene) : _scene(scene) {}

  void Initialize() override;

 private:
  Engine::Scene& _scene;
  Engine::Connection _keys;
};

}  // namespace Tilvane
