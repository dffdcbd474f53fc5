#include "Engine/Text/TextLayout.h"

namespace Engine {

namespace {

constexpr std::string_view SoftHyphen = "\u00AD";

// The text as a series of pieces between which a line may break.
struct Piece {
  std::vector<ShapedGlyph> glyphs;
  float width = 0;       // in ems, without the space behind it
  float spaceAfter = 0;  // in ems
  bool endsLine = false;
  bool hasHyphen = false;  // shown only when the line breaks here
};

bool IsIdeograph(std::string_view text, std::size_t position) {
  // By the first byte: kana, Chinese characters and full-width forms, but not Hangul, which breaks at spaces.
  const auto first = static_cast<unsigned char>(text[position]);
  return (first >= 0xE3 && first <= 0xE9) || first == 0xEF;
}

// A closing mark or a small kana never begins a line. Each takes three bytes.
bool IsClosingMark(std::string_view text, std::size_t position) {
  constexpr std::string_view marks = "、。，！？：）」ー・ゃゅょっャュョッァィゥェォ";
  return marks.contains(text.substr(position, 3));
}

std::vector<Piece> PiecesOf(Fonts& fonts, std::string_view text, int weight) {
  std::vector<Piece> pieces(1);
  for (const ShapedGlyph& glyph : fonts.Shape(text, weight)) {
    const char first = text[glyph.position];
    Piece& last = pieces.back();
    if (first == '\n') {
      last.endsLine = true;
      pieces.emplace_back();
    } else if (first == ' ') {
      last.spaceAfter += glyph.advance;
    } else if (text.substr(glyph.position).starts_with(SoftHyphen)) {
      last.hasHyphen = true;
      pieces.emplace_back();
    } else {
      // "T-shirt" and "-50%" stay whole.
      const bool followsHyphen = last.glyphs.size() > 2 && text.substr(0, glyph.position).ends_with('-');
      const bool mayBreakHere =
          last.spaceAfter > 0 || followsHyphen ||
          (!last.glyphs.empty() && IsIdeograph(text, glyph.position) && !IsClosingMark(text, glyph.position));
      Piece& piece = mayBreakHere ? pieces.emplace_back() : last;
      piece.glyphs.push_back(glyph);
      piece.width += glyph.advance;
    }
  }
  return pieces;
}

TextLayout Arrange(Fonts& fonts, const std::vector<Piece>& pieces, const TextStyle& style, float maxWidth) {
  TextLayout layout{.lines = {{}}, .style = style, .size = {}};
  const float em = style.size * style.widthFactor;
  const float limit = maxWidth > 0 ? maxWidth / em + 1e-3f : 1e9f;
  const ShapedGlyph hyphen = fonts.Shape("-", style.weight).front();
  const Piece* previous = nullptr;
  for (const Piece& piece : pieces) {
    TextLayout::Line* line = &layout.lines.back();
    const float needed = piece.width + (piece.hasHyphen ? hyphen.advance : 0);
    if (previous && (previous->endsLine || line->width + previous->spaceAfter + needed > limit)) {
      if (previous->hasHyphen && !previous->endsLine) {
        line->glyphs.push_back(hyphen);
        line->width += hyphen.advance;
      }
      line = &layout.lines.emplace_back();
    } else if (previous) {
      line->width += previous->spaceAfter;
      if (!line->glyphs.empty()) line->glyphs.back().advance += previous->spaceAfter;
    }
    line->glyphs.insert(line->glyphs.end(), piece.glyphs.begin(), piece.glyphs.end());
    line->width += piece.width;
    previous = &piece;
  }
  for (TextLayout::Line& line : layout.lines) {
    line.width *= em;
    layout.size.x = std::max(layout.size.x, line.width);
  }
  layout.size.y = static_cast<float>(layout.lines.size()) * style.size * style.lineHeight;
  return layout;
}

// Moves words down until the last line is no longer a stub, as long as that takes no further line.
TextLayout Balance(Fonts& fonts, const std::vector<Piece>& pieces, TextLayout layout) {
  constexpr float ShortestLastLine = 0.34f;  // of the longest
  while (layout.lines.back().width < layout.size.x * ShortestLastLine) {
    TextLayout narrower = Arrange(fonts, pieces, layout.style, layout.size.x - 1);
    if (narrower.lines.size() > layout.lines.size() || narrower.size.x >= layout.size.x) break;
    layout = std::move(narrower);
  }
  return layout;
}

}  // namespace

TextLayout LayOutText(Fonts& fonts, std::string_view text, const TextStyle& style, float maxWidth) {
  const std::vector<Piece> pieces = PiecesOf(fonts, text, style.weight);
  return Balance(fonts, pieces, Arrange(fonts, pieces, style, maxWidth));
}

TextLayout FitText(Fonts& fonts, std::string_view text, TextStyle style, float minSize, Vec2 box,
                   bool isWrapped) {
  const std::vector<Piece> pieces = PiecesOf(fonts, text, style.weight);
  while (true) {
    TextLayout layout = Arrange(fonts, pieces, style, isWrapped ? box.x : 0);
    const bool fits =
        layout.size.x <= box.x + 0.01f && (layout.size.y <= box.y + 0.01f || layout.lines.size() == 1);
    if (fits || style.size <= minSize) return Balance(fonts, pieces, std::move(layout));
    // A single line shrinks in proportion; wrapped ones are tried step by step.
    const float smaller = isWrapped ? style.size - 1 : style.size * std::min(box.x / layout.size.x, 0.999f);
    style.size = std::max(smaller, minSize);
  }
}

}  // namespace Engine
