#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// Lets a picture fly from a small place to a large one and back. Its children are "zoomBackground", which
// fades in during the flight, "afterZoom", which fades in after it, and "zoomed", which flies: a centred
// Image, or any group. Both places must be laid out and have the same proportions.
class PictureZoom : public Engine::Component {
 public:
  static constexpr float ZoomDuration = 0.4f;
  static constexpr float AfterZoomDuration = 0.1f;

  Engine::Task<> ZoomIn(Engine::Rect small, Engine::Rect large);  // on the canvas
  Engine::Task<> ZoomOut(Engine::Rect small, Engine::Rect large);

 private:
  void Awake() override;
  void ShowFlight(const Engine::Rect& small, const Engine::Rect& large, float part);

  Engine::SceneObject* _background = nullptr;
  Engine::SceneObject* _afterZoom = nullptr;
  Engine::SceneObject* _zoomed = nullptr;
};

}  // namespace Tilvane
