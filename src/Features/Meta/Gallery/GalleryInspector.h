#pragma once

#include <vector>

#include "Engine/Core/Signal.h"
#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

class GalleryDisplayItem;
class PictureZoom;

// The overlay that shows one picture large. A request that doesn't fit its status is ignored.
class GalleryInspector : public Engine::Component {
 public:
  enum class Status { Idle, Opening, Inspecting, Closing };

  // Run them in Object().Work().
  Engine::Task<> Inspect(GalleryDisplayItem& item);
  Engine::Task<> Close();

  Status CurrentStatus() const { return _status; }
  GalleryDisplayItem* CurrentItem() const { return _item; }

 private:
  void Awake() override;
  Engine::SceneObject& FrameFor(const GalleryDisplayItem& item) const;
  Engine::Rect PlaceInFrame(const GalleryDisplayItem& item) const;

  PictureZoom* _render = nullptr;
  Engine::SceneObject* _rootDaily = nullptr;
  Engine::SceneObject* _rootEvents = nullptr;
  Status _status = Status::Idle;
  GalleryDisplayItem* _item = nullptr;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
