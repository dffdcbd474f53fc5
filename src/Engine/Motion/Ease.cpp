#include "Engine/Motion/Ease.h"

#include <cmath>
#include <numbers>

namespace Engine::Eases {

namespace {
constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Overshoot = 1.70158f;
}  // namespace

float Linear(float time) { return time; }
float InQuad(float time) { return time * time; }
float OutQuad(float time) { return 1 - InQuad(1 - time); }
float InOutQuad(float time) { return time < 0.5f ? InQuad(2 * time) / 2 : 1 - InQuad(2 - 2 * time) / 2; }
float InCubic(float time) { return time * time * time; }
float OutCubic(float time) { return 1 - InCubic(1 - time); }
float InOutCubic(float time) { return time < 0.5f ? InCubic(2 * time) / 2 : 1 - InCubic(2 - 2 * time) / 2; }
float InSine(float time) { return 1 - std::cos(time * Pi / 2); }
float OutSine(float time) { return std::sin(time * Pi / 2); }
float InOutSine(float time) { return (1 - std::cos(time * Pi)) / 2; }
float OutExpo(float time) { return time >= 1 ? 1 : 1 - std::exp2(-10 * time); }
float InBack(float time) { return time * time * ((Overshoot + 1) * time - Overshoot); }
float OutBack(float time) { return 1 - InBack(1 - time); }

float OutElastic(float time) {
  if (time <= 0 || time >= 1) return time <= 0 ? 0 : 1;
  return std::exp2(-10 * time) * std::sin((time * 10 - 0.75f) * 2 * Pi / 3) + 1;
}

float OutBounce(float time) {
  // Four parabolas, each touching 1 where the ball lands.
  constexpr float Height = 7.5625f, Width = 2.75f;
  if (time < 1 / Width) return Height * time * time;
  const auto hop = [&](float middle, float floor) {
    const float away = time - middle / Width;
    return Height * away * away + floor;
  };
  if (time < 2 / Width) return hop(1.5f, 0.75f);
  if (time < 2.5f / Width) return hop(2.25f, 0.9375f);
  return hop(2.625f, 0.984375f);
}

Ease Curve(std::vector<Key> keys) {
  return [keys = std::move(keys)](float time) {
    if (keys.empty()) return time;
    for (std::size_t i = 1; i < keys.size(); ++i) {
      if (time > keys[i].time) continue;
      const float span = keys[i].time - keys[i - 1].time;
      const float part = span > 0 ? (time - keys[i - 1].time) / span : 1;
      return keys[i - 1].value + (keys[i].value - keys[i - 1].value) * part;
    }
    return keys.back().value;
  };
}

}  // namespace Engine::Eases
