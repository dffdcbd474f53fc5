#include "Engine/Draw/Atlas.h"

#include <algorithm>
#include <utility>

namespace Engine {

Sprite Atlas::Add(const Bitmap& bitmap) {
  const int width = bitmap.width + 2, height = bitmap.height + 2;
  if (bitmap.pixels.empty()) return {};
  Sprite sprite;
  std::size_t index = 0;
  while (index < _pages.size() && !TryPlace(*_pages[index], width, height, sprite)) ++index;
  if (index == _pages.size()) {
    if (width > _pageSize || height > _pageSize) {
      _pages.push_back(
          std::make_unique<Page>(Page{.bitmap = {width, height}, .shelfY = std::max(width, height)}));
      return Copy(bitmap, index, {.x = 1, .y = 1});
    }
    Page& page = *_pages.emplace_back(std::make_unique<Page>(Bitmap(_pageSize, 0)));
    page.bitmap.pixels.reserve(static_cast<std::size_t>(_pageSize) * _pageSize);
    TryPlace(page, width, height, sprite);
  }
  return Copy(bitmap, index, sprite);
}

Sprite Atlas::AddAlone(const Bitmap& bitmap) { return AdoptAlone(WithBorder(bitmap)); }

Bitmap Atlas::WithBorder(const Bitmap& bitmap) {
  if (bitmap.pixels.empty()) return {};
  Bitmap page(bitmap.width + 2, bitmap.height + 2);
  for (int y = 0; y < bitmap.height; ++y) std::copy_n(bitmap.Row(y), bitmap.width, page.Row(y + 1) + 1);
  return page;
}

Sprite Atlas::AdoptAlone(Bitmap withBorder) {
  if (withBorder.pixels.empty()) return {};
  std::size_t index = 0;
  while (index < _pages.size() && !_pages[index]->bitmap.pixels.empty()) ++index;
  if (index == _pages.size()) _pages.push_back(std::make_unique<Page>(Page{.isAlone = true}));
  Page& page = *_pages[index];
  page.bitmap = std::move(withBorder);
  ++page.version;
  return {.page = static_cast<std::uint16_t>(index),
          .x = 1,
          .y = 1,
          .width = static_cast<std::uint16_t>(page.bitmap.width - 2),
          .height = static_cast<std::uint16_t>(page.bitmap.height - 2)};
}

Bitmap Atlas::Release(const Sprite& alone) {
  return alone.width > 0 ? std::exchange(_pages[alone.page]->bitmap, {}) : Bitmap();
}

Sprite Atlas::Copy(const Bitmap& bitmap, std::size_t index, Sprite sprite) {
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

// Shelves: left to right, and a new one below when a row is full. A page grows downwards until it is square,
// since clearing a whole one at once takes longer than a frame.
bool Atlas::TryPlace(Page& page, int width, int height, Sprite& sprite) {
  if (page.isAlone) return false;
  const int side = page.bitmap.width;
  const bool fitsInShelf =
      page.shelfX + width <= side && page.shelfY + std::max(page.shelfHeight, height) <= side;
  if (!fitsInShelf) {
    if (width > side || page.shelfY + page.shelfHeight + height > side) return false;
    page.shelfY += page.shelfHeight;
    page.shelfX = page.shelfHeight = 0;
  }
  sprite.x = static_cast<std::uint16_t>(page.shelfX + 1);
  sprite.y = static_cast<std::uint16_t>(page.shelfY + 1);
  page.shelfX += width;
  page.shelfHeight = std::max(page.shelfHeight, height);
  constexpr int Step = 64;  // rows; every step makes the graphics chip take a new texture
  page.bitmap.height = std::min((page.shelfY + page.shelfHeight + Step - 1) / Step * Step, side);
  page.bitmap.pixels.resize(static_cast<std::size_t>(side) * page.bitmap.height);
  return true;
}

Sprite Atlas::White() {
  if (_white.width == 0) _white = Add(Bitmap(1, 1, 0xFFFFFFFF));
  return _white;
}

void Atlas::Trim() {
  const auto shared = std::ranges::count_if(_pages, [](const auto& page) { return !page->isAlone; });
  if (static_cast<std::size_t>(shared) <= _maxPages) return;
  _pages.clear();
  _white = {};
  ++_generation;
}

}  // namespace Engine
