#pragma once

#include <string>

#include "Engine/Draw/Pictures.h"
#include "Engine/Text/Letters.h"

namespace Tilvane {

// The address of the picture with that name. Empty when there is none, and then the name itself is shown: a
// downloaded level may name pictures that this version lacks.
inline std::string GetPictureLevelSprite(const Engine::Pictures& pictures, const std::string& name) {
  std::string address = "pictures/" + Engine::ToLower(name);
  return pictures.Has(address) ? address : std::string();
}

}  // namespace Tilvane
