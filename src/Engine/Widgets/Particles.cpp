/*
 * Plays a burst whose only changing state is its age. `Play` sets the seed and restarts the age,
 * `Update` advances it until the last particle must be gone, and `Draw` rebuilds the whole burst
 * from the seed each time. This works only while every frame takes the same random numbers in the
 * same order.
 */
#include "Engine/Widgets/Particles.h"

#include <numbers>
#include <random>

#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {

constexpr float Air = 2.5f;  // air resistance, per second
constexpr float Turn = 2 * std::numbers::pi_v<float>;

}  // namespace

void Particles::Play(std::uint32_t seed) {
  _seed = seed;
  _age = 0;
  GetScene().MarkChanged();
}

void Particles::Update() {
  if (!IsPlaying()) return;
  _age += static_cast<float>(GetScene().GetLoop().DeltaTime());
  // The last particle may start at the end of the emission and still has its life ahead: 0.5 and
  // 1.5 seconds make 2. A negative age means that nothing plays.
  if (_age > _look.seconds + _look.life) _age = -1;
  GetScene().MarkChanged();
}

// Each position is computed from the seed and the time, so particles need no state.
void Particles::Draw(Painter& painter) {
  if (!IsPlaying()) return;
  std::minstd_rand generator(_seed);
  const auto random = [&](float from, float to) {
    return Mix(from, to, static_cast<float>(generator()) / static_cast<float>(std::minstd_rand::max()));
  };
  const Rect origin = Object().LocalRect();
  const Affine place = painter.place;
  for (int i = 0; i < _look.count; ++i) {
    // All random numbers of a particle are taken before the check that may skip it. Skipping
    // earlier would shift the numbers of those after it, and they would jump as others appear or
    // die.
    const float age = _age - random(0, _look.seconds);
    const Vec2 start{random(origin.min.x, origin.max.x), random(origin.min.y, origin.max.y)};
    const float heading = (_look.direction + random(-0.5f, 0.5f) * _look.spread) / 360 * Turn;
    const float speed = random(0.3f, 1) * _look.speed;
    const float size = random(0.6f, 1);
    const float spin = random(-1, 1) * _look.spin * Turn, facing = random(0, Turn);
    const float left = 1 - age / _look.life;
    if (age < 0 || left <= 0) continue;

    // The speed fades by exp(-Air * age), and this is its sum over time. It approaches 1 / 2.5 =
    // 0.4, so a particle with a speed of 900 gets at most 360 units from its start, gravity aside.
    const float way = (1 - std::exp(-Air * age)) / Air;
    const Vec2 fall{0, _look.gravity * (age - way) / Air};
    const Vec2 at = start + Vec2{std::sin(heading), -std::cos(heading)} * (speed * way) + fall;
    // Shrinks to nothing over the last quarter of its life.
    const float angle = facing + spin * age, scale = size * std::min(left * 4, 1.0f);
    Affine turned{Vec2{std::cos(angle), std::sin(angle)} * scale,
                  Vec2{-std::sin(angle), std::cos(angle)} * scale, at};
    // Paper turns over as it flies.
    if (_look.picture.empty()) turned.xAxis = turned.xAxis * std::cos(facing + 2 * spin * age);
    painter.place = place * turned;
    // Colours are handed out in turn, so the list must not be empty.
    const Color color = _look.colors[static_cast<std::size_t>(i) % _look.colors.size()];
    const Vec2 half = Vec2{_look.size, _look.size} * 0.5f;
    if (_look.picture.empty()) {
      painter.Banner({half * Vec2{-1, -0.6f}, half * Vec2{1, 0.6f}}, 0, _look.size / 4, color);
    } else {
      painter.Picture(_look.picture, {half * -1, half}, color);
    }
  }
  // The caller's painter still holds the last particle's transform here.
  painter.place = place;
}

}  // namespace Engine
