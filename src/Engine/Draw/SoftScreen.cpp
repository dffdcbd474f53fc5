/*
 * Draws a frame's textured quads into a block of 32-bit pixels on the CPU. Show compares the quads
 * with those of the previous call, unites the bounds of the ones that differ, blackens that region
 * and repaints whatever touches it in list order, since later quads blend over earlier ones. A
 * QuadPainter handles one quad within the region and reads its texels in one of three ways: a
 * single texel, a one-to-one copy or a bilinear sample. Colours are premultiplied by alpha from
 * ToPixel on, and Blend relies on that.
 */
#include "Engine/Draw/SoftScreen.h"

#include <algorithm>
#include <utility>

namespace Engine {

namespace {

// Packs alpha, red, green and blue from the highest byte down, the colours multiplied by alpha.
// Half transparent white becomes 0x80808080, as 0.5 * 255 + 0.5 is 128 in each channel.
std::uint32_t ToPixel(Color color) {
  const auto channel = [&](float value, float factor) {
    return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * factor * 255 + 0.5f);
  };
  const float alpha = std::clamp(color.a, 0.0f, 1.0f);
  return channel(alpha, 1) << 24 | channel(color.r, alpha) << 16 | channel(color.g, alpha) << 8 |
         channel(color.b, alpha);
}

// Each of the four bytes times factor / 256, two at a time.
std::uint32_t Scaled(std::uint32_t pixel, std::uint32_t factor) {
  // The masked-out bytes leave room for the products: with a factor of at most 256, none spills
  // into its neighbour.
  const std::uint32_t even = ((pixel & 0x00FF00FF) * factor >> 8) & 0x00FF00FF;
  const std::uint32_t odd = (pixel >> 8 & 0x00FF00FF) * factor & 0xFF00FF00;
  return even | odd;
}

std::uint32_t Modulated(std::uint32_t pixel, std::uint32_t color) {
  if (color == 0xFFFFFFFF) return pixel;
  if (pixel == 0xFFFFFFFF) return color;
  std::uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const std::uint32_t product = (pixel >> shift & 255) * (color >> shift & 255) + 128;
    // Divides by 255 and rounds, without a division: 255 * 255 + 128 is 65153, plus its own 254 is
    // 65407, and that shifted by 8 is 255 again.
    result |= ((product + (product >> 8)) >> 8) << shift;
  }
  return result;
}

void Blend(std::uint32_t& target, std::uint32_t source) {
  const std::uint32_t alpha = source >> 24;
  if (alpha == 255) {
    target = source;
  } else if (alpha != 0) {
    // 256 - alpha rather than 255 - alpha makes up for the rounding down in Scaled. White under
    // alpha 1 keeps 255 * 255 >> 8 = 254 and gets at most 1 back. No channel can overflow into the
    // next as long as the source's colours don't exceed its alpha.
    target = source + Scaled(target, 256 - alpha);
  }
}

// Rounded once, so that equal pixels stay what they are.
std::uint32_t Mixed(std::uint32_t a, std::uint32_t b, std::uint32_t amount) {
  const auto mixed = [&](int shift) {
    return (a >> shift & 0x00FF00FF) * (256 - amount) + (b >> shift & 0x00FF00FF) * amount;
  };
  return (mixed(0) >> 8 & 0x00FF00FF) | (mixed(8) & 0xFF00FF00);
}

// Adjacent quads share an edge only up to rounding errors. Many edges fall on pixel centres, where those
// errors would leave gaps, so the sampling point is slightly off centre.
constexpr float Centre = 0.513f;

struct Region {
  int left, top, right, bottom;
  bool IsEmpty() const { return left >= right || top >= bottom; }
};

Region ToRegion(const Rect& rect) {
  return {static_cast<int>(rect.min.x), static_cast<int>(rect.min.y), static_cast<int>(rect.max.x),
          static_cast<int>(rect.max.y)};
}

