#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Engine/Draw/Atlas.h"

namespace Engine {

// A white shape that is stretched and tinted when drawn. It reaches beyond its own outline by `outset` pixels
// on every side (a soft edge or a blur), and its corners, the outer `margin` pixels including the outset,
// keep their size.
struct Mask {
  Sprite sprite;
  float outset = 1;
  Vec2 margin;
};

// Shapes in whole pixels, made when first needed. Equal ones are shared.
class Masks {
 public:
  explicit Masks(Atlas& atlas) : _atlas(atlas) {}

  // Rounded rectangle; with a border, only that border.
  const Mask& RoundRect(float radius, float border = 0);

  // The part of a rounded rectangle's border that runs clockwise from the top. Can't be stretched.
  const Mask& Arc(Vec2 size, float radius, float border, float part);

  // A rounded rectangle's soft shadow.
  const Mask& Shadow(float radius, float blur);

  // A strip as high as given, to be stretched sideways. Its ends are notched like a swallow's tail by the
  // given depth, 0 for a straight end; with a border, only that border.
  const Mask& Banner(float height, float leftNotch, float rightNotch, float border = 0);

 private:
  using Key = std::vector<int>;
  const Mask& Get(Key key, const std::function<Mask()>& make);

  Atlas& _atlas;
  std::uint32_t _generation = 0;
  std::map<Key, Mask> _masks;
};

}  // namespace Engine
