/*
 * Turns SVG text into PNG bytes. The SVG is rendered by librsvg onto a Cairo surface, and the
 * pixels are copied out with their alpha divided back out. A small image may then get a palette,
 * whose presence alone decides the PNG's colour type. It is encoded twice with different row
 * filters, and the shorter file wins. Bad SVG throws, while an error inside libpng ends the
 * program.
 */
#include "Painter.h"

#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <libimagequant.h>
#include <librsvg/rsvg.h>
#include <memory>
#include <png.h>
#include <span>
#include <stdexcept>
#include <vector>

namespace {

struct Pixel {
  std::uint8_t red = 0, green = 0, blue = 0, alpha = 0;
};

// Holds width * height pixels, row after row without padding, and with a palette as many indexes
// in the same order.
struct Image {
  int width, height;
  std::vector<Pixel> pixels;

  // The same with a palette; empty without one.
  std::vector<png_byte> indexes;
  std::vector<png_color> colours;
  std::vector<png_byte> alphas;
};

// A deleter for unique_ptr that calls the given C function, so every early return or throw still
// releases the library's object.
template <auto Free>
struct With {
  void operator()(auto* thing) const { Free(thing); }
};

Image Render(const std::string& svg) {
  GError* error = nullptr;
  // Throws with the library's message when there is one. A failed size check sets no error, so the
  // general text stands in. The message is copied before the error that holds it is freed.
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
  // Fails for an SVG whose size isn't fixed, such as one in percent, and for sides below one
  // pixel, which could round to an empty surface.
  check(rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height) && width >= 1 &&
        height >= 1);

  Image image{int(std::lround(width)), int(std::lround(height)), {}, {}, {}, {}};
  const std::unique_ptr<cairo_surface_t, With<cairo_surface_destroy>> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, image.width, image.height));
  const std::unique_ptr<cairo_t, With<cairo_destroy>> context(cairo_create(surface.get()));
  const RsvgRectangle whole{0, 0, width, height};
  check(rsvg_handle_render_document(drawing.get(), context.get(), &whole, &error));
  // Cairo may still hold back drawing, so it must be flushed before the pixels are read directly.
  cairo_surface_flush(surface.get());

  // Cairo's colours are multiplied by their alpha.
  image.pixels.reserve(std::size_t(image.width) * image.height);
  // Rows are found by the stride, in bytes, since Cairo may pad them.
  for (int y = 0; y < image.height; ++y) {
    const auto* row = reinterpret_cast<const std::uint32_t*>(
        cairo_image_surface_get_data(surface.get()) +
        std::size_t(y) * cairo_image_surface_get_stride(surface.get()));
    for (int x = 0; x < image.width; ++x) {
      const std::uint32_t alpha = row[x] >> 24;
      // Divides the alpha out, rounding to nearest: a stored 64 at alpha 128 gives (64 * 255 + 64)
      // / 128 = 128. Fully transparent pixels become 0, which also avoids dividing by zero.
      const auto straight = [&](int shift) {
        return alpha ? std::uint8_t(((row[x] >> shift & 0xFF) * 255 + alpha / 2) / alpha) : std::uint8_t(0);
      };
      image.pixels.push_back({straight(16), straight(8), straight(0), std::uint8_t(alpha)});
    }
  }
  return image;
}

// Replaces the pixels by a palette, which takes a third of the space. Not where 256 colours would show.
void ReduceColours(Image& image) {
  constexpr int leastQuality = 90;  // of 100
  const std::unique_ptr<liq_attr, With<liq_attr_destroy>> options(liq_attr_create());
  liq_set_quality(options.get(), leastQuality, 100);
  const std::unique_ptr<liq_image, With<liq_image_destroy>> source(
      liq_image_create_rgba(options.get(), image.pixels.data(), image.width, image.height, 0));
  liq_result* found = nullptr;
  // When 256 colours can't reach the least quality this fails, and the image keeps its pixels and
  // an empty palette, so Encode writes full colour.
  if (liq_image_quantize(source.get(), options.get(), &found) != LIQ_OK) return;
  const std::unique_ptr<liq_result, With<liq_result_destroy>> result(found);
  // Dithering would scatter single pixels over flat areas, and those compress badly.
  liq_set_dithering_level(found, 0);
  image.indexes.resize(image.pixels.size());
  liq_write_remapped_image(found, source.get(), image.indexes.data(), image.indexes.size());
  // Read only after remapping, which may still refine the palette's colours.
  const liq_palette& palette = *liq_get_palette(found);
  for (const liq_color& colour : std::span(palette.entries, palette.count)) {
    image.colours.push_back({colour.r, colour.g, colour.b});
    image.alphas.push_back(colour.a);
  }
}

std::string Encode(const Image& image, int filters) {
  // libpng demands that an error handler never returns, so this one exits.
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
  const bool hasPalette = !image.colours.empty();
  png_set_IHDR(png, info, image.width, image.height, 8,
               hasPalette ? PNG_COLOR_TYPE_PALETTE : PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE,
               PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  if (hasPalette) {
    png_set_PLTE(png, info, image.colours.data(), int(image.colours.size()));
    png_set_tRNS(png, info, image.alphas.data(), int(image.alphas.size()), nullptr);
  }
  png_set_compression_level(png, 9);
  png_set_filter(png, 0, filters);
  png_write_info(png, info);
  // Counts in pixels, which fits both kinds, as an index stands for exactly one pixel.
  for (std::size_t row = 0; row < image.pixels.size(); row += image.width)
    png_write_row(png,
                  hasPalette ? &image.indexes[row] : reinterpret_cast<png_const_bytep>(&image.pixels[row]));
  png_write_end(png, info);
  png_destroy_write_struct(&png, &info);
  return file;
}

}  // namespace

std::string PaintPng(const std::string& svg) {
  Image image = Render(svg);
  // The wide gradients of scenery would show bands.
  if (image.width <= 256 && image.height <= 256) ReduceColours(image);
  // Flat drawings pack better as they are, shaded ones as differences.
  std::string plain = Encode(image, PNG_FILTER_NONE);
  // PNG_ALL_FILTERS lets libpng choose a filter for each row.
  std::string differences = Encode(image, PNG_ALL_FILTERS);
  return plain.size() < differences.size() ? plain : differences;
}
