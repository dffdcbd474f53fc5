#pragma once

#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Masks.h"
#include "Engine/Draw/Pictures.h"
#include "Engine/Text/TextLayout.h"

namespace Engine {

// The atlas and the caches that fill it, shared by all drawing.
struct DrawResources {
  explicit DrawResources(const Catalog& catalog, int pageSize = 1024)
      : atlas(pageSize), masks(atlas), pictures(atlas, catalog), fonts(atlas) {}
  Atlas atlas;
  Masks masks;
  Pictures pictures;
  Fonts fonts;
};

// Draws in the canvas units of one object. Unscaled, unrotated objects are snapped to whole pixels.
class Painter {
 public:
  // pixelScale: pixels to a canvas unit.
  Painter(DrawResources& resources, DrawList& list, float pixelScale, Rect clip)
      : _resources(resources), _list(list), _scale(pixelScale), clip(clip) {
    place = {{pixelScale, 0}, {0, pixelScale}, {0, 0}};
  }

  // Filled with a vertical gradient.
  void RoundRect(const Rect& rect, float radius, Color top, Color bottom, float border = 0);
  void RoundRect(const Rect& rect, float radius, Color color) { RoundRect(rect, radius, color, color); }
  // The border of a rounded rectangle, clockwise from the top; 1 for all of it.
  void Arc(const Rect& rect, float radius, float border, float part, Color color);
  void Shadow(const Rect& rect, float radius, float blur, Color color);
  void Banner(const Rect& rect, float leftNotch, float rightNotch, Color color, float border = 0);

  // The picture fills the rectangle; only the given part of it, from 0 to 1, is shown. Returns false when
  // it is left out because a worker is still decoding it.
  bool Picture(const std::string& address, const Rect& rect, Color tint = {},
               const Rect& part = {{0, 0}, {1, 1}});

  // align: 0 left or top, 0.5 centred, 1 right or bottom. Centred lines are centred by their capitals.
  void Text(const TextLayout& layout, const Rect& box, Vec2 align, Color color);

  DrawResources& Resources() { return _resources; }

 private:
  DrawResources& _resources;
  DrawList& _list;
  float _scale;

 public:
  // Set by the scene for each object.
  Affine place;  // from the object's units to pixels of the target
  float alpha = 1;
  Rect clip;  // in whole pixels

 private:
  // Neither rotated nor scaled, within rounding errors.
  bool IsAtRest() const {
    const auto isNear = [this](float value, float rest) { return std::abs(value - rest) < 1e-4f * _scale; };
    return isNear(place.xAxis.x, _scale) && isNear(place.yAxis.y, _scale) && isNear(place.xAxis.y, 0) &&
           isNear(place.yAxis.x, 0);
  }
  Rect InPixels(const Rect& rect) const;  // the target's pixels when at rest, else the object's
  Affine FromPixels() const;
  void Stretch(const Mask& mask, const Rect& rect, Color top, Color bottom);
  void Add(const Rect& target, const Rect& source, std::uint16_t page, Color top, Color bottom);
};

}  // namespace Engine
