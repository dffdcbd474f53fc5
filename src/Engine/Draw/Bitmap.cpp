#include "Engine/Draw/Bitmap.h"

#include <png.h>

#include <array>
#include <cmath>

namespace Engine {

Bitmap DecodePng(std::span<const std::byte> data) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, data.data(), data.size())) return {};
  image.format = PNG_FORMAT_BGRA;
  if (image.width > 8192 || image.height > 8192) {
    png_image_free(&image);
    return {};
  }
  Bitmap bitmap(static_cast<int>(image.width), static_cast<int>(image.height));
  if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), 0, nullptr)) return {};
  for (std::uint32_t& pixel : bitmap.pixels) {
    const std::uint32_t alpha = pixel >> 24;
    const auto multiplied = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
    pixel = alpha << 24 | multiplied(16) | multiplied(8) | multiplied(0);
  }
  return bitmap;
}

std::vector<std::byte> EncodePng(const Bitmap& bitmap) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(bitmap.width);
  image.height = static_cast<png_uint_32>(bitmap.height);
  image.format = PNG_FORMAT_BGRA;
  png_alloc_size_t size = 0;
  png_image_write_to_memory(&image, nullptr, &size, 0, bitmap.pixels.data(), 0, nullptr);
  std::vector<std::byte> data(size);
  png_image_write_to_memory(&image, data.data(), &size, 0, bitmap.pixels.data(), 0, nullptr);
  data.resize(size);
  return data;
}

Bitmap Resized(const Bitmap& source, int width, int height) {
  if (source.width == width && source.height == height) return source;
  if (source.pixels.empty() || width <= 0 || height <= 0) return {};
  Bitmap result(width, height);
  const float stepX = static_cast<float>(source.width) / static_cast<float>(width);
  const float stepY = static_cast<float>(source.height) / static_cast<float>(height);
  // The share of each source pixel in [from, from + step), which is at least one pixel wide when growing.
  const auto shares = [](float from, float step, int size, auto&& visit) {
    const float width_ = std::max(step, 1.0f);
    const float start = step < 1 ? from + step / 2 - 0.5f : from;
    for (int i = static_cast<int>(std::floor(start)); static_cast<float>(i) < start + width_; ++i) {
      const float share = std::min(start + width_, static_cast<float>(i) + 1) - std::max(start, static_cast<float>(i));
      if (share > 0) visit(std::clamp(i, 0, size - 1), share);
    }
  };
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      std::array<float, 4> sum{};
      float covered = 0;
      shares(static_cast<float>(y) * stepY, stepY, source.height, [&](int sourceY, float shareY) {
        const std::uint32_t* row = source.Row(sourceY);
        shares(static_cast<float>(x) * stepX, stepX, source.width, [&](int sourceX, float shareX) {
          const float share = shareX * shareY;
          covered += share;
          for (int i = 0; i < 4; ++i) sum[i] += static_cast<float>(row[sourceX] >> 8 * i & 255) * share;
        });
      });
      std::uint32_t& pixel = result.Row(y)[x];
      for (int i = 0; i < 4; ++i) pixel |= static_cast<std::uint32_t>(sum[i] / covered + 0.5f) << 8 * i;
    }
  }
  return result;
}

}  // namespace Engine
