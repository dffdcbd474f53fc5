/*
 * Walks a PNG from its signature through its chunks up to IEND and compares each stored checksum
 * with one computed from the bytes, without inflating any pixels.
 */
#include "Engine/Draw/PngCheck.h"

#include <cstring>
#include <png.h>
#include <zlib.h>

namespace Engine {

bool IsIntactPng(std::span<const std::byte> file) {
  constexpr std::size_t SignatureSize = 8;
  constexpr std::size_t FieldSize = 4;  // a chunk is its length, its type, the data and a checksum
  std::span rest(reinterpret_cast<const png_byte*>(file.data()), file.size());
  if (rest.size() < SignatureSize || png_sig_cmp(rest.data(), 0, SignatureSize) != 0) return false;

  // Three fields are the size of a chunk without data, so here the length can be read and the
  // subtraction below can't wrap around.
  for (rest = rest.subspan(SignatureSize); rest.size() >= 3 * FieldSize;) {
    const std::size_t length = png_get_uint_32(rest.data());
    if (length > rest.size() - 3 * FieldSize) return false;
    const auto typeAndData = rest.subspan(FieldSize, FieldSize + length);
    const png_uint_32 checksum = png_get_uint_32(typeAndData.data() + typeAndData.size());
    // The checksum covers the type and the data, not the length.
    if (crc32_z(0, typeAndData.data(), typeAndData.size()) != checksum) return false;
    if (std::memcmp(typeAndData.data(), "IEND", FieldSize) == 0) return true;
    rest = rest.subspan(3 * FieldSize + length);
  }
  return false;
}

}  // namespace Engine
