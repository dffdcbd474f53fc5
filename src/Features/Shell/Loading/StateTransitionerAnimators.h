#pragma once

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Templates.h"

namespace Velmora {
class IAssetsLoaderService;
class IMemoryContextRoot;
}  // namespace Velmora

namespace Tilvane {

// Animates from the old state's screen to the new one's. It starts with the old screen opaque and the new one
// transparent; the caller sets the final opacities.
class IStateTransitionerAnimator {
 public:
  // The new screen's first, slow frames pass before anything moves.
  static constexpr int AdditionalFramesDelay = 5;
  static constexpr float AnimTime = 0.3f;

  virtual ~IStateTransitionerAnimator() = default;

  // A screen that is destroyed meanwhile is left alone.
  virtual Engine::Task<> Animate(Engine::SceneObject& prev, Engine::SceneObject& next) = 0;
};

// A cross-fade.
class StateTransitionerAnimatorAlpha : public IStateTransitionerAnimator {
 public:
  explicit StateTransitionerAnimatorAlpha(Engine::Templates& templates) : _templates(templates) {}

  Engine::Task<> Animate(Engine::SceneObject& prev, Engine::SceneObject& next) override;

 private:
  Engine::Templates& _templates;
};

// The new screen pushes the old one out to the left.
class StateTransitionerAnimatorHorizontalMove : public IStateTransitionerAnimator {
 public:
  Engine::Task<> Animate(Engine::SceneObject& prev, Engine::SceneObject& next) override;
};

// The new screen appears within a growing circle.
class StateTransitionerAnimatorCircleMask : public IStateTransitionerAnimator {
 public:
  static constexpr const char* MaskAddress = "UITransitionMaskCircle";

  StateTransitionerAnimatorCircleMask(Velmora::IAssetsLoaderService& assets,
                                      Velmora::IMemoryContextRoot& memory)
      : _assets(assets), _memory(memory) {}

  Engine::Task<> Animate(Engine::SceneObject& prev, Engine::SceneObject& next) override;

 private:
  Velmora::IAssetsLoaderService& _assets;
  Velmora::IMemoryContextRoot& _memory;
};

}  // namespace Tilvane
