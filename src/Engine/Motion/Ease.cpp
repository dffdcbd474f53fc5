/*
 * Easing curves from 0 to 1: In starts slowly, Out is its mirror image, 1 - In(1 - time), and
 * InOut joins a half of each at 0.5.
 */
#include "Engine/Motion/Ease.h"

#include <cmath>
#include <numbers>

namespace Engine::Eases {

namespace {
constexpr float Pi = std::numbers::pi_v<float>;
// Lets the Back curves leave the range by a tenth: InBack(0.42) is about -0.1.
constexpr float Overshoot = 1.70158f;
}  // namespace

float Linear(float time) { return time; }
float InQuad(float time) { return time * time; }
float OutQuad(float time) { return 1 - InQuad(1 - time); }
// 0.25 gives 0.125 and 0.75 gives 0.875.
float InOutQuad(float time) { return time < 0.5f ? InQuad(2 * time) / 2 : 1 - InQuad(2 - 2 * time) / 2; }
float InCubic(float time) { return time * time * time; }
float OutCubic(float time) { return 1 - InCubic(1 - time); }
float InOutCubic(float time) { return time < 0.5f ? InCubic(2 * time) / 2 : 1 - InCubic(2 - 2 * time) / 2; }
float InSine(float time) { return 1 - std::cos(time * Pi / 2); }
float OutSine(float time) { return std::sin(time * Pi / 2); }
float InOutSine(float time) { return (1 - std::cos(time * Pi)) / 2; }
// The formula alone would end at 1 - 1/1024.
float OutExpo(float time) { return time >= 1 ? 1 : 1 - std::exp2(-10 * time); }
float InBack(float time) { return time * time * ((Overshoot + 1) * time - Overshoot); }
float OutBack(float time) { return 1 - InBack(1 - time); }

}  // namespace Engine::Eases
