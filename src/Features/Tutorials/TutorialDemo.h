#pragma once

#include <array>
#include <string>
#include <vector>

#include "Features/Board/TileView.h"

namespace Tilvane {

// A few tiles that show, over and over, what a page of a tutorial tells.
class TutorialDemo : public Engine::Component {
 public:
  // Four words that belong together, and one that doesn't.
  using Words = std::array<std::string, 5>;
  void Initialize(const Words& words, const ColorCategoryData& colors);

  // "Swap", "Hint", "Slide" or "Flip".
  void Play(const std::string& scene);

 private:
  void LayOut(bool isSolved);
  Engine::Task<> Swap();
  Engine::Task<> Hint();
  Engine::Task<> Slide();
  Engine::Task<> Flip();
  Engine::Task<> Paint(TileView::Paint paint, std::vector<int> tiles, const ColorCategoryData& colors);
  Engine::Task<> MoveHandTo(Engine::Vec2 position);

  Words _words;
  ColorCategoryData _colors;
  std::vector<TileView*> _tiles;
  Engine::Movement _scene;
};

}  // namespace Tilvane