// The pixels whose centres may lie in the quad.
Rect Bounds(const Quad& quad) {
  Rect bounds = quad.place.BoundsOf({{0, 0}, {1, 1}});
  // Pixel n is sampled at n + Centre, so this is the first pixel at or past the edge. For the far
  // edge it is the exclusive end: of two quads that meet at 10.5, one ends before pixel 10 and the
  // other starts with it, so none is skipped or painted twice.
  const auto firstCentreFrom = [](float edge) { return std::ceil(edge - Centre); };
  bounds = {{firstCentreFrom(bounds.min.x), firstCentreFrom(bounds.min.y)},
            {firstCentreFrom(bounds.max.x), firstCentreFrom(bounds.max.y)}};
  return Intersect(bounds, quad.clip);
}

// Paints the part of one quad that lies in the region. It keeps references to the target, the page
// and the quad, so it must not outlive them; Show creates one for each quad.
class QuadPainter {
 public:
  QuadPainter(const SoftScreen::Target& target, const Bitmap& page, const Quad& quad, Region region)
      : _target(target), _page(page), _quad(quad), _region(region), _toUnit(quad.place.Inverted()) {}

  // Fast paths: most axis-aligned quads copy texels one to one or stretch a single texel.
  void Paint() const {
    const Axis x =
        AxisFrom(_quad.place.origin.x, _quad.place.xAxis.x, _quad.source.min.x, _quad.source.max.x);
    const Axis y =
        AxisFrom(_quad.place.origin.y, _quad.place.yAxis.y, _quad.source.min.y, _quad.source.max.y);
    if (!_quad.place.IsUpright() || x.step < 0 || y.step < 0) return PaintSampled();
    // A quad may be stretched along one axis and copied along the other; PaintCopied takes a step
    // of 0 as well as 1.
    x.step == 0 && y.step == 0 ? PaintPlain() : PaintCopied(x, y);
  }

 private:
  // The texel for a pixel is pixel * step + shift; a step of -1 stands for anything else.
  struct Axis {
    int step, shift;
  };
  static Axis AxisFrom(float origin, float length, float from, float to) {
    // At most one texel wide: a source from 7.5 to 7.5 gives texel 7 for every pixel.
    if (to - from <= 1) return {0, static_cast<int>(from)};
    // A copy needs equal lengths and whole starting points. A quad at 100 whose source starts at
    // 32 gets the shift -68, so pixel 100 reads texel 32.
    const bool isExact = length == to - from && origin == std::floor(origin) && from == std::floor(from);
    return {isExact ? 1 : -1, static_cast<int>(from - origin)};
  }

  std::uint32_t ColorAt(float unitY) const {
    return ToPixel(_quad.top == _quad.bottom ? _quad.top
                                             : Mix(_quad.top, _quad.bottom, std::clamp(unitY, 0.0f, 1.0f)));
  }
  // Passing 0 for x is right only while the unit y doesn't depend on x, as in an upright quad. For
  // others PaintSampled uses this colour only if top and bottom are equal.
  float UnitY(int y) const { return _toUnit.Apply({0, static_cast<float>(y) + 0.5f}).y; }

  void PaintPlain() const {
    const std::uint32_t texel =
        _page.Row(static_cast<int>(_quad.source.min.y))[static_cast<int>(_quad.source.min.x)];
    for (int y = _region.top; y < _region.bottom; ++y) {
      const std::uint32_t color = Modulated(texel, ColorAt(UnitY(y)));
      std::uint32_t* row = _target.Row(y);
      // Colours change only from row to row here, so an opaque row can be filled without reading
      // the target.
      if (color >> 24 == 255) {
        std::fill(row + _region.left, row + _region.right, color);
      } else if (color >> 24 != 0) {
        for (int x = _region.left; x < _region.right; ++x) Blend(row[x], color);
      }
    }
  }

  void PaintCopied(Axis alongX, Axis alongY) const {
    for (int y = _region.top; y < _region.bottom; ++y) {
      const std::uint32_t color = ColorAt(UnitY(y));
      const std::uint32_t* source = _page.Row(y * alongY.step + alongY.shift) + alongX.shift;
      std::uint32_t* row = _target.Row(y);
      for (int x = _region.left; x < _region.right; ++x) {
        const std::uint32_t texel = source[x * alongX.step];
        if (texel != 0) Blend(row[x], Modulated(texel, color));
      }
    }
  }

