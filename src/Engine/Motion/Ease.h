#pragma once

#include <functional>

namespace Engine {

// An easing function: maps elapsed time (0 to 1) to progress (0 to 1, some overshoot).
using Ease = std::function<float(float)>;

namespace Eases {
float Linear(float time);
float InQuad(float time);
float OutQuad(float time);
float InOutQuad(float time);
float InCubic(float time);
float OutCubic(float time);
float InOutCubic(float time);
float InSine(float time);
float OutSine(float time);
float InOutSine(float time);
float OutExpo(float time);
float InBack(float time);
float OutBack(float time);
}  // namespace Eases

}  // namespace Engine
