#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"
#include "Features/Common/Level/GameFieldSettings.h"

namespace Tilvane {

// The area of a screen that holds the tiles: the empty cells, and above them layers of the field's size.
class TileViewsField : public Engine::Component {
 public:
  void ReadTemplate(const Engine::Attributes& attributes);
  void Initialize(const GameFieldSettings& board);

  Engine::SceneObject& Strips() const { return Object().Get("strips"); }  // behind complete rows
  Engine::SceneObject& Tiles() const { return Object().Get("tiles"); }
  Engine::SceneObject& Banners() const { return Object().Get("banners"); }  // with the names of rows
  Engine::SceneObject& Moving() const { return Object().Get("moving"); }    // above everything on the screen

  // Converts a canvas position to one relative to the field's upper left corner.
  Engine::Vec2 ToField(Engine::Vec2 position) const;

 private:
  void Draw(Engine::Painter& painter) override;

  Engine::Color _cellColor;
  float _cellRadius = 0;
  const GameFieldSettings* _board = nullptr;
};

}  // namespace Tilvane
