#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

// Moves the screen into its sibling, the mask, at the size of the canvas. The result puts it back and
// destroys the mask.
Velmora::Disposable PutIntoMask(Engine::SceneObject& screen, Engine::SceneObject& mask);

// The size at which a round mask hides nothing of the canvas.
Engine::Vec2 FullMaskSize(const Engine::Scene& scene);

}  // namespace Tilvane
