/*
 * Applies swaps, flips and hints to a level's tiles and reports what happened as a list of events.
 * A call that isn't allowed returns an empty list; otherwise the tiles change, and Finish adds the
 * level's completion, raises Changed and returns the events in the order they occurred. Outside
 * the extra phase, moves and color hints run Validate, which merges solved picture rows, completes
 * solved word rows and may open that phase. The tiles belong to the shared level and are kept
 * sorted by row, then column, which the row lookups rely on.
 */
#include "Features/Board/BoardModel.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <ranges>
#include <tuple>
#include <utility>

#include "Engine/Core/Saturate.h"
#include "Engine/Text/LetterCase.h"

namespace Tilvane {

using Engine::EqualsIgnoringCase;
using Engine::Increase;
using Record::LevelData;

namespace {

int RowOf(const Tile& tile) { return tile.coordinates.y; }

// Sets both flags together: the right side is up, and SidesOf treats the tile as an ordinary one
// from then on.
void Settle(DoubleSidedTileData& sides) { sides.isCorrectSide = sides.isHinted = true; }

void SortByPlace(std::vector<Tile>& tiles) {
  // The row counts before the column, so (3, 0) comes ahead of (0, 1) and each row lies in one
  // unbroken stretch.
  std::ranges::sort(tiles, {}, [](const Tile& tile) { return std::tuple(RowOf(tile), tile.coordinates.x); });
}

}  // namespace

BoardModel::BoardModel(std::shared_ptr<LevelData> level, std::vector<TileInfo> pictureCategoryCells,
                       SpecialTiles specialTiles)
    : _level(std::move(level)),
      _pictureCategoryCells(std::move(pictureCategoryCells)),
      _specialTiles(std::move(specialTiles)),
      _size(GetGameFieldSettings(_level->size, _level->pictureLevel)) {
  SortByPlace(_level->tileData);
}

// Searches from the start and doesn't need the sorting, so Refill can use it while it is still
// changing coordinates. Returns null for an empty place.
Tile* BoardModel::Find(Coordinates place) const {
  const auto found = std::ranges::find(_level->tileData, place, &Tile::coordinates);
  return found == _level->tileData.end() ? nullptr : &*found;
}

// Finds both ends by binary search, so the tiles must be sorted. The end is exclusive: Rows(2, 3)
// is row 2 alone, and a row without tiles gives an empty span. The span is valid only until tiles
// are erased or sorted again.
std::span<Tile> BoardModel::Rows(int first, int end) const {
  std::vector<Tile>& tiles = _level->tileData;
  return {std::ranges::lower_bound(tiles, first, {}, RowOf), std::ranges::lower_bound(tiles, end, {}, RowOf)};
}

const Tile* BoardModel::At(Coordinates place) const { return Find(place); }

// Null also for a double-sided tile that has been settled. Callers can therefore read a result as
// a side that is still open to flipping.
const DoubleSidedTileData* BoardModel::SidesOf(const Tile& tile) const {
  const auto found = _specialTiles.doubleSided.find(tile.word);
  return found == _specialTiles.doubleSided.end() || found->second.isHinted ? nullptr : &found->second;
}

bool BoardModel::IsCiphered(const Tile& tile) const {
  return _specialTiles.cipherWords.contains(tile.word) && !tile.isCipherWordRevealed &&
         !tile.isColorCategoryCompleted;
}

std::string BoardModel::ShownWord(const Tile& tile) const {
  // The cipher comes first: a ciphered tile shows its cipher text whichever side is up.
  if (IsCiphered(tile)) return _specialTiles.cipherWords.at(tile.word);
  const DoubleSidedTileData* sides = SidesOf(tile);
  return sides && !sides->isCorrectSide ? sides->tileSideName : tile.word;
}

bool BoardModel::IsFixed(const Tile& tile) const {
  return tile.isColorCategoryCompleted || SidesOf(tile) || _specialTiles.locked.contains(tile.word);
}

// Once the extra phase has started, fixed tiles can move as well, since that phase sorts completed
// tiles too.
bool BoardModel::CanMove(const Tile& tile) const {
  return IsVisible(tile) && !IsOver() && (IsExtraCategoryStarted() || !IsFixed(tile));
}

// With 5 categories and an extra one, 5 completed isn't enough: it takes the extra category or a
// sixth completion. Without an extra one, 5 is enough.
bool BoardModel::IsLevelComplete() const {
  const int completed = _level->completedCategoryCountWithoutExtra;
  return _level->isHasExtraCategory
             ? _level->completedExtraCategoryCount > 0 || completed > _level->categoryCount
             : completed >= _level->categoryCount;
}

// Without an extra category this already holds when one category is left, such as 4 of 5.
bool BoardModel::IsLastCategoryComplete() const {
  return IsLevelComplete() || (!_level->isHasExtraCategory &&
                               _level->completedCategoryCountWithoutExtra == _level->categoryCount - 1);
}

bool BoardModel::IsAnyCipherWordVisible() const {
  return std::ranges::any_of(VisibleTiles(), [this](const Tile& tile) { return IsCiphered(tile); });
}

bool BoardModel::IsCategoryDoubleSided(const std::string& category) const {
  return std::ranges::any_of(_specialTiles.doubleSided,
                             [&](const auto& tile) { return tile.second.categoryName == category; });
}

std::string BoardModel::HintedCategory() const {
  if (_level->hintedCategories.empty()) return {};
  const std::string& last = _level->hintedCategories.back();
  // Looks through the hidden tiles too, so the hint stays until no tile of the category is
  // uncompleted.
  const bool isOpen = std::ranges::any_of(_level->tileData, [&](const Tile& tile) {
    return tile.category == last && !tile.isColorCategoryCompleted;
  });
  return isOpen ? last : std::string();
}

std::vector<BoardEvent> BoardModel::Swap(Coordinates dragged, Coordinates target) {
  const bool isExtraPhase = IsExtraCategoryStarted();
  Tile* first = Find(dragged);
  Tile* second = Find(target);
  if (!first || !second || first == second || !CanMove(*first) || !CanMove(*second)) return {};
  // The extra phase allows swaps only within a row.
  if (isExtraPhase && dragged.y != target.y) return {};

  // The first swap exchanges the whole tiles, the second gives the coordinates back. Each slot of
  // the list keeps its place and the order stays sorted, but first now points to the tile that was
  // at the target.
  std::swap(*first, *second);
  std::swap(first->coordinates, second->coordinates);
  Events events{TilesSwapped{dragged, target}};
  // The target goes first, so if both places lie in a solved picture row, the merged tile appears
  // where the player dropped it.
  isExtraPhase ? CheckExtraCategory(events) : Validate({target, dragged}, events);
  return Finish(std::move(events));
}

std::vector<BoardEvent> BoardModel::Flip(Coordinates place) {
  const Tile* tile = Find(place);
  if (!tile || !IsVisible(*tile) || IsOver() || !SidesOf(*tile)) return {};

  bool& isCorrectSide = _specialTiles.doubleSided.at(tile->word).isCorrectSide;
  isCorrectSide = !isCorrectSide;
  Events events{TileFlipped{place, ShownWord(*tile)}};
  Validate({place}, events);
  return Finish(std::move(events));
}

std::vector<BoardEvent> BoardModel::Finish(Events events) {
  if (IsLevelComplete()) events.push_back(LevelCompleted{});
  Changed();
  return events;
}

// A merge brings up new tiles that may solve another picture row, so the search starts again at
// the bottom. It ends because each merge leaves fewer picture tiles. Word rows stay where they are
// when completed, so one pass is enough for them.
void BoardModel::Validate(Places moved, Events& events) {
  // From below: what moves up after a merge would tear apart a solved row further down.
  for (int y = _size.rowCount - 1; y >= 0;) {
    if (!IsSolved(Row(y), true)) {
      --y;
      continue;
    }
    MergePictureRow(y, moved, events);
    y = _size.rowCount - 1;
  }
  for (int y = 0; y < _size.rowCount; ++y) {
    if (IsSolved(Row(y), false)) CompleteRow(y, events);
  }
  if (IsExtraCategoryStarted()) {
    events.push_back(ExtraPhaseStarted{});
    // The tiles may already lie right when the phase starts, with no further swap needed to finish
    // it.
    CheckExtraCategory(events);
  }
}

// The row must be full, so gaps near the end of a level never count as solved. Completed tiles
// fail the test, which keeps a row from being counted twice.
bool BoardModel::IsSolved(std::span<const Tile> row, bool isOfPictures) const {
  return std::ssize(row) == _size.columnCount && std::ranges::all_of(row, [&](const Tile& tile) {
           const DoubleSidedTileData* sides = SidesOf(tile);
           return EqualsIgnoringCase(tile.category, row.front().category) &&
                  tile.isPictureCategory == isOfPictures && !tile.isColorCategoryCompleted &&
                  (!sides || sides->isCorrectSide) && !_specialTiles.locked.contains(tile.word);
         });
}

void BoardModel::CompleteRow(int y, Events& events) {
  for (Tile& tile : Row(y)) {
    tile.isColorCategoryCompleted = true;
    tile.isColorHintActivate = false;
  }
  const std::string category = Row(y).front().category;
  SettleCategory(category);
  events.push_back(RowCompleted{y, category, _level->completedCategoryCountWithoutExtra});
}

// Counts the category before the caller builds its event, so the number reported includes it.
// Flippable tiles of the category are settled wherever they are, and its chest keys are collected.
void BoardModel::SettleCategory(const std::string& category) {
  Increase(_level->completedCategoryCountWithoutExtra);
  for (DoubleSidedTileData& sides : std::views::values(_specialTiles.doubleSided)) {
    if (EqualsIgnoringCase(sides.categoryName, category)) Settle(sides);
  }
  for (ChestQuestKey& key : _specialTiles.keys) {
    if (EqualsIgnoringCase(key.categoryName, category)) key.collected = true;
  }
}

void BoardModel::MergePictureRow(int y, Places moved, Events& events) {
  // A copy, because the tiles that hold the name are erased or overwritten below.
  const std::string category = Row(y).front().category;
  // The merged tile takes the place of the tile that moved into the row. If none did, as after a
  // hint or a refill, it goes to column 0.
  const auto touched = std::ranges::find(moved, y, &Coordinates::y);
  const Coordinates place = touched == moved.end() ? Coordinates{0, y} : *touched;
  auto cell = std::ranges::find_if(
      _pictureCategoryCells, [&](const TileInfo& info) { return EqualsIgnoringCase(info.word, category); });

  // Without a prepared cell, the category's name serves as the tile's word too. Clearing
  // isPictureCategory below lets the merged tile take part in a word row.
  Tile merged(cell == _pictureCategoryCells.end() ? TileInfo{category, category} : *cell);
  merged.coordinates = place;
  merged.isPictureCategory = false;
  merged.isPictureCategoryCompleted = true;
  // One tile stays as the slot to overwrite. The solved row was full, so Find can't return null
  // for it.
  std::erase_if(_level->tileData,
                [&](const Tile& tile) { return RowOf(tile) == y && tile.coordinates != place; });
  *Find(place) = merged;
  SettleCategory(category);
  events.push_back(PictureRowMerged{y, category, merged, _level->completedCategoryCountWithoutExtra});
  Refill(place, events);
}

// Closes the gaps that a merge left in the other columns. Tiles below move up, and hidden tiles
// fill what remains in their stored order. The list's length doesn't change here, so the span and
// the tile pointers stay valid until the sort.
void BoardModel::Refill(Coordinates merged, Events& events) {
  const std::span<Tile> hidden = Rows(_size.rowCount, std::numeric_limits<int>::max());
  auto next = hidden.begin();

  BoardRefilled refilled;
  for (int x = 0; x < _size.columnCount; ++x) {
    if (x == merged.x) continue;
    std::vector<Coordinates> places;
    std::vector<Tile*> tiles;
    for (Coordinates place{x, merged.y}; place.y < _size.rowCount; ++place.y) {
      Tile* tile = Find(place);
      // A fixed tile keeps its place and the others pass it. With 4 rows, a gap in row 1 and a
      // fixed tile in row 2, the tile of row 3 moves to row 1 and a hidden one appears in row 3.
      if (tile && IsFixed(*tile)) continue;
      places.push_back(place);
      if (tile) tiles.push_back(tile);
    }
    for (std::size_t i = 0; i < places.size(); ++i) {
      if (i < tiles.size()) {
        // The move is recorded first, while the tile still has its old coordinates.
        if (tiles[i]->coordinates != places[i]) refilled.moves.push_back({tiles[i]->coordinates, places[i]});
        tiles[i]->coordinates = places[i];
      } else if (next != hidden.end()) {
        next->coordinates = places[i];
        refilled.appeared.push_back(*next++);
      }
    }
  }
  for (int i = 0; next != hidden.end(); ++i) {
    // Packs the remaining hidden tiles into full rows below the board. With 4 columns and 5 rows,
    // the one with i = 5 gets column 1, row 6.
    next++->coordinates = {i % _size.columnCount, _size.rowCount + i / _size.columnCount};
  }
  SortByPlace(_level->tileData);
  events.push_back(std::move(refilled));
}

void BoardModel::CheckExtraCategory(Events& events) {
  // Complete when every tile in column 0 is of the extra category; the other columns don't matter.
  const bool isComplete = std::ranges::all_of(
      _level->tileData, [](const Tile& tile) { return tile.coordinates.x != 0 || tile.isExtraCategory; });
  if (!isComplete) return;
  Increase(_level->completedExtraCategoryCount);
  events.push_back(ExtraCategoryCompleted{});
}

std::vector<BoardEvent> BoardModel::ShowColorHint(ColorHintType type, int numTilesToHint,
                                                  Engine::Random& random) {
  if (IsOver()) return {};
  const bool isExtraPhase = IsExtraCategoryStarted();
  const std::vector<Coordinates> places =
      isExtraPhase ? ExtraTilesToHint(numTilesToHint, random) : TilesToHint(type, numTilesToHint);
  if (places.empty()) return {};

  for (const Coordinates place : places) {
    // The places were taken from tiles on the board and nothing has moved since, so Find succeeds.
    Tile& tile = *Find(place);
    tile.isColorHintActivate = true;
    if (SidesOf(tile)) Settle(_specialTiles.doubleSided.at(tile.word));
  }
  Events events{TilesHinted{places, isExtraPhase}};
  if (!isExtraPhase) Validate({}, events);  // the last wrong side of a row may have been turned
  return Finish(std::move(events));
}

std::vector<BoardEvent> BoardModel::ShowCategoryHint(Engine::Random& random) {
  if (IsOver() || IsExtraCategoryStarted()) return {};
  std::vector<std::string>& hinted = _level->hintedCategories;
  std::vector<const Tile*> categories = CategoriesToHint(hinted);
  if (categories.empty() && !hinted.empty()) {
    // All have been hinted, so the round starts again without the latest. After A, B and C only C
    // is excluded; if A is drawn, the list becomes C, A. If only the latest is left, there is no
    // hint.
    const std::vector onShow{hinted.back()};
    categories = CategoriesToHint(onShow);
    if (!categories.empty()) hinted = onShow;  // the others may come again
  }
  if (categories.empty()) return {};

  const Tile& tile = *categories[random.Next(0, static_cast<int>(categories.size()))];
  hinted.push_back(tile.category);
  return Finish({CategoryHinted{tile.category, tile.isPictureCategory && !_level->textLevel}});
}

std::vector<BoardEvent> BoardModel::RevealCipherWord() {
  const auto tile =
      std::ranges::find_if(_level->tileData, [this](const Tile& candidate) { return IsCiphered(candidate); });
  if (IsOver() || tile == _level->tileData.end()) return {};
  tile->isCipherWordRevealed = tile->isColorHintActivate = true;
  // Needs no Validate: IsSolved ignores ciphers, so a reveal can't solve a row.
  return Finish({CipherWordRevealed{tile->coordinates}});
}

// The visible tiles, in the order of each category's first.
std::vector<std::vector<const Tile*>> BoardModel::DisplayedCategories() const {
  std::vector<std::vector<const Tile*>> categories;
  for (const Tile& tile : VisibleTiles()) {
    const auto same = std::ranges::find_if(
        categories, [&](const auto& tiles) { return tiles.front()->category == tile.category; });
    (same == categories.end() ? categories.emplace_back() : *same).push_back(&tile);
  }
  return categories;
}

std::vector<Coordinates> BoardModel::TilesToHint(ColorHintType type, int numTilesToHint) const {
  std::vector<HintCandidates> categories;
  for (std::vector<const Tile*>& tiles : DisplayedCategories()) {
    HintCandidates& candidates = categories.emplace_back();
    // Must be read before the hinted tiles are erased from the list below.
    candidates.isBoosted = std::ranges::any_of(tiles, &Tile::isColorHintActivate);
    std::erase_if(tiles, [this](const Tile* tile) {
      return tile->isColorHintActivate || tile->isColorCategoryCompleted ||
             _specialTiles.locked.contains(tile->word);
    });
    // Ciphered words have a hint of their own; this one takes them when nothing else is left.
    std::ranges::remove_copy_if(tiles, std::back_inserter(candidates.tiles),
                                [this](const Tile* tile) { return IsCiphered(*tile); });
    // Reached with only ciphered tiles left, or with none, in which case the candidates stay
    // empty.
    if (candidates.tiles.empty()) candidates.tiles = std::move(tiles);
  }
  std::vector<Coordinates> places;
  for (const Tile* tile : FindBestFit(type, categories, numTilesToHint) | std::views::take(numTilesToHint)) {
    places.push_back(tile->coordinates);
  }
  return places;
}

std::vector<Coordinates> BoardModel::ExtraTilesToHint(int numTilesToHint, Engine::Random& random) const {
  std::vector<Coordinates> left;
  for (const Tile& tile : VisibleTiles()) {
    if (tile.isExtraCategory && !tile.isColorHintActivate) left.push_back(tile.coordinates);
  }
  std::vector<Coordinates> places;
  // Each drawn tile leaves the list, so none is hinted twice. With fewer left than asked for, all
  // of them are taken.
  while (std::ssize(places) < numTilesToHint && !left.empty()) {
    const auto drawn = left.begin() + random.Next(0, static_cast<int>(left.size()));
    places.push_back(*drawn);
    left.erase(drawn);
  }
  return places;
}

// The first tile of each: those to be told by name, or else those to be shown by their picture.
std::vector<const Tile*> BoardModel::CategoriesToHint(const std::vector<std::string>& hinted) const {
  std::vector<const Tile*> names, pictures;
  for (const std::vector<const Tile*>& tiles : DisplayedCategories()) {
    const Tile& tile = *tiles.front();
    // A category counts only when enough of its tiles are visible to fill a row: with 4 columns,
    // one showing 3 is passed over.
    if (std::ssize(tiles) < _size.columnCount || tile.isColorCategoryCompleted ||
        std::ranges::count(hinted, tile.category) > 0) {
      continue;
    }
    // On a text level picture categories are named as well. On a picture level they are left out
    // altogether.
    if (!tile.isPictureCategory || _level->textLevel) {
      names.push_back(&tile);
    } else if (!_level->pictureLevel) {
      pictures.push_back(&tile);
    }
  }
  return names.empty() ? pictures : names;
}

}  // namespace Tilvane
