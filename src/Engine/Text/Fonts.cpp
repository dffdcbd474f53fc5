/*
 * Turns text into positioned glyphs with HarfBuzz, and glyphs into atlas sprites with FreeType.
 * Shape cuts the text into runs of one font file each and measures in ems; Image then renders such
 * a glyph for a concrete size, squeeze and pen fraction, and keeps the result. Both refer to a
 * file by its index in _faces, which is also part of an image's key, so open files never change
 * their slots. Glyphs shaped before SetFallbacks may point to an emptied slot and have to be
 * shaped again when Version changes.
 */
#include "Engine/Text/Fonts.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <ranges>
#include <stdexcept>
#include <utility>

namespace Engine {

struct Fonts::Library {
  Library() {
    if (FT_Init_FreeType(&freetype) != 0) throw std::runtime_error("FreeType does not start.");
  }
  ~Library() {
    hb_buffer_destroy(buffer);
    FT_Done_FreeType(freetype);
  }
  FT_Library freetype = nullptr;
  hb_buffer_t* buffer = hb_buffer_create();
};

// A file that is no font has no letters.
struct Fonts::Face {
  Face(FT_Library library, std::string path_) : path(std::move(path_)) {
    // FreeType and HarfBuzz read from this blob without copying it, so it is released last. A file
    // that cannot be opened gives an empty blob.
    blob = hb_blob_create_from_file(path.c_str());
    unsigned int size = 0;
    const char* data = hb_blob_get_data(blob, &size);
    if (size == 0 ||
        FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(data), size, 0, &outlines) != 0) {
      // shapes remains HarfBuzz's empty font, so Has finds nothing and the destructor needs no
      // special case.
      outlines = nullptr;
      return;
    }
    hb_face_t* face = hb_face_create(blob, 0);
    unitsPerEm = static_cast<float>(hb_face_get_upem(face));
    shapes = hb_font_create(face);
    hb_face_destroy(face);
  }
  ~Face() {
    hb_font_destroy(shapes);
    FT_Done_Face(outlines);
    hb_blob_destroy(blob);
  }
  bool Has(hb_codepoint_t letter) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shapes, letter, &glyph);
  }

  std::string path;
  hb_blob_t* blob = nullptr;
  hb_font_t* shapes = hb_font_get_empty();
  FT_Face outlines = nullptr;
  float unitsPerEm = 1000;
};

namespace {

struct Letter {
  std::size_t position;
  hb_codepoint_t code;
};

std::vector<Letter> LettersOf(std::string_view text) {
  std::vector<Letter> letters;
  for (std::size_t i = 0; i < text.size();) {
    const auto first = static_cast<unsigned char>(text[i]);
    const std::size_t length = first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    // The mask leaves the lead byte's payload: for "é" (C3 A9) 0x7F >> 2 is 0x1F, so C3 gives 3,
    // and 3 << 6 | 0x29 is 0xE9.
    hb_codepoint_t code = length == 1 ? first : first & (0x7Fu >> length);
    for (std::size_t j = 1; j < length && i + j < text.size(); ++j) {
      code = code << 6 | (static_cast<unsigned char>(text[i + j]) & 0x3F);
    }
    letters.push_back({i, code});
    i += length;
  }
  return letters;
}

// The entry for this weight, else for the next heavier one, else for the heaviest.
template <class Value>
const Value* NearestTo(int weight, const std::map<int, Value>& byWeight) {
  if (byWeight.empty()) return nullptr;
  const auto found = byWeight.lower_bound(weight);
  return found == byWeight.end() ? &byWeight.rbegin()->second : &found->second;
}

// The face of a glyph image, from the image's key.
std::size_t FaceIn(std::uint64_t key) { return key >> 24 & 0xFF; }

constexpr hb_codepoint_t SoftHyphenCode = 0xAD;

// Marks and joiners stay with the letter before them.
bool JoinsPrevious(hb_codepoint_t code) {
  // 0x200D is the zero-width joiner, 0xFE00 to 0xFE0F are variation selectors. A space counts too,
  // so that words in a fallback font stay in one run.
  return hb_unicode_combining_class(hb_unicode_funcs_get_default(), code) != 0 || code == 0x200D ||
         code == ' ' || (code >= 0xFE00 && code <= 0xFE0F);
}

}  // namespace

Fonts::Fonts(Atlas& atlas) : _atlas(atlas), _library(std::make_unique<Library>()) {}
// Faces have to be closed while the library still lives, because FT_Done_FreeType frees those that
// are left.
Fonts::~Fonts() { _faces.clear(); }

void Fonts::AddWeight(int weight, std::string path) {
  _weights[weight] = std::move(path);
  ++_version;
}

void Fonts::SetFallbacks(int weight, std::vector<std::string> paths) {
  _fallbacks[weight] = std::move(paths);
  ++_version;
  const auto isInUse = [this](const std::string& path) {
    return std::ranges::count(std::views::values(_weights), path) > 0 ||
           std::ranges::any_of(std::views::values(_fallbacks),
                               [&](const auto& list) { return std::ranges::count(list, path) > 0; });
  };
  for (std::size_t index = 0; index < _faces.size(); ++index) {
    if (!_faces[index] || isInUse(_faces[index]->path)) continue;
    // The slot stays, so that the other faces keep their indices. Its images have to go, because
    // FaceOf gives the slot to the next new file, whose glyphs would get the same keys.
    _faces[index].reset();
    std::erase_if(_images, [&](const auto& image) { return FaceIn(image.first) == index; });
  }
}

