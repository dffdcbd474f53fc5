#pragma once

#include <string_view>
#include <vector>

#include "Engine/Text/Fonts.h"

namespace Engine {

struct TextStyle {
  float size = 42;
  int weight = 500;
  float lineHeight = 1.3f;
  float widthFactor = 1;  // below 1 squeezes the letters

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text broken into lines. Lines break at spaces, at soft hyphens (which then show), between ideographs, and
// at "\n".
struct TextLayout {
  struct Line {
    std::vector<ShapedGlyph> glyphs;
    float width = 0;
  };
  std::vector<Line> lines;
  TextStyle style;
  Vec2 size;  // of all lines, in canvas units
};

// Wraps the text at maxWidth where possible; 0 for no limit.
TextLayout LayOutText(Fonts& fonts, std::string_view text, const TextStyle& style, float maxWidth = 0);

// At the largest size between minSize and the style's own at which it fits the box, wrapped or on one line.
TextLayout FitText(Fonts& fonts, std::string_view text, TextStyle style, float minSize, Vec2 box,
                   bool isWrapped);

}  // namespace Engine
