#pragma once

#include <string_view>

namespace Engine {

// Letter by letter, in every alphabet.
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

}  // namespace Engine
