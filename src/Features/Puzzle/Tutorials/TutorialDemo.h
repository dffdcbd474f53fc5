#pragma once

#include <array>
#include <string>
#include <vector>

#include "Features/Puzzle/Board/TileView.h"

namespace Tilvane {

// A row of tiles, as long as on the usual board, and one below it, which demonstrate a tutorial page in a
// loop.
class TutorialDemo : public Engine::Component {
 public:
  static constexpr int RowLength = 6;

  struct Example {
    std::array<std::string, RowLength + 1> words;  // the second belongs to another category
    std::string category;
    ColorCategoryData colors;
    std::string cipher = {};  // what is shown of the second word until it is solved
    CipherWordsType cipherType = CipherWordsType::Anagram;
    bool showsPictures = false;             // the words are the names of pictures
    int hintWordCount = 2;                  // painted by a colour hint
    std::vector<std::string> merging = {};  // words that turn into one; empty where none do
    std::string merged = {};
    ColorCategoryData mergingColors = {};
  };
  void Initialize(Example example) { _example = std::move(example); }

  // "Swap", "Hint", "Name", "Slide", "Flip", "Cipher", "Solve" or "Merge".
  void Play(const std::string& scene);

 private:
  // Without its second row the first one moves to the middle.
  void LayOut(bool isSolved, int rows = 2);
  Engine::Vec2 PlaceOf(int tile) const;
  void Write(TileView& tile, const std::string& word) const;
  Engine::Task<> Swap();
  Engine::Task<> Hint();
  Engine::Task<> Name();
  Engine::Task<> Slide();
  Engine::Task<> Flip();
  Engine::Task<> Merge();
  Engine::Task<> Cipher() { return ShowCipher(TileView::Paint::Complete, {0, 1, 2, 3, 4, 5}); }
  Engine::Task<> Solve() { return ShowCipher(TileView::Paint::ColorHint, {1}); }
  Engine::Task<> ShowCipher(TileView::Paint paint, std::vector<int> tiles);
  Engine::Task<> Paint(TileView::Paint paint, std::vector<int> tiles, const ColorCategoryData& colors);
  Engine::Task<> MoveHandTo(Engine::Vec2 position);

  Example _example;
  std::vector<TileView*> _tiles;
  float _shift = 0;  // of all tiles, downwards
  Engine::Movement _scene;
};

}  // namespace Tilvane
