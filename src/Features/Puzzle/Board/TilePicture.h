#pragma once

#include <string>

#include "Engine/Text/Letters.h"

namespace Tilvane {

// The address of what a picture level calls so.
inline std::string GetPictureLevelSprite(const std::string& name) {
  return "pictures/" + Engine::ToLower(name);
}

}  // namespace Tilvane
