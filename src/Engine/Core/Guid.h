#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace Engine {

// "3b241101-e2bb-4255-8caf-4136c566a962". The first three groups have their least significant byte first.
std::string GuidText(const std::array<std::uint8_t, 16>& bytes);

// Random, and different on every device.
std::string NewGuid();

}  // namespace Engine
