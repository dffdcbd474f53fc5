#include "Features/Puzzle/Board/TileWord.h"

#include "Engine/Scene/Scene.h"

namespace Tilvane {

namespace {

struct Fit {
  float largest, smallest, widthFactor;
  bool isWrapped;
};

// The first that fits is used.
constexpr Fit alphabeticFits[] = {
    {36, 30, 1, false}, {34, 22, 1, true}, {30, 22, 0.9f, false}, {22, 16, 0.9f, true}};
// Chinese and Japanese break anywhere, but up to six characters read better on one line.
constexpr Fit ideographicFits[] = {
    {36, 30, 1, false}, {32, 26, 0.9f, false}, {34, 22, 1, true}, {22, 16, 0.9f, true}};

constexpr float TwoLines = 76;

bool CanWrap(Engine::Fonts& fonts, std::string_view word, const Engine::TextStyle& style) {
  return LayOutText(fonts, word, style, 1).lines.size() > 1;
}

}  // namespace

void WriteTileWord(Engine::Label& label, std::string word) {
  Engine::Fonts& fonts = label.GetScene().Resources().fonts;
  Engine::Vec2 room = label.Object().Size();
  const bool hasBreak = word.contains(' ') || word.contains('-') || word.contains("\u00AD");
  const bool isIdeographic = !hasBreak && CanWrap(fonts, word, label.Style());
  if (isIdeographic) room.y = std::min(room.y, TwoLines);
  for (const auto& [largest, smallest, widthFactor, isWrapped] :
       isIdeographic ? ideographicFits : alphabeticFits) {
    if (isWrapped && !hasBreak && !isIdeographic) continue;
    const Engine::TextStyle style{largest, label.Style().weight, 1.1f, widthFactor};
    const Engine::TextLayout layout = FitText(fonts, word, style, smallest, room, isWrapped);
    label.SetStyle(layout.style);
    label.SetWrapped(isWrapped);
    if (layout.size.x <= room.x + 0.01f) break;  // a word shrunk to fit may be wider by a rounding error
  }
  label.SetText(std::move(word));
}

}  // namespace Tilvane
