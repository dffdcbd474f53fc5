#include "Features/Puzzle/Board/TileWord.h"

#include "Engine/Scene/Scene.h"

namespace Tilvane {

namespace {

struct Fit {
  float largest, smallest, widthFactor;
  bool isWrapped;
};

constexpr Fit fits[] = {{36, 30, 1, false}, {34, 22, 1, true}, {30, 22, 0.9f, false}, {22, 16, 0.9f, true}};

}  // namespace

void WriteTileWord(Engine::Label& label, std::string word) {
  const Engine::Vec2 room = label.Object().Size();
  const bool hasBreak = word.contains(' ') || word.contains('-') || word.contains("\u00AD");
  for (const auto& [largest, smallest, widthFactor, isWrapped] : fits) {
    if (isWrapped && !hasBreak) continue;
    const Engine::TextStyle style{largest, label.Style().weight, 1.1f, widthFactor};
    const Engine::TextLayout layout =
        FitText(label.GetScene().Resources().fonts, word, style, smallest, room, isWrapped);
    label.SetStyle(layout.style);
    label.SetWrapped(isWrapped);
    if (layout.size.x <= room.x + 0.01f) break;  // a word shrunk to fit may be wider by a rounding error
  }
  label.SetText(std::move(word));
}

}  // namespace Tilvane
