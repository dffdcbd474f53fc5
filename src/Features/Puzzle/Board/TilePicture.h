#pragma once

#include <string>

#include "Engine/Text/Letters.h"

namespace Tilvane {

// The address of a picture level's picture.
inline std::string GetPictureLevelSprite(const std::string& name) {
  return "pictures/" + Engine::ToLower(name);
}

}  // namespace Tilvane
