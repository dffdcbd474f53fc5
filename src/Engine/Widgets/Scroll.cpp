#include "Engine/Widgets/Scroll.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {
constexpr float Friction = 2.2f;    // deceleration of a glide, per second
constexpr float Pull = 14;          // attraction to an end or a resting position, per second
constexpr float SlowestGlide = 25;  // units a second
}  // namespace

void Scroll::Awake() {
  Object().SetClips(true);
  _area = &Object().FindOrAdd<TouchArea>();
  _connections.push_back(_area->Pressed.Subscribe([this](const Touch&) { Stop(); }));
  _connections.push_back(_area->Released.Subscribe([this](const Touch&) { LetGo(); }));
  _connections.push_back(_area->DragStarted.Subscribe([this](const Touch&) {
    Stop();
    _isDragged = true;
    DragStarted();
  }));
  _connections.push_back(_area->Dragged.Subscribe([this](const Touch& touch) { Drag(-Along(touch.moved)); }));
  _connections.push_back(_area->DragEnded.Subscribe([this](const Touch&) {
    _isDragged = false;
    LetGo();
    DragEnded();
  }));
}

float Scroll::Position() const {
  if (_held) return *_held;
  return _end > 0 ? _offset / _end : 0;
}

void Scroll::SetPosition(float position) {
  Stop();
  _held = position;
  _offset = position * _end;
  ShiftContent();
}

void Scroll::Drag(float by) {
  // Past an end, the content follows the finger with increasing resistance.
  const float beyond = _offset < 0 ? -_offset : _offset - _end;
  if (beyond > 0 && (by < 0) == (_offset < 0))
    by *= 0.55f * std::max(1 - beyond / Along(Object().Size()), 0.0f);
  _offset += by;
  ShiftContent();
}

void Scroll::Stop() {
  _held.reset();
  _speed = 0;
  SetGliding(false);
}

void Scroll::LetGo() {
  _rest.reset();
  if (restAt && _end > 0) _rest = restAt((_offset + _speed / Friction) / _end) * _end;
  SetGliding(true);
}

// During a glide, a touch only stops it and doesn't reach the content.
void Scroll::SetGliding(bool isGliding) {
  if (_isGliding == isGliding) return;
  _isGliding = isGliding;
  Group group = Content().GetGroup();
  group.catchesTouches = !isGliding;
  Content().SetGroup(group);
}

void Scroll::Update() {
  // Not read at rest, since that would keep the loop awake.
  const auto seconds = _isDragged || _isGliding ? static_cast<float>(GetScene().GetLoop().DeltaTime()) : 0;
  if (_isDragged && seconds > 0) _speed = Mix(_speed, (_offset - _offsetBefore) / seconds, 0.35f);
  if (_isGliding) Glide(seconds);
  _offsetBefore = _offset;
  if (const float position = Position(); position != _reported) Moved(_reported = position);
}

void Scroll::Glide(float seconds) {
  const float inside = std::clamp(_offset, 0.0f, _end);
  if (_rest || inside != _offset) {
    // A critically damped spring.
    const float rest = _rest.value_or(inside);
    const float away = _offset - rest, change = (_speed + Pull * away) * seconds,
                fade = std::exp(-Pull * seconds);
    _offset = rest + (away + change) * fade;
    _speed = (_speed - Pull * change) * fade;
    if (std::abs(_speed) < SlowestGlide && std::abs(_offset - rest) < 1) {
      _offset = rest;
      SetGliding(false);
    }
  } else {
    _offset += _speed * seconds;
    _speed *= std::exp(-Friction * seconds);
    if (std::abs(_speed) < SlowestGlide) SetGliding(false);
  }
  ShiftContent();
}

void Scroll::ShiftContent() {
  // Moved by whole pixels, so that rounding doesn't change the size of the content.
  const float scale = GetScene().PixelScale();
  const float shift = -std::round(_offset * scale) / scale;
  Object().SetContentShift(_direction == TouchArea::Drags::Vertical ? Vec2{0, shift} : Vec2{shift, 0});
}

void Scroll::Arrange() {
  const float end = std::max(Along(Content().Size() - Object().Size()), 0.0f);
  if (std::exchange(_end, end) == end) return;
  _area->takesDrags = _end > 0 ? _direction : TouchArea::Drags::None;
  _offset = _held ? *_held * _end : std::clamp(_offset, 0.0f, _end);
  ShiftContent();
}

}  // namespace Engine
