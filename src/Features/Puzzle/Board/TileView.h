#pragma once

#include <functional>
#include <string>

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Puzzle/Board/CategoryColors.h"
#include "Features/Puzzle/CipherWords/CipherWordsLevelData.h"

namespace Engine {
class Templates;
}

namespace Tilvane {

// The view of a tile, without any rules. A new animation interrupts the previous one and continues from its
// current state.
class TileView : public Engine::Component {
 public:
  // Positions refer to the tile's centre on the field. While it moves, the tile is on the upper of the two
  // layers.
  void Initialize(Engine::Vec2 size, Engine::SceneObject& layer, Engine::SceneObject& upperLayer);

  // The tile's content.
  void SetWord(const std::string& word);
  void SetPicture(const std::string& address);
  const std::string& Word() const { return _word->Text(); }

  // Marks it as one that can be turned over, or whose letters are mixed up or missing.
  enum class Kind { Plain, DoubleSided, Anagram, Blanks };
  static Kind KindOf(CipherWordsType type) {
    return type == CipherWordsType::Anagram ? Kind::Anagram : Kind::Blanks;
  }
  void SetKind(Kind kind);

  // A key of the chest quest. It leaves the tile when it is collected.
  void AddKey(Engine::Templates& templates);
  void CollectKey();  // does nothing without one

  // The position of the tile's cell.
  void SetStartPosition(Engine::Vec2 position) { _startPosition = position; }
  Engine::Vec2 StartPosition() const { return _startPosition; }
  void SetPosition(Engine::Vec2 position);
  bool HasLanded() const { return Object().Parent() == _layer; }

  // --- Input ---
  void Touch();                      // lifts it a little, where it is
  void PickUp(Engine::Vec2 finger);  // lifts it above the finger, so that the word below can be read
  void Follow(Engine::Vec2 finger);
  void Refuse();                           // shakes to show that it can't be dragged
  void EnableCheckMouseOver(bool isOver);  // a dragged tile hovers over this one

  // Glides to its cell and settles.
  void PutDown(std::function<void()> landed = {});

  // --- Board events ---
  enum class Paint { Plain, ColorHint, Complete };
  void PaintAs(Paint paint, const ColorCategoryData& colors, bool isAtOnce = false);

  Engine::Task<> AnimateSpawn(float delay);
  static constexpr float FlipTime = 0.3f;
  void AnimateFlip(std::string word);  // turns it over, to the side with that word
  void SlideTo(Engine::Vec2 position, float size, float seconds);
  void ResizeTo(float size, float seconds);
  void Drop();  // to its cell, into a gap that a merge has left
  void Bounce(float growth);
  void RevealCipherWords(const std::string& word);  // a tile that shows a picture keeps it

 private:
  void Awake() override;
  void LiftTo(float lift, float seconds);
  Engine::Task<> Glide(std::function<void()> landed);
  Engine::Task<> AnimateDrop();
  Engine::Task<> TurnOver();
  void EnableTileDropState(bool isDropping);
  void Refresh();

  Engine::Plate* _shadow = nullptr;
  Engine::Plate* _face = nullptr;
  Engine::Label* _word = nullptr;
  Engine::Image* _picture = nullptr;
  Engine::Plate::Look _look, _lookBelow;
  Paint _paint = Paint::Plain;
  Engine::Color _plainWord;
  std::string _nextWord;  // comes up in the middle of a flip

  Engine::SceneObject* _layer = nullptr;
  Engine::SceneObject* _upperLayer = nullptr;
  Engine::Vec2 _startPosition, _finger, _fromFinger;
  float _lift = 0;        // 0 on the table, 1 in the hand
  float _below = 0;       // 1 while a dragged tile hovers over it
  float _size = 1;        // 0 before it appears
  float _rowSize = 1;     // less in a solved row of pictures
  float _width = 1;       // less while it is turned over
  float _sway = 0;        // degrees
  float _height = 1;      // less while it drops
  float _dropShadow = 0;  // 1 while it drops

  Engine::Movement _lifting, _moving, _hovering, _painting, _writing, _sizing, _resizing, _swaying, _shading,
      _flipping;
};

}  // namespace Tilvane
