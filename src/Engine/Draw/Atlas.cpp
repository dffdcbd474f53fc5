/*
 * Packs bitmaps into pages and returns sprites that hold a page number and a rectangle. Small
 * bitmaps share pages, whose skyline stores for each column of 8 pixels the first row that is
 * still free below everything placed; large ones get a page to themselves. Both kinds are set in
 * by one pixel, and adding raises the page's version. Trim drops all pages together and raises the
 * generation, after which earlier sprites must not be used.
 */
#include "Engine/Draw/Atlas.h"

#include <algorithm>
#include <span>
#include <utility>

namespace Engine {

namespace {

constexpr int ColumnWidth = 8;  // of the skyline, in pixels
constexpr int GrowthRows = 64;  // every growth makes the graphics chip take a new texture

// Narrows without a check, so page numbers, positions and sizes must stay below 65536.
Sprite SpriteAt(std::size_t page, int x, int y, int width, int height) {
  using Number = std::uint16_t;
  return {static_cast<Number>(page), static_cast<Number>(x), static_cast<Number>(y),
          static_cast<Number>(width), static_cast<Number>(height)};
}

}  // namespace

Sprite Atlas::Add(const Bitmap& bitmap) {
  if (bitmap.pixels.empty()) return {};
  // On a shared page, a large sprite would add all its rows at the page's full width.
  if (std::max(bitmap.width, bitmap.height) > _pageSize / 8) return AddAlone(bitmap);
  for (std::size_t index = 0; index < _pages.size(); ++index) {
    if (const auto sprite = AddToPage(bitmap, index)) return *sprite;
  }
  Page& page = *_pages.emplace_back(std::make_unique<Page>(Bitmap(_pageSize, 0)));
  // Reserves the full square at once, so later growth doesn't move the pixels that are already
  // there.
  page.bitmap.pixels.reserve(static_cast<std::size_t>(_pageSize) * _pageSize);
  page.skyline.resize(static_cast<std::size_t>(_pageSize / ColumnWidth));
  // Can't fail: a bitmap of at most an eighth of the page's size fits on an empty page, border
  // included.
  return *AddToPage(bitmap, _pages.size() - 1);
}

// Takes the highest place that is wide enough. A page grows downwards until it is square, since clearing a
// whole one at once takes longer than a frame.
std::optional<Sprite> Atlas::AddToPage(const Bitmap& bitmap, std::size_t index) {
  Page& page = *_pages[index];
  // Adds the border and rounds up: a width of 14 takes 2 columns, and 15 takes 3.
  const int columns = (bitmap.width + 2 + ColumnWidth - 1) / ColumnWidth;
  int top = _pageSize, left = 0;
  // A page from AdoptAlone has no skyline, so the loop doesn't run, `top` stays at the page size
  // and the page is refused below.
  for (int column = 0; column + columns <= std::ssize(page.skyline); ++column) {
    // The sprite has to clear the lowest-reaching of its columns, and the gaps above the others
    // are given up. Between equal rows the leftmost place wins.
    const int row = std::ranges::max(std::span(page.skyline).subspan(column, columns));
    if (row < top) top = row, left = column;
  }
  const int bottom = top + bitmap.height + 2;
  if (bottom > _pageSize) return std::nullopt;
  std::fill_n(page.skyline.begin() + left, columns, bottom);
  if (bottom > page.bitmap.height) {
    // A bottom of 70 gives a height of 128. The width never changes, so the existing rows keep
    // their places.
    page.bitmap.height = std::min((bottom + GrowthRows - 1) / GrowthRows * GrowthRows, _pageSize);
    page.bitmap.pixels.resize(static_cast<std::size_t>(_pageSize) * page.bitmap.height);
  }
  const Sprite sprite = SpriteAt(index, left * ColumnWidth + 1, top + 1, bitmap.width, bitmap.height);
  for (int y = 0; y < bitmap.height; ++y) {
    std::copy_n(bitmap.Row(y), bitmap.width, page.bitmap.Row(sprite.y + y) + sprite.x);
  }
  ++page.version;
  return sprite;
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
  // Takes over a page that Release emptied before adding one. Its version goes on counting, so the
  // new contents don't look like the old.
  std::size_t index = 0;
  while (index < _pages.size() && !_pages[index]->bitmap.pixels.empty()) ++index;
  if (index == _pages.size()) _pages.push_back(std::make_unique<Page>());
  Page& page = *_pages[index];
  page.bitmap = std::move(withBorder);
  ++page.version;
  return SpriteAt(index, 1, 1, page.bitmap.width - 2, page.bitmap.height - 2);
}

void Atlas::Release(const Sprite& alone) {
  // Only for a sprite that has its page to itself, since all the pixels go. The page stays in the
  // list, or the page numbers in other sprites would shift. A width of 0 marks the sprite of an
  // empty bitmap, which owns no page.
  if (alone.width > 0) _pages[alone.page]->bitmap = {};
}

void Atlas::Trim() {
  std::size_t pixels = 0;
  for (const auto& page : _pages) pixels += page->bitmap.pixels.size();
  // Compares the pixels in use with those of _maxPages full pages, so several low pages may count
  // as one.
  if (pixels <= _maxPages * _pageSize * _pageSize) return;
  _pages.clear();
  ++_generation;
}

}  // namespace Engine
