#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Engine/Draw/Bitmap.h"

namespace Engine {

// A rectangle of pixels on a page of the atlas.
struct Sprite {
  std::uint16_t page = 0, x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Sprite&, const Sprite&) = default;
};

// A texture atlas of a few large pages, so that a frame needs few draw calls. Glyphs, shapes and pictures are
// added when first drawn, at their size on screen. When the pages are full they are cleared (a new
// generation) and refilled on demand.
class Atlas {
 public:
  struct Page {
    Bitmap bitmap;
    std::uint32_t version = 0;  // grows with every change
    int shelfX = 0, shelfY = 0, shelfHeight = 0;
    bool isAlone = false;  // holds one sprite or none, and doesn't count towards the limit
  };

  explicit Atlas(int pageSize = 1024, std::size_t maxPages = 12) : _pageSize(pageSize), _maxPages(maxPages) {}

  // Leaves a clear border of one pixel. A bitmap larger than a page gets a page of its own size.
  Sprite Add(const Bitmap& bitmap);

  // Puts the bitmap on a page of its own, whose memory Release gives back. A released page stays in the list,
  // empty, until it is used again.
  Sprite AddAlone(const Bitmap& bitmap);
  Bitmap Release(const Sprite& alone);  // the page's pixels, for a caller that frees them elsewhere

  // AddAlone in two steps, for pictures whose copying takes too long for a frame. The first runs on any
  // thread.
  static Bitmap WithBorder(const Bitmap& bitmap);
  Sprite AdoptAlone(Bitmap withBorder);

  // A single white pixel.
  Sprite White();

  // Sprites of an earlier generation are invalid.
  std::uint32_t Generation() const { return _generation; }

  const std::vector<std::unique_ptr<Page>>& Pages() const { return _pages; }

  // To be called between frames: empties the atlas when it has outgrown its limit.
  void Trim();

 private:
  static bool TryPlace(Page& page, int width, int height, Sprite& sprite);
  Sprite Copy(const Bitmap& bitmap, std::size_t index, Sprite sprite);

  int _pageSize;
  std::size_t _maxPages;
  std::uint32_t _generation = 1;
  std::vector<std::unique_ptr<Page>> _pages;
  Sprite _white;
};

// A sprite that is created again after the atlas has been cleared.
class CachedSprite {
 public:
  template <class Make>
  const Sprite& Get(Atlas& atlas, Make make) {
    if (_generation != atlas.Generation()) {
      _sprite = make();
      _generation = atlas.Generation();
    }
    return _sprite;
  }
  void Forget() { _generation = 0; }

 private:
  Sprite _sprite;
  std::uint32_t _generation = 0;
};

}  // namespace Engine
