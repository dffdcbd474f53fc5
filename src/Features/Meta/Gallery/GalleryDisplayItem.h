/*
 * Shows a picture with its title as a clickable card and keeps the picture's data, which
 * GalleryInspector reads when it enlarges the card.
 */
#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Meta/Gallery/GalleryService.h"

namespace Tilvane {

// The card of one picture in the gallery's grid.
class GalleryDisplayItem : public Engine::Component {
 public:
  void Init(GalleryItemInfo info) {
    // The argument is empty after the move, so the lines below read the member.
    _info = std::move(info);
    Object().Get<Engine::Image>("image").SetAddress(_info.icon);
    Object().Get<Engine::Label>("title").SetText(_info.title);
  }

  const GalleryItemInfo& Info() const { return _info; }
  // GalleryInspector hides this image while the enlarged one is open, and flies from and back to
  // its place.
  Engine::SceneObject& ImageTransform() const { return Object().Get("image"); }
  Engine::Signal<>& Clicked() const { return Object().Find<Engine::Button>()->Clicked; }

 private:
  GalleryItemInfo _info;
};

}  // namespace Tilvane
