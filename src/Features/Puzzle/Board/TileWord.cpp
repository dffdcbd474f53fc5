#include "Features/Puzzle/Board/TileWord.h"

#include <algorithm>
#include <span>

#include "Engine/Scene/Scene.h"

namespace Tilvane {

namespace {

struct Fit {
  float largest, smallest;
  float narrowest;  // width factor of the letters
  bool isWrapped;
};

// The first that fits is used. Letters get narrower before they get smaller, so that the words of a board
// have nearly the same height.
constexpr Fit alphabeticFits[] = {
    {36, 34, 1, false}, {34, 24, 0.85f, true}, {34, 22, 0.8f, false}, {24, 16, 0.85f, true}};
// Chinese and Japanese break anywhere, but up to six characters read better on one line.
constexpr Fit ideographicFits[] = {
    {36, 34, 1, false}, {34, 28, 0.85f, false}, {34, 22, 1, true}, {22, 16, 0.9f, true}};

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
  const std::span<const Fit> fits = isIdeographic ? std::span<const Fit>(ideographicFits) : alphabeticFits;
  for (const auto& [largest, smallest, narrowest, isWrapped] : fits) {
    if (isWrapped && !hasBreak && !isIdeographic) continue;
    Engine::TextStyle style{largest, label.Style().weight, 1.1f};
    const float unsqueezed = FitText(fonts, word, style, largest * narrowest, room, isWrapped).style.size;
    style.widthFactor = unsqueezed / largest;
    const Engine::TextLayout layout = FitText(fonts, word, style, smallest, room, isWrapped);
    label.SetStyle(layout.style);
    label.SetWrapped(isWrapped);
    if (layout.size.x <= room.x + 0.01f) break;  // a word shrunk to fit may be wider by a rounding error
  }
  label.SetText(std::move(word));
}

}  // namespace Tilvane