std::uint16_t Fonts::FaceOf(const std::string& path) {
  auto found = std::ranges::find_if(_faces, [&](const auto& face) { return face && face->path == path; });
  if (found == _faces.end()) {
    found = std::ranges::find_if(_faces, [](const auto& face) { return !face; });
    if (found == _faces.end()) found = _faces.emplace(found);
    *found = std::make_unique<Face>(_library->freetype, path);
  }
  return static_cast<std::uint16_t>(found - _faces.begin());
}

std::uint16_t Fonts::FaceOfWeight(int weight) {
  if (_weights.empty()) throw std::logic_error("There are no fonts.");
  const std::uint16_t face = FaceOf(*NearestTo(weight, _weights));
  // A fallback that is no font is merely passed over, but the main family has to work.
  if (!_faces[face]->outlines) throw std::runtime_error("Not a font: " + _faces[face]->path);
  return face;
}

std::vector<ShapedGlyph> Fonts::Shape(std::string_view text, int weight) {
  std::vector<ShapedGlyph> shaped;
  const std::uint16_t family = FaceOfWeight(weight);
  const auto* fallbacks = NearestTo(weight, _fallbacks);
  const std::vector<Letter> letters = LettersOf(text);
  const auto faceFor = [&](hb_codepoint_t code) {
    // No font has a line break, so the search would open every fallback.
    if (code < ' ' || _faces[family]->Has(code)) return family;
    if (!fallbacks) return family;
    for (const std::string& path : *fallbacks) {
      // Opens the files one by one until one has the letter. FaceOf can enlarge _faces, hence
      // indices and not references.
      if (const std::uint16_t face = FaceOf(path); _faces[face]->Has(code)) return face;
    }
    return family;
  };
  for (std::size_t begin = 0; begin < letters.size();) {
    const std::uint16_t face = faceFor(letters[begin].code);
    std::size_t end = begin + 1;
    // A ligature across a soft hyphen would keep the line from breaking there.
    while (end < letters.size() && letters[end].code != SoftHyphenCode &&
           (JoinsPrevious(letters[end].code) || faceFor(letters[end].code) == face)) {
      ++end;
    }
    const std::size_t from = letters[begin].position;
    const std::size_t to = end < letters.size() ? letters[end].position : text.size();

    hb_buffer_t* buffer = _library->buffer;
    hb_buffer_clear_contents(buffer);
    // HarfBuzz gets the whole text and the run's bounds, so clusters count bytes from the start of
    // the text, as ShapedGlyph::position needs.
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned int>(from),
                       static_cast<int>(to - from));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(_faces[face]->shapes, buffer, nullptr, 0);
    unsigned int count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float em = _faces[face]->unitsPerEm;
    for (unsigned int i = 0; i < count; ++i) {
      // With no scale set, HarfBuzz measures in font units: an advance of 600 at 1000 units per em
      // is 0.6. Its y axis points up, hence the minus.
      shaped.push_back(
          {face,
           infos[i].codepoint,
           infos[i].cluster,
           {static_cast<float>(positions[i].x_offset) / em, -static_cast<float>(positions[i].y_offset) / em},
           static_cast<float>(positions[i].x_advance) / em});
    }
    begin = end;
  }
  return shaped;
}

const Fonts::GlyphImage& Fonts::Image(const ShapedGlyph& glyph, float pixelSize, float widthFactor,
                                      float fraction) {
  // Sprites are kept only within one generation of the atlas. Clearing them also ends the
  // references returned earlier.
  if (std::exchange(_generation, _atlas.Generation()) != _atlas.Generation()) _images.clear();
  const auto size = static_cast<std::uint64_t>(std::lround(pixelSize * 8));
  const auto squeeze = static_cast<std::uint64_t>(std::lround(widthFactor * 64));
  const auto quarter = static_cast<std::uint64_t>(fraction * 4) & 3;
  // From the lowest bit: 24 bits for the glyph, 8 for the face, where FaceIn looks for it, 16 for
  // the size, 12 for the squeeze and 2 for the quarter.
  const std::uint64_t key =
      glyph.glyph | static_cast<std::uint64_t>(glyph.face) << 24 | size << 32 | squeeze << 48 | quarter << 60;
  const auto found = _images.find(key);
  if (found != _images.end()) return found->second;

  GlyphImage image;
  const FT_Face face = _faces[glyph.face]->outlines;
  // Computed from the rounded values in the key, so that equal keys mean equal images. 42 pixels
  // give size 336 and height 2688, which is 42 in 64ths; at 72 dpi a point is a pixel.
  const auto height = static_cast<FT_F26Dot6>(size * 8);
  FT_Set_Char_Size(face, static_cast<FT_F26Dot6>(height * static_cast<FT_F26Dot6>(squeeze) / 64), height, 72,
                   72);
  if (FT_Load_Glyph(face, glyph.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0) {
    // A fraction of 0.6 is quarter 2, a shift of 32/64 pixel.
    FT_Outline_Translate(&face->glyph->outline, static_cast<FT_Pos>(quarter * 16), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) == 0 && face->glyph->bitmap.width > 0) {
      const FT_Bitmap& coverage = face->glyph->bitmap;
      Bitmap bitmap(static_cast<int>(coverage.width), static_cast<int>(coverage.rows));
      for (int y = 0; y < bitmap.height; ++y) {
        const unsigned char* row = coverage.buffer + y * coverage.pitch;
        for (int x = 0; x < bitmap.width; ++x) bitmap.Row(y)[x] = row[x] * 0x01010101u;
      }
      image.sprite = _atlas.Add(bitmap);
      image.offset = {static_cast<float>(face->glyph->bitmap_left),
                      -static_cast<float>(face->glyph->bitmap_top)};
    }
  }
  // Glyphs without pixels, such as a space, are kept too, with a default sprite, and so are not
  // loaded again.
  return _images.emplace(key, image).first->second;
}

}  // namespace Engine
