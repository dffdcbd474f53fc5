/*
 * Fills 16 bytes with random bits, or with a time and random bits, and prints them through
 * GuidText. GuidText reverses the bytes of the first three groups, so the version digit, which
 * begins the third group, is in byte 7, and both generators lay out their bytes to suit that.
 */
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
  // Sets the top two bits to 10, the variant, so the fourth group begins with 8, 9, a or b.
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  return GuidText(bytes);
}

std::string NewTimeOrderedGuid(std::chrono::system_clock::time_point time) {
  // Each thread seeds its own generator once, so no lock is needed.
  thread_local std::mt19937_64 random = [] {
    std::random_device device;
    std::seed_seq seed{device(), device(), device(), device()};
    return std::mt19937_64(seed);
  }();
  const std::uint64_t micros = std::chrono::floor<std::chrono::microseconds>(time.time_since_epoch()).count();
  // The milliseconds fill the upper 48 bits and the rest of the time the lowest 12. 1234567
  // microseconds give 1234 and 567 * 4096 / 1000 = 2322; the largest rest, 999, gives 4091, which
  // still fits.
  const std::uint64_t high = (micros / 1000) << 16 | 0x7000 | (micros % 1000 * 4096 / 1000);
  const std::uint64_t low = random() >> 2 | 1ULL << 63;

  std::array<std::uint8_t, 16> bytes;
  auto next = bytes.begin();
  // This order undoes the reversal in GuidText, so the printed text starts with the highest byte
  // and sorts by time.
  for (const int shift : {32, 40, 48, 56, 16, 24, 0, 8}) *next++ = static_cast<std::uint8_t>(high >> shift);
  for (int shift = 56; shift >= 0; shift -= 8) *next++ = static_cast<std::uint8_t>(low >> shift);
  return GuidText(bytes);
}

}  // namespace Engine
