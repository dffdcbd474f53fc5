#include "Room.h"

#include <numeric>

// Eight echoes of different length feed one another, each a little duller every time round.
void AddRoom(Sound& sound, double share, bool loops) {
  if (share <= 0) return;
  constexpr std::array<std::size_t, 8> lengths = {1423, 1637, 1861, 2083, 2311, 2591, 2837, 3137};
  constexpr float kept = .84f, dullness = .35f;

  std::array<std::vector<float>, 8> lines;
  std::array<float, 8> dull{};
  for (std::size_t i = 0; i < 8; ++i) lines[i].resize(lengths[i]);

  const Sound dry = sound;
  std::size_t now = 0;
  for (int round = loops ? 0 : 1; round < 2; ++round)
    for (std::size_t at = 0; at < dry.size(); ++at, ++now) {
      std::array<float, 8> out;
      for (std::size_t i = 0; i < 8; ++i) {
        dull[i] += (1 - dullness) * (lines[i][now % lengths[i]] - dull[i]);
        out[i] = dull[i];
      }
      // Every line receives itself less a quarter of the sum: nothing is lost or won by the mixing.
      const float mixed = std::accumulate(out.begin(), out.end(), 0.f) / 4;
      for (std::size_t i = 0; i < 8; ++i)
        lines[i][now % lengths[i]] = dry[at][i % 2] + kept * (out[i] - mixed);
      if (round == 0) continue;
      for (std::size_t side = 0; side < 2; ++side)
        sound[at][side] += float(share) * .35f * (out[side] - out[side + 2] + out[side + 4] - out[side + 6]);
    }
}
