#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Draw/Bitmap.h"

namespace Engine {

// A rectangle of pixels on a page of the atlas.
struct Sprite {
  std::uint16_t page = 0, x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Sprite&, const Sprite&) = default;
};

// A texture atlas in which small sprites share a few large pages, so that a frame needs few draw calls.
// Glyphs, shapes and pictures are added when first drawn, at their size on screen. When it holds more pixels
// than `maxPages` full pages, it is cleared (a new generation) and refilled on demand.
class Atlas {
 public:
  struct Page {
    Bitmap bitmap;
    std::uint32_t version = 0;  // grows with every change
    std::vector<int> skyline;   // the first free row of each column; empty on a page for a single sprite
  };

  explicit Atlas(int pageSize = 1024, std::size_t maxPages = 12) : _pageSize(pageSize), _maxPages(maxPages) {}

  // Leaves a clear border of one pixel. A bitmap beyond an eighth of a page's side gets a page of its own.
  Sprite Add(const Bitmap& bitmap);

  // Puts the bitmap on a page of its own, whose memory Release gives back. A released page stays in the list,
  // empty, until it is used again.
  Sprite AddAlone(const Bitmap& bitmap);
  void Release(const Sprite& alone);

  // AddAlone in two steps, for pictures whose copying takes too long for a frame. The first runs on any
  // thread.
  static Bitmap WithBorder(const Bitmap& bitmap);
  Sprite AdoptAlone(Bitmap withBorder);

  // Sprites of an earlier generation are invalid.
  std::uint32_t Generation() const { return _generation; }

  const std::vector<std::unique_ptr<Page>>& Pages() const { return _pages; }

  // To be called between frames: empties the atlas when it has outgrown its limit.
  void Trim();

 private:
  std::optional<Sprite> AddToPage(const Bitmap& bitmap, std::size_t index);

  int _pageSize;
  std::size_t _maxPages;
  std::uint32_t _generation = 1;
  std::vector<std::unique_ptr<Page>> _pages;
};

}  // namespace Engine
