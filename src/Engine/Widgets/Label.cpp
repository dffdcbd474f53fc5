/*
 * Lays out a text only when it is needed and keeps the result. Setters that affect the layout
 * invalidate it, and `Layout` also renews it when the rectangle's size or the version of the fonts
 * differs from that of the last layout.
 */
#include "Engine/Widgets/Label.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

template <class Value>
void Label::ChangeLayout(Value& part, std::type_identity_t<Value> value) {
  // No rectangle has this size, so the next call of `Layout` can't take the old layout for a
  // current one.
  if (GetScene().Change(part, std::move(value))) _laidOutFor = {-1, -1};
}

void Label::SetText(std::string text) { ChangeLayout(_text, std::move(text)); }
void Label::SetStyle(const TextStyle& style) { ChangeLayout(_style, style); }
void Label::SetMinSize(float size) { ChangeLayout(_minSize, size); }
void Label::SetWrapped(bool isWrapped) { ChangeLayout(_isWrapped, isWrapped); }
void Label::SetColor(Color color) { GetScene().Change(_color, color); }
void Label::SetAlign(Vec2 align) { GetScene().Change(_align, align); }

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
  // Measured in the full style, without `_minSize`, as shrinking depends on the very rectangle
  // this size may decide.
  return LayOutText(GetScene().Resources().fonts, _text, _style, _isWrapped ? Object().Size().x : 0).size;
}

void Label::Draw(Painter& painter) {
  if (!_text.empty()) painter.Text(Layout(), Object().LocalRect(), _align, _color);
}

}  // namespace Engine
