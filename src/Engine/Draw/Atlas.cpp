#include "Engine/Draw/Atlas.h"

#include <algorithm>

namespace Engine {

Sprite Atlas::Add(const Bitmap& bitmap) {
  const int width = bitmap.width + 2, height = bitmap.height + 2;
  if (bitmap.pixels.empty()) return {};
  Sprite sprite;
  std::size_t index = 0;
  while (index < _pages.size() && !TryPlace(*_pages[index], width, height, sprite)) ++index;
  if (index == _pages.size()) {
    const bool isOversized = width > _pageSize || height > _pageSize;
    _pages.push_back(
        std::make_unique<Page>(isOversized ? Bitmap(width, height) : Bitmap(_pageSize, _pageSize)));
    TryPlace(*_pages[index], width, height, sprite);
  }
  Page& page = *_pages[index];
  sprite.page = static_cast<std::uint16_t>(index);
  sprite.width = static_cast<std::uint16_t>(bitmap.width);
  sprite.height = static_cast<std::uint16_t>(bitmap.height);
  for (int y = 0; y < bitmap.height; ++y) {
    std::copy_n(bitmap.Row(y), bitmap.width, page.bitmap.Row(sprite.y + y) + sprite.x);
  }
  ++page.version;
  return sprite;
}

// Shelves: left to right, and a new one below when a row is full.
bool Atlas::TryPlace(Page& page, int width, int height, Sprite& sprite) {
  const bool fitsInShelf = page.shelfX + width <= page.bitmap.width &&
                           page.shelfY + std::max(page.shelfHeight, height) <= page.bitmap.height;
  if (!fitsInShelf) {
    if (width > page.bitmap.width || page.shelfY + page.shelfHeight + height > page.bitmap.height)
      return false;
    page.shelfY += page.shelfHeight;
    page.shelfX = page.shelfHeight = 0;
  }
  sprite.x = static_cast<std::uint16_t>(page.shelfX + 1);
  sprite.y = static_cast<std::uint16_t>(page.shelfY + 1);
  page.shelfX += width;
  page.shelfHeight = std::max(page.shelfHeight, height);
  return true;
}

Sprite Atlas::White() {
  if (_white.width == 0) _white = Add(Bitmap(1, 1, 0xFFFFFFFF));
  return _white;
}

void Atlas::Trim() {
  if (_pages.size() <= _maxPages) return;
  _pages.clear();
  _white = {};
  ++_generation;
}

}  // namespace Engine
