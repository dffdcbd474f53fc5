#include "Painter.h"

#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <librsvg/rsvg.h>
#include <memory>
#include <png.h>
#include <stdexcept>
#include <vector>

namespace {

struct Pixel {
  std::uint8_t red = 0, green = 0, blue = 0, alpha = 0;
};

struct Image {
  int width, height;
  std::vector<Pixel> pixels;
};

template <auto Free>
struct With {
  void operator()(auto* thing) const { Free(thing); }
};

Image Render(const std::string& svg) {
  GError* error = nullptr;
  const auto check = [&](bool fine) {
    if (fine) return;
    const std::string message = error ? error->message : "cannot be painted";
    g_clear_error(&error);
    throw std::runtime_error(message);
  };

  const std::unique_ptr<RsvgHandle, With<g_object_unref>> drawing(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
  check(drawing != nullptr);
  double width = 0, height = 0;
  check(rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height) && width >= 1 &&
        height >= 1);

  Image image{int(std::lround(width)), int(std::lround(height)), {}};
  const std::unique_ptr<cairo_surface_t, With<cairo_surface_destroy>> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, image.width, image.height));
  const std::unique_ptr<cairo_t, With<cairo_destroy>> context(cairo_create(surface.get()));
  const RsvgRectangle whole{0, 0, width, height};
  check(rsvg_handle_render_document(drawing.get(), context.get(), &whole, &error));
  cairo_surface_flush(surface.get());

  // Cairo's colours are multiplied by their alpha.
  image.pixels.reserve(std::size_t(image.width) * image.height);
  for (int y = 0; y < image.height; ++y) {
    const auto* row = reinterpret_cast<const std::uint32_t*>(
        cairo_image_surface_get_data(surface.get()) +
        std::size_t(y) * cairo_image_surface_get_stride(surface.get()));
    for (int x = 0; x < image.width; ++x) {
      const std::uint32_t alpha = row[x] >> 24;
      const auto straight = [&](int shift) {
        return alpha ? std::uint8_t(((row[x] >> shift & 0xFF) * 255 + alpha / 2) / alpha) : std::uint8_t(0);
      };
      image.pixels.push_back({straight(16), straight(8), straight(0), std::uint8_t(alpha)});
    }
  }
  return image;
}

// Gives the invisible pixels around the drawing its colours. Whoever scales the picture mixes
// neighbours, and would otherwise mix black into the rim.
void SpreadColours(Image& image, int distance) {
  std::vector<bool> coloured;
  for (const Pixel& pixel : image.pixels) coloured.push_back(pixel.alpha > 0);
  for (; distance > 0; --distance) {
    const auto before = coloured;
    for (int y = 0; y < image.height; ++y)
      for (int x = 0; x < image.width; ++x) {
        const std::size_t here = std::size_t(y) * image.width + x;
        if (before[here]) continue;
        int red = 0, green = 0, blue = 0, count = 0;
        for (int dy = -1; dy <= 1; ++dy)
          for (int dx = -1; dx <= 1; ++dx) {
            if (x + dx < 0 || x + dx >= image.width || y + dy < 0 || y + dy >= image.height) continue;
            const std::size_t there = std::size_t(y + dy) * image.width + (x + dx);
            if (!before[there]) continue;
            const Pixel& pixel = image.pixels[there];
            red += pixel.red, green += pixel.green, blue += pixel.blue, ++count;
          }
        if (!count) continue;
        image.pixels[here] = {std::uint8_t(red / count), std::uint8_t(green / count),
                              std::uint8_t(blue / count), 0};
        coloured[here] = true;
      }
  }
}

std::string Encode(const Image& image, int filters) {
  const auto fail = [](png_structp, png_const_charp message) {
    std::fprintf(stderr, "libpng: %s\n", message);
    std::exit(1);
  };
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, nullptr);
  png_infop info = png_create_info_struct(png);
  std::string file;
  png_set_write_fn(
      png, &file,
      [](png_structp to, png_bytep data, std::size_t size) {
        static_cast<std::string*>(png_get_io_ptr(to))->append(reinterpret_cast<char*>(data), size);
      },
      nullptr);
  png_set_IHDR(png, info, image.width, image.height, 8, PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE,
               PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  png_set_compression_level(png, 9);
  png_set_filter(png, 0, filters);
  png_write_info(png, info);
  for (int y = 0; y < image.height; ++y)
    png_write_row(png, reinterpret_cast<png_const_bytep>(&image.pixels[std::size_t(y) * image.width]));
  png_write_end(png, info);
  png_destroy_write_struct(&png, &info);
  return file;
}

}  // namespace

std::string PaintPng(const std::string& svg) {
  Image image = Render(svg);
  SpreadColours(image, 2);
  // Flat drawings pack better as they are, shaded ones as differences.
  std::string plain = Encode(image, PNG_FILTER_NONE);
  std::string differences = Encode(image, PNG_ALL_FILTERS);
  return plain.size() < differences.size() ? plain : differences;
}
