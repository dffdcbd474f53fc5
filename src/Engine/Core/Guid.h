#pragma once

#include <array>
#include <chrono>
#include <cstdint>
#include <string>

namespace Engine {

// "3b241101-e2bb-4255-8caf-4136c566a962". The first three groups have their least significant byte first.
std::string GuidText(const std::array<std::uint8_t, 16>& bytes);

// Random, and different on every device.
std::string NewGuid();

// A UUID of version 7 (RFC 9562): the time, to a fraction of a millisecond, and 62 random bits.
std::string NewTimeOrderedGuid(std::chrono::system_clock::time_point time);

}  // namespace Engine
