#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Scene/Component.h"

namespace Engine {

// A one-off burst of particles emitted from the object's rectangle: confetti, sparks, stars.
class Particles : public Component {
 public:
  struct Look {
    int count = 40;
    float seconds = 0;    // emission time; 0 for all at once
    float life = 1.5f;    // seconds
    float speed = 900;    // units a second, for the fastest
    float direction = 0;  // degrees clockwise from the top
    float spread = 360;   // degrees
    float gravity = 0;    // units per second squared
    float size = 32;      // of the largest
    float spin = 0;       // turns a second, for the fastest
    std::string picture;  // or small pennants when empty
    std::vector<Color> colors{Color{}};
  };
  void SetLook(Look look) { _look = std::move(look); }

  // The same seed gives the same burst.
  void Play(std::uint32_t seed = 1);
  bool IsPlaying() const { return _age >= 0; }

 private:
  void Update() override;
  void Draw(Painter& painter) override;

  Look _look;
  std::uint32_t _seed = 1;
  float _age = -1;  // seconds since the start
};

}  // namespace Engine
