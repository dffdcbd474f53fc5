#pragma once

#include <string>

#include "Engine/Async/Task.h"
#include "Engine/Scene/SceneObject.h"
#include "Features/Puzzle/Board/CategoryColors.h"

namespace Tilvane {

// Holds the tiles of a category together: a strip behind them, and a pennant with its name. The extra
// category's column has a larger, bright pennant.
class ColorCategoryView : public Engine::Component {
 public:
  // Both layers are as large as the field: this one, above the tiles, and that of the strip below them.
  void Initialize(const Engine::Rect& tiles, Engine::SceneObject& stripLayer, const ColorCategoryData& colors,
                  const std::string& name);

  Engine::Task<> RollOutStrip(float seconds);
  Engine::Task<> RollOutBanner();
  Engine::Task<> PlayGlare();

  // Moves a row's pennant to the row's far end, out of the way of the extra category's column. A row that was
  // drawn together has grown to these tiles.
  Engine::Task<> MakeWay(const Engine::Rect& tiles);

  const Engine::Rect& Area() const { return _area; }  // of the strip

 private:
  bool IsColumn() const { return _area.Size().y > _area.Size().x; }
  float BannerWidth() const;
  Engine::Vec2 PennantPlace() const;

  Engine::Rect _area;
  Engine::SceneObject* _strip = nullptr;
  Engine::SceneObject* _pennant = nullptr;
};

}  // namespace Tilvane
