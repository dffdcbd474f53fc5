#pragma once

#include <vector>

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"

namespace Engine {

struct Padding {
  float left = 0, top = 0, right = 0, bottom = 0;
};

// Lays the active children out in a row or a column, in their own sizes.
class Stack : public Component {
 public:
  enum class Direction { Row, Column };

  Direction direction = Direction::Row;
  float spacing = 0;
  Padding padding;
  Vec2 align{0.5f, 0.5f};  // of the whole row in the rectangle, and of each child across it

 private:
  std::optional<Vec2> PreferredSize() override;
  void Arrange() override;
};

// Lays the active children out in cells of one size, row by row.
class Grid : public Component {
 public:
  int columns = 1;
  Vec2 cell{100, 100}, spacing;
  Padding padding;
  Vec2 align{0.5f, 0};

 private:
  std::optional<Vec2> PreferredSize() override;
  void Arrange() override;
};

// Gives its own object the size of the content, up to a limit.
class MaxSizeContentFitter : public Component {
 public:
  enum class FitMode { Unconstrained, MinSize, PreferredSize };

  FitMode HorizontalFit = FitMode::PreferredSize, VerticalFit = FitMode::PreferredSize;
  float MaxWidth = 0, MaxHeight = 0;  // 0 for no limit

 private:
  void Arrange() override;
};

// Interpolates its object's position between one for tall screens and one for the shortest, by the screen's
// height.
class ScreenHeightFollower : public Component {
 public:
  static constexpr float TallScreen = 2340, ShortestScreen = 1920;

  ScreenHeightFollower(Vec2 onTall, Vec2 onShortest) : _onTall(onTall), _onShortest(onShortest) {}

 private:
  void Awake() override { Arrange(); }
  void Arrange() override;

  Vec2 _onTall, _onShortest;
};

// Gives its object another position, and optionally another size, while the safe area is low.
class CompactPlacement : public Component {
 public:
  static constexpr float RegularHeight = 2190;  // the least height of the safe area for the regular placement

  CompactPlacement(Vec2 position, std::optional<Vec2> size) : _position(position), _size(size) {}

 private:
  void Awake() override;
  void Apply();

  Vec2 _position;
  std::optional<Vec2> _size;
  Vec2 _regularPosition, _regularSize;
  Connection _resized;
};

// Keeps its object within the scene's safe area.
class SafeArea : public Component {
 public:
  // `top` fits the upper and right edges, `bottom` the lower and left ones.
  explicit SafeArea(bool top = true, bool bottom = true) : _top(top), _bottom(bottom) {}

 private:
  void Awake() override;
  void Arrange() override;

  bool _top, _bottom;
};

}  // namespace Engine
