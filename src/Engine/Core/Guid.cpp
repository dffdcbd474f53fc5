#include "Engine/Core/Guid.h"

#include <algorithm>
#include <random>
#include <string_view>

namespace Engine {

std::string GuidText(const std::array<std::uint8_t, 16>& bytes) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string text;
  for (const int index : {3, 2, 1, 0, -1, 5, 4, -1, 7, 6, -1, 8, 9, -1, 10, 11, 12, 13, 14, 15}) {
    if (index < 0) {
      text += '-';
    } else {
      text += digits[bytes[index] >> 4];
      text += digits[bytes[index] & 15];
    }
  }
  return text;
}

std::string NewGuid() {
  std::array<std::uint8_t, 16> bytes;
  std::random_device device;
  std::ranges::generate(bytes, [&] { return static_cast<std::uint8_t>(device()); });
  bytes[7] = (bytes[7] & 0x0f) | 0x40;  // version 4: random
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  return GuidText(bytes);
}

}  // namespace Engine
