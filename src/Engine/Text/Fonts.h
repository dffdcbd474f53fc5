#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Draw/Atlas.h"

namespace Engine {

// A glyph of a shaped text. Measures are in ems, so they hold at every size.
struct ShapedGlyph {
  std::uint16_t face = 0;
  std::uint32_t glyph = 0;
  std::size_t position = 0;  // of its first byte in the text
  Vec2 offset;
  float advance = 0;
};

// The fonts of the game: one family in several weights, and behind it fallback fonts for the letters that it
// lacks. Files are mapped, not read; a weight is opened when first used.
class Fonts {
 public:
  explicit Fonts(Atlas& atlas);
  ~Fonts();

  void AddWeight(int weight, std::string path);

  // The fonts tried, in this order, for letters that the main family lacks. A weight without a list uses that
  // of the next heavier weight.
  void SetFallbacks(int weight, std::vector<std::string> paths);

  // Incremented when the fonts change, which invalidates text layouts.
  std::uint32_t Version() const { return _version; }

  std::vector<ShapedGlyph> Shape(std::string_view text, int weight);

  struct GlyphImage {
    Sprite sprite;
    Vec2 offset;  // from the pen position to the upper left corner, in whole pixels
  };
  // The glyph at a size in pixels, squeezed sideways by a factor, its pen a fraction of a pixel to the right.
  const GlyphImage& Image(const ShapedGlyph& glyph, float pixelSize, float widthFactor, float fraction);

  // Height of capitals in ems, by which texts are centred.
  static constexpr float CapHeight = 0.73f;

 private:
  struct Face;
  struct Library;
  std::uint16_t FaceOf(const std::string& path);
  std::uint16_t FaceOfWeight(int weight);

  Atlas& _atlas;
  std::unique_ptr<Library> _library;
  std::vector<std::unique_ptr<Face>> _faces;
  std::map<int, std::string> _weights;
  std::map<int, std::vector<std::string>> _fallbacks;
  std::uint32_t _version = 1;
  std::uint32_t _generation = 0;
  std::map<std::uint64_t, GlyphImage> _images;
};

}  // namespace Engine