  void PaintSampled() const {
    const Vec2 size = _quad.source.Size();
    // Then the region holds just its pixels, and each row one colour.
    const bool isUpright = _quad.place.IsUpright();
    const bool isOneColor = _quad.top == _quad.bottom || isUpright;
    for (int y = _region.top; y < _region.bottom; ++y) {
      std::uint32_t* row = _target.Row(y);
      const std::uint32_t rowColor = ColorAt(UnitY(y));
      // The unit position of the row's pixel 0. Each pixel is computed from it by multiplication,
      // so rounding errors don't add up along the row.
      const Vec2 rowStart = _toUnit.Apply({Centre, static_cast<float>(y) + Centre});
      for (int x = _region.left; x < _region.right; ++x) {
        const Vec2 unit = rowStart + _toUnit.xAxis * static_cast<float>(x);
        // The region of a turned quad is cut from its bounding box and also holds pixels beside
        // the quad. The ends are exclusive as in Bounds.
        if (!isUpright && (unit.x < 0 || unit.y < 0 || unit.x >= 1 || unit.y >= 1)) continue;
        const std::uint32_t texel = Sample(_quad.source.min + unit * size);
        if (texel != 0) Blend(row[x], Modulated(texel, isOneColor ? rowColor : ColorAt(unit.y)));
      }
    }
  }

  std::uint32_t Sample(Vec2 point) const {
    if (_quad.source.IsEmpty()) return _page.Row(static_cast<int>(point.y))[static_cast<int>(point.x)];
    // Texel centres lie at halves. A point at 10.75 becomes 10.25, so texel 10 counts 192/256 and
    // texel 11 counts 64/256. At the page's last row and column the neighbour is the texel itself.
    const float x = std::max(point.x - 0.5f, 0.0f), y = std::max(point.y - 0.5f, 0.0f);
    const int left = static_cast<int>(x), top = static_cast<int>(y);
    const auto alongX = static_cast<std::uint32_t>((x - static_cast<float>(left)) * 256);
    const auto alongY = static_cast<std::uint32_t>((y - static_cast<float>(top)) * 256);
    const std::uint32_t* above = _page.Row(top) + left;
    const std::uint32_t* below = _page.Row(std::min(top + 1, _page.height - 1)) + left;
    const int right = left + 1 < _page.width ? 1 : 0;
    return Mixed(Mixed(above[0], above[right], alongX), Mixed(below[0], below[right], alongX), alongY);
  }

  const SoftScreen::Target& _target;
  const Bitmap& _page;
  const Quad& _quad;
  Region _region;
  Affine _toUnit;
};

}  // namespace

void SoftScreen::Show(const DrawList& frame, const Atlas& atlas) {
  const Rect all{{0, 0}, {static_cast<float>(_target.width), static_cast<float>(_target.height)}};
  const auto& quads = frame.quads;
  _changed = {};
  // Under another generation equal quads may show other texels, so comparing them would prove
  // nothing. The first Show has no generation yet and also redraws everything.
  if (std::exchange(_generation, atlas.Generation()) != atlas.Generation()) {
    _changed = all;
  } else {
    // Consecutive frames mostly share a prefix and a suffix of quads; only those between have changed.
    const auto begin = std::ranges::mismatch(quads, _shown);
    auto end = quads.end();
    auto shownEnd = _shown.end();
    while (end != begin.in1 && shownEnd != begin.in2 && end[-1] == shownEnd[-1]) --end, --shownEnd;
    // Both the new and the old places count: the new ones to be drawn, the old ones to be erased.
    // When A B C becomes A X C, only the bounds of X and B are united.
    for (auto quad = begin.in1; quad != end; ++quad) _changed = Union(_changed, Bounds(*quad));
    for (auto quad = begin.in2; quad != shownEnd; ++quad) _changed = Union(_changed, Bounds(*quad));
    _changed = Intersect(_changed, all);
  }
  if (!_changed.IsEmpty()) {
    const Region changed = ToRegion(_changed);
    for (int y = changed.top; y < changed.bottom; ++y) {
      std::fill(_target.Row(y) + changed.left, _target.Row(y) + changed.right, 0xFF000000);
    }
    for (const Quad& quad : quads) {
      const Region region = ToRegion(Intersect(Bounds(quad), _changed));
      if (!region.IsEmpty()) QuadPainter(_target, atlas.Pages()[quad.page]->bitmap, quad, region).Paint();
    }
  }
  _shown = quads;
}

}  // namespace Engine
