#pragma once

#include <string_view>

namespace Engine {

// Compares Unicode code points, in any script.
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

}  // namespace Engine
