#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"

namespace Tilvane::Trivia {

// The colours of a card and of its hinted words.
struct TriviaCategoryStyleSetting {
  Engine::Color MainColor;
  Engine::Color ContainerColor;
  Engine::Color BorderColor;
};

struct TriviaCategoryStyleSettings {
  std::vector<TriviaCategoryStyleSetting> CategoryStyleSettings;
};

}  // namespace Tilvane::Trivia
