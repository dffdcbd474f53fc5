/*
 * Shows a number through `write`, and counts by setting rounded values between the old and the new
 * number as an animation runs.
 */
#include "Engine/Widgets/CountLabel.h"

#include "Engine/Motion/Motion.h"

namespace Engine {

void CountLabel::SetValue(int value) {
  _value = value;
  SetText(write(value));
}

Task<> CountLabel::CountTo(int value, float seconds) {
  const int from = _value;
  co_await Animate(Object(), seconds, Eases::OutSine, [=, this](float part) {
    SetValue(static_cast<int>(std::lrint(from + (static_cast<double>(value) - from) * part)));
  });
}

}  // namespace Engine
