#include "Engine/Widgets/Label.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void Label::MarkChanged() {
  _laidOutFor = {-1, -1};
  GetScene().MarkChanged();
}

void Label::SetText(std::string text) {
  if (_text == text) return;
  _text = std::move(text);
  MarkChanged();
}

void Label::SetStyle(const TextStyle& style) {
  if (_style == style) return;
  _style = style;
  MarkChanged();
}

void Label::SetColor(Color color) {
  if (_color == color) return;
  _color = color;
  GetScene().MarkChanged();
}

void Label::SetAlign(Vec2 align) {
  _align = align;
  GetScene().MarkChanged();
}

void Label::SetMinSize(float size) {
  _minSize = size;
  MarkChanged();
}

void Label::SetWrapped(bool isWrapped) {
  _isWrapped = isWrapped;
  MarkChanged();
}

const TextLayout& Label::Layout() {
  Fonts& fonts = GetScene().Resources().fonts;
  const Vec2 size = Object().Size();
  if (size != _laidOutFor || _fontsVersion != fonts.Version()) {
    _laidOutFor = size;
    _fontsVersion = fonts.Version();
    _layout = _minSize > 0 ? FitText(fonts, _text, _style, _minSize, size, _isWrapped)
                           : LayOutText(fonts, _text, _style, _isWrapped ? size.x : 0);
  }
  return _layout;
}

std::optional<Vec2> Label::PreferredSize() {
  return LayOutText(GetScene().Resources().fonts, _text, _style, _isWrapped ? Object().Size().x : 0).size;
}

void Label::Draw(Painter& painter) {
  if (!_text.empty()) painter.Text(Layout(), Object().LocalRect(), _align, _color);
}

}  // namespace Engine
