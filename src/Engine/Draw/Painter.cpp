/*
 * Turns shapes, pictures and text into textured quads at the end of a draw list, so what is drawn
 * later lies in front. The drawing methods take sprites from the shared caches and lay them out in
 * pixels: the target's own when the object is at rest, otherwise pixels of the object before its
 * rotation and scaling. Add then brings them to the target, applies the object's alpha and drops
 * what can't be seen. `place`, `alpha` and `clip` are read during each call, so they have to be
 * set before drawing.
 */
#include "Engine/Draw/Painter.h"

#include <array>
#include <cmath>

namespace Engine {

namespace {

Vec2 Rounded(Vec2 point) { return {std::round(point.x), std::round(point.y)}; }

Rect SourceOf(const Sprite& sprite) {
  const Vec2 corner{static_cast<float>(sprite.x), static_cast<float>(sprite.y)};
  return {corner, corner + Vec2{static_cast<float>(sprite.width), static_cast<float>(sprite.height)}};
}

}  // namespace

// Corners are rounded rather than the size, so that rectangles with a common edge keep it: two
// that meet at 10.4 both get 10.
Rect Painter::InPixels(const Rect& rect) const {
  if (IsAtRest()) return {Rounded(place.Apply(rect.min)), Rounded(place.Apply(rect.max))};
  return {Rounded(rect.min * _scale), Rounded(rect.max * _scale)};
}

// InPixels has multiplied by the scale, so the axes are divided by it; the origin already is in
// the target's pixels. With a scale of 2 and an axis of 4, 10 units become 20 pixels of the object
// and 20 * 4 / 2 = 40 of the target.
Affine Painter::FromPixels() const {
  if (IsAtRest()) return {};
  return {place.xAxis * (1 / _scale), place.yAxis * (1 / _scale), place.origin};
}

void Painter::Add(const Rect& target, const Rect& source, std::uint16_t page, Color top, Color bottom) {
  top.a *= alpha;
  bottom.a *= alpha;
  // One visible end is enough to keep a gradient. Empty targets are normal: Stretch makes them
  // when the margins use up a whole side.
  if (target.IsEmpty() || (top.a <= 0 && bottom.a <= 0)) return;
  const Vec2 size = target.Size();
  Affine quad{{size.x, 0}, {0, size.y}, target.min};
  Rect bounds = target;
  if (!IsAtRest()) {
    const Affine from = FromPixels();
    quad = {from.ApplyToVector(quad.xAxis), from.ApplyToVector(quad.yAxis), from.Apply(quad.origin)};
    bounds = from.BoundsOf(target);
  }
  if (Intersect(bounds, clip).IsEmpty()) return;
  _list.quads.push_back(
      {.place = quad, .source = source, .top = top, .bottom = bottom, .clip = clip, .page = page});
}

// A mask 13 texels wide, with margins of 6 and an outset of 1, is cut at texels 0, 6, 7 and 13. On
// a rectangle from 0 to 20 these land at -1, 5, 15 and 21. When the rectangle is too small, the
// margins shrink to half of it, or else opposite corners would overlap.
void Painter::Stretch(const Mask& mask, const Rect& rect, Color top, Color bottom) {
  const Rect shape = InPixels(rect), outer = shape.Grown(mask.outset), source = SourceOf(mask.sprite);
  const Vec2 margin{std::min(mask.margin.x, std::floor(outer.Size().x / 2)),
                    std::min(mask.margin.y, std::floor(outer.Size().y / 2))};
  // Corners keep their size, sides are stretched one way, and the middle is one texel.
  const std::array<float, 4> x{outer.min.x, outer.min.x + margin.x, outer.max.x - margin.x, outer.max.x};
  const std::array<float, 4> y{outer.min.y, outer.min.y + margin.y, outer.max.y - margin.y, outer.max.y};
  const std::array<float, 4> u{source.min.x, source.min.x + margin.x, source.max.x - margin.x, source.max.x};
  const std::array<float, 4> v{source.min.y, source.min.y + margin.y, source.max.y - margin.y, source.max.y};
  // The gradient spans the shape without its outset, whose pixels take the colour of the nearer
  // end.
  const auto colorAt = [&](float at) {
    if (top == bottom) return top;
    return Mix(top, bottom, std::clamp((at - shape.min.y) / std::max(shape.Size().y, 1.0f), 0.0f, 1.0f));
  };
  for (std::size_t row = 0; row < 3; ++row) {
    for (std::size_t column = 0; column < 3; ++column) {
      Rect part{{u[column], v[row]}, {u[column + 1], v[row + 1]}};
      if (row == 1 && column == 1) part.min = part.max = Rect{part.min, part.max}.Center();
      Add({{x[column], y[row]}, {x[column + 1], y[row + 1]}}, part, mask.sprite.page, colorAt(y[row]),
          colorAt(y[row + 1]));
    }
  }
}

void Painter::RoundRect(const Rect& rect, float radius, Color top, Color bottom, float border) {
  const Vec2 size = rect.Size();
  radius = std::min({radius, size.x / 2, size.y / 2});
  // Masks::RoundRect rounds the border, and 0 stands for a filled shape, so a thin border is kept
  // at one pixel at least.
  const Mask& mask =
      _resources.masks.RoundRect(radius * _scale, border > 0 ? std::max(border * _scale, 1.0f) : 0);
  Stretch(mask, rect, top, bottom);
}

void Painter::Arc(const Rect& rect, float radius, float border, float part, Color color) {
  if (part <= 0) return;
  if (part >= 1) return RoundRect(rect, radius, color, color, border);
  const Vec2 size = InPixels(rect).Size();
  radius = std::min({radius * _scale, size.x / 2, size.y / 2});
  Stretch(_resources.masks.Arc(size, radius, border * _scale, part), rect, color, color);
}

void Painter::Shadow(const Rect& rect, float radius, float blur, Color color) {
  Stretch(_resources.masks.Shadow(radius * _scale, blur * _scale), rect, color, color);
}

void Painter::Banner(const Rect& rect, float leftNotch, float rightNotch, Color color, float border) {
  const float height = InPixels(rect).Size().y;
  const Mask& mask =
      _resources.masks.Banner(height, leftNotch * _scale, rightNotch * _scale, border * _scale);
  Stretch(mask, rect, color, color);
}

bool Painter::Picture(const std::string& address, const Rect& rect, Color tint, const Rect& part) {
  // The object's own scale in `place` is left out, so an object that grows or turns doesn't ask
  // for a new decoding at each step.
  const Vec2 size = Rounded(rect.Size() * _scale);
  if (address.empty() || size.x < 1 || size.y < 1) return true;
  // What is scrolled out of sight is not decoded.
  if (Intersect(place.BoundsOf(rect).Grown(1), clip).IsEmpty()) return true;
  const auto sprite = _resources.pictures.Get(address, static_cast<int>(size.x), static_cast<int>(size.y));
  if (!sprite) return false;
  if (sprite->width == 0) return true;
  const Vec2 corner = InPixels(rect).min;
  const Rect shown{Rounded(part.min * size), Rounded(part.max * size)};
  const Rect whole = SourceOf(*sprite);
  Rect source = shown.Moved(whole.min);
  // The sprite has another size when it stands in for one still being decoded, or when a small
  // picture was left unscaled.
  if (whole.Size() != size) {
    // Up to the texels' centres, or else the rim would fade into the sprite's clear border.
    const Rect texelCenters = whole.Grown(-0.5f);
    source = {texelCenters.min + part.min * texelCenters.Size(),
              texelCenters.min + part.max * texelCenters.Size()};
  }
  Add(shown.Moved(corner), source, sprite->page, tint, tint);
  return true;
}

void Painter::Text(const TextLayout& layout, const Rect& box, Vec2 align, Color color) {
  const TextStyle& style = layout.style;
  const float lineHeight = style.size * style.lineHeight;
  const float capitals = style.size * Fonts::CapHeight;
  const Vec2 room = box.Size();
  // The first baseline: the block of lines is placed by its line heights, each line's capitals in the middle
  // of it.
  float baseline = box.min.y + (room.y - layout.size.y) * align.y + (lineHeight + capitals) / 2;
  for (const TextLayout::Line& line : layout.lines) {
    const Vec2 start{box.min.x + (room.x - line.width) * align.x, baseline};
    Vec2 pen = IsAtRest() ? place.Apply(start) : start * _scale;
    // A line's glyphs start from one whole-pixel baseline, while x keeps its fraction for the
    // spacing.
    pen.y = std::round(pen.y);
    const float em = style.size * _scale;
    for (const ShapedGlyph& glyph : line.glyphs) {
      const Vec2 at = pen + glyph.offset * em;
      // The whole part places the quad and the fraction selects the glyph's image: 12.3 gives 12
      // and 0.3. Rounding down keeps the fraction from 0 to 1 left of zero too: -0.3 gives -1 and
      // 0.7.
      const float whole = std::floor(at.x);
      const Fonts::GlyphImage& image = _resources.fonts.Image(glyph, em, style.widthFactor, at.x - whole);
      if (image.sprite.width > 0) {
        const Rect source = SourceOf(image.sprite);
        const Vec2 corner = Vec2{whole, std::round(at.y)} + image.offset;
        Add({corner, corner + source.Size()}, source, image.sprite.page, color, color);
      }
      pen.x += glyph.advance * em * style.widthFactor;
    }
    baseline += lineHeight;
  }
}

}  // namespace Engine
