#pragma once

#include <functional>
#include <vector>

namespace Engine {

// How far a movement has come (0 to 1, some overshoot) when the given part of its time is over.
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
float OutElastic(float time);
float OutBounce(float time);

struct Key {
  float time, value;
};
// Straight lines between authored points.
Ease Curve(std::vector<Key> keys);
}  // namespace Eases

}  // namespace Engine
