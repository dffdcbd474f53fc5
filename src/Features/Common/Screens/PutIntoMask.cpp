/*
 * Wraps a screen in a mask and returns the step that undoes it.
 */
#include "Features/Common/Screens/PutIntoMask.h"

#include <algorithm>

#include "Engine/Scene/Scene.h"

namespace Tilvane {

using Engine::SceneObject;
using Engine::Vec2;

Velmora::Disposable PutIntoMask(SceneObject& screen, SceneObject& mask) {
  // Placement and size are read before the move: the first is for the way back, the second keeps
  // the screen's size under the new parent.
  const Engine::Placement stretched = screen.Place();
  const Vec2 size = screen.Size();
  mask.SetSiblingIndex(screen.SiblingIndex());
  screen.SetParent(mask);
  screen.SetPlace({.size = size});
  return Velmora::Disposable([stretched, weakScreen = screen.Weak(), weakMask = mask.Weak()] {
    const auto mask = weakMask.lock();
    if (!mask) return;
    if (const auto screen = weakScreen.lock()) {
      // The screen leaves the mask before the mask is destroyed, and takes over its place among
      // the siblings.
      screen->SetParent(*mask->Parent());
      screen->SetSiblingIndex(mask->SiblingIndex());
      screen->SetPlace(stretched);
    }
    mask->Destroy();
  });
}

Vec2 FullMaskSize(const Engine::Scene& scene) {
  // A canvas of 1080 by 1920 gives 3840 by 3840: a centred circle of radius 1920 reaches well past
  // the corners, about 1101 away.
  return Vec2{2, 2} * std::max(scene.Size().x, scene.Size().y);
}

}  // namespace Tilvane
