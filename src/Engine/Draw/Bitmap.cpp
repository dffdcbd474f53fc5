/*
 * Turns PNG data into premultiplied pixels and back, and scales bitmaps. Reading and writing go
 * through libpng's simplified interface, and a failed read ends in an empty bitmap. Scaling first
 * works out, for columns and rows separately, which source pixels feed each new one, and then
 * applies those shares to the four channels of a pixel together.
 */
#include "Engine/Draw/Bitmap.h"

#include <algorithm>
#include <bit>
#include <png.h>

namespace Engine {

Bitmap DecodePng(std::span<const std::byte> data) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, data.data(), data.size())) return {};
  image.format = PNG_FORMAT_BGRA;
  // Tested before the bitmap is allocated, since the header alone decides how much memory that
  // takes. Leaving here needs png_image_free, which png_image_finish_read otherwise does itself.
  if (image.width > 8192 || image.height > 8192) {
    png_image_free(&image);
    return {};
  }
  Bitmap bitmap(static_cast<int>(image.width), static_cast<int>(image.height));
  if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), 0, nullptr)) return {};
  for (std::uint32_t& pixel : bitmap.pixels) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255) continue;
    // Adding 127 rounds to the nearest: a channel of 200 under an alpha of 128 becomes (25600 +
    // 127) / 255 = 100.
    const auto multiplied = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
    pixel = alpha << 24 | multiplied(16) | multiplied(8) | multiplied(0);
  }
  return bitmap;
}

Vec2 SizeOfPng(std::span<const std::byte> data) {
  // PNG numbers are big-endian: the bytes 0, 0, 1, 2 give 258.
  const auto number = [&](std::size_t at) {
    std::uint32_t value = 0;
    for (const std::byte byte : data.subspan(at, 4))
      value = value << 8 | std::to_integer<std::uint32_t>(byte);
    return static_cast<float>(value);
  };
  return data.size() > 24 ? Vec2{number(16), number(20)} : Vec2{};
}

std::vector<std::byte> EncodePng(const Bitmap& bitmap) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(bitmap.width);
  image.height = static_cast<png_uint_32>(bitmap.height);
  image.format = PNG_FORMAT_BGRA;
  png_alloc_size_t size = 0;
  // Without a buffer, this call only finds out the size that the second one needs.
  png_image_write_to_memory(&image, nullptr, &size, 0, bitmap.pixels.data(), 0, nullptr);
  std::vector<std::byte> data(size);
  png_image_write_to_memory(&image, data.data(), &size, 0, bitmap.pixels.data(), 0, nullptr);
  data.resize(size);
  return data;
}

namespace {

// Which pixels of a row of `size` make up each of `count` new ones, and with what share.
struct Blend {
  int first;
  std::vector<float> shares;
};
// The shares of a blend add up to 1. Shrinking 3 pixels to 2 gives a step of 1.5: the first new
// pixel takes 2/3 of pixel 0 and 1/3 of pixel 1. Growing 2 to 4, the second new pixel takes 3/4 of
// pixel 0 and 1/4 of pixel 1.
std::vector<Blend> BlendsOf(int size, int count) {
  const float step = static_cast<float>(size) / static_cast<float>(count);
  const float width = std::max(step, 1.0f);  // when growing, the two nearest pixels
  std::vector<Blend> blends(static_cast<std::size_t>(count));
  for (int i = 0; i < count; ++i) {
    const float middle = (static_cast<float>(i) + 0.5f) * step;
    const float from = std::clamp(middle - width / 2, 0.0f, static_cast<float>(size) - width),
                to = from + width;
    Blend& blend = blends[static_cast<std::size_t>(i)];
    blend.first = static_cast<int>(from);
    // Rounding may put `to` just past the end; the second condition keeps the blend inside the
    // row.
    for (auto pixel = static_cast<float>(blend.first); pixel < to && pixel < static_cast<float>(size);
         ++pixel) {
      blend.shares.push_back((std::min(to, pixel + 1) - std::max(from, pixel)) / width);
    }
  }
  return blends;
}

// The four channels of a pixel, which the processor works on at once.
using Channels = float __attribute__((vector_size(16)));
using Integers = std::int32_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(4)));

Channels Unpack(std::uint32_t pixel) {
  return __builtin_convertvector(std::bit_cast<Bytes>(pixel), Channels);
}

std::uint32_t Pack(Channels channels) {
  return std::bit_cast<std::uint32_t>(
      __builtin_convertvector(__builtin_convertvector(channels + 0.5f, Integers), Bytes));
}

}  // namespace

// Each new row is first blended from the source's rows, and then brought to its width.
Bitmap Resized(const Bitmap& source, int width, int height) {
  if (source.width == width && source.height == height) return source;
  if (source.pixels.empty() || width <= 0 || height <= 0) return {};
  const std::vector<Blend> columns = BlendsOf(source.width, width), rows = BlendsOf(source.height, height);
  std::vector<Channels> row(static_cast<std::size_t>(source.width));
  Bitmap result(width, height);
  std::uint32_t* target = result.pixels.data();
  for (const Blend& down : rows) {
    std::ranges::fill(row, Channels{});
    // The pointer runs on from row to row without being set again, since rows lie next to each
    // other in memory.
    const std::uint32_t* pixel = source.Row(down.first);
    for (const float share : down.shares) {
      for (Channels& sum : row) sum += Unpack(*pixel++) * share;
    }
    for (const Blend& across : columns) {
      const Channels* blended = row.data() + across.first;
      Channels sum{};
      for (const float share : across.shares) sum += *blended++ * share;
      *target++ = Pack(sum);
    }
  }
  return result;
}

}  // namespace Engine
