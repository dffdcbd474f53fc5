#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// A dot for each page, in a <Row>. Of many pages only those around the current one have a dot, and a smaller
// one at an end says that there are more.
class PageDots {
 public:
  static constexpr int MostDots = 9;

  struct Colors {
    Engine::Color current = Engine::Color::Hex(0xFFD878);
    Engine::Color other = Engine::Color::Hex(0xFFFFFF, 0.35f);
  };

  PageDots(Engine::SceneObject& row, int pageCount, const Colors& colors);

  void SetPage(int page);

 private:
  Engine::SceneObject& _row;
  int _pageCount;
  Colors _colors;
};

}  // namespace Tilvane
