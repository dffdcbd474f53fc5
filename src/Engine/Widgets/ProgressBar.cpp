/*
 * Draws a bar with round ends, filled up to a value that `SetValue` keeps between 0 and 1. The
 * slider adds a knob and turns clicks and horizontal drags into values.
 */
#include "Engine/Widgets/ProgressBar.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void ProgressBar::SetValue(float value) { GetScene().Change(_value, std::clamp(value, 0.0f, 1.0f)); }

void ProgressBar::Draw(Painter& painter) {
  Rect bar = Object().LocalRect();
  const Vec2 size = bar.Size();
  painter.RoundRect(bar, size.y / 2, _look.track);
  if (_value <= 0) return;
  // The fill is never narrower than it is high, or its ends couldn't be round: at 0.05, a bar of
  // 200 by 20 is filled for 20, not 10.
  bar.max.x = bar.min.x + std::max(size.x * _value, size.y);
  painter.RoundRect(bar, size.y / 2, _look.fill.first, _look.fill.second);
}

void Slider::Awake() {
  auto& area = Object().FindOrAdd<TouchArea>();
  area.takesDrags = TouchArea::Drags::Horizontal;
  for (Signal<const Touch&>* event : {&area.Clicked, &area.DragStarted, &area.Dragged}) {
    _connections.push_back(event->Subscribe([this](const Touch& touch) { Follow(touch); }));
  }
}

void Slider::Follow(const Touch& touch) {
  const Rect bar = Object().LocalRect();
  const float height = bar.Size().y;
  const float along = Object().ToCanvas().Inverted().Apply(touch.position).x - bar.min.x;
  const float before = Value();
  // The knob's centre stays half a height away from both ends. On a bar of 220 by 20, a touch at
  // 110 gives (110 - 10) / 200 = 0.5.
  SetValue((along - height / 2) / (bar.Size().x - height));
  // Compared after clamping, so dragging on past an end raises nothing.
  if (Value() != before) Changed(Value());
}

void Slider::Draw(Painter& painter) {
  ProgressBar::Draw(painter);
  const Rect bar = Object().LocalRect();
  const float height = bar.Size().y;
  const Vec2 center{Mix(bar.min.x + height / 2, bar.max.x - height / 2, Value()), bar.Center().y};
  painter.RoundRect(Rect{center, center}.Grown(height * 0.75f), height * 0.75f, _look.knob);
}

}  // namespace Engine
