#pragma once

#include <string>

#include "Engine/Draw/Pictures.h"

namespace Tilvane {

// The address of the picture with that name. Empty when there is none, and then the name itself is shown: a
// downloaded level may name pictures that this version lacks. The log gets each such name once.
std::string GetPictureLevelSprite(const Engine::Pictures& pictures, const std::string& name);

}  // namespace Tilvane
