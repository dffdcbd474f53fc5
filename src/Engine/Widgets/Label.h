#pragma once

#include <string>

#include "Engine/Scene/Component.h"
#include "Engine/Text/TextLayout.h"

namespace Engine {

// A text in its object's rectangle.
class Label : public Component {
 public:
  const std::string& Text() const { return _text; }
  void SetText(std::string text);

  const TextStyle& Style() const { return _style; }
  void SetStyle(const TextStyle& style);

  Color GetColor() const { return _color; }
  void SetColor(Color color);

  // 0 left or top, 0.5 centred, 1 right or bottom.
  void SetAlign(Vec2 align);

  // Shrinks down to this size to fit the rectangle; 0 for a text that keeps its size.
  void SetMinSize(float size);
  void SetWrapped(bool isWrapped);

  // The layout for the current rectangle.
  const TextLayout& Layout();

 private:
  std::optional<Vec2> PreferredSize() override;
  void Draw(Painter& painter) override;
  template <class Value>
  void ChangeLayout(Value& part, std::type_identity_t<Value> value);

  std::string _text;
  TextStyle _style;
  Color _color{0, 0, 0, 1};
  Vec2 _align{0.5f, 0.5f};
  float _minSize = 0;
  bool _isWrapped = false;

  TextLayout _layout;
  Vec2 _laidOutFor{-1, -1};
  std::uint32_t _fontsVersion = 0;
};

}  // namespace Engine
