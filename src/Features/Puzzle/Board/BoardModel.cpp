/*
 * Plays the rules of a board on the level's list of tiles, which is kept sorted by row and column
 * so that Rows can find a row by binary search. An action returns nothing if it is refused;
 * otherwise it changes the tiles, collects events and ends in Finish. Outside the extra phase,
 * Swap and Flip pass the places they touched to ValidateTileCategories, which merges picture rows,
 * refills the gaps, completes word rows and starts the extra phase. Moves are made on _level,
 * which is the player's record until Close replaces it with a copy.
 */
#include "Features/Puzzle/Board/BoardModel.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <tuple>
#include <utility>

#include "Engine/Core/Saturate.h"
#include "Engine/Text/LetterCase.h"
#include "Engine/Text/Letters.h"

namespace Tilvane {

using Engine::EqualsIgnoringCase;
using Engine::Increase;
using Record::LevelData;

namespace {

int RowOf(const Tile& tile) { return tile.coordinates.y; }

// On text levels, the names of merging categories end in a three-letter suffix that is not shown.
std::string NameOnTile(std::string_view category) {
  // Counts letters, not bytes, so a multi-byte letter is not cut in two. Seven letters become
  // four; a name of three or fewer stays whole.
  std::u32string letters = Engine::ToLetters(category);
  if (letters.size() > 3) letters.resize(letters.size() - 3);
  return Engine::ToUpper(Engine::FromLetters(letters));
}

void SortByPlace(std::vector<Tile>& tiles) {
  std::ranges::sort(tiles, {}, [](const Tile& tile) { return std::tuple(RowOf(tile), tile.coordinates.x); });
}

}  // namespace

Tile GetNewMergedTileInfo(const std::string& category, std::span<const TileInfo> pictureCategoryCells) {
  const auto cell = std::ranges::find_if(
      pictureCategoryCells, [&](const TileInfo& info) { return EqualsIgnoringCase(info.word, category); });
  Tile merged(cell == pictureCategoryCells.end() ? TileInfo{category, category} : *cell);
  // With the flag still set, the merged tile could not be part of a solved word row.
  merged.isPictureCategory = false;
  merged.isPictureCategoryCompleted = true;
  return merged;
}

BoardModel::BoardModel(std::shared_ptr<LevelData> level, std::vector<TileInfo> pictureCategoryCells,
                       SpecialTiles specialTiles)
    : _record(std::move(level)),
      _level(_record),
      _pictureCategoryCells(std::move(pictureCategoryCells)),
      _specialTiles(std::move(specialTiles)),
      _size(GetGameFieldSettings(_level->size)) {
  SortByPlace(_level->tileData);
}

Tile* BoardModel::Find(Coordinates place) const {
  const auto found = std::ranges::find(_level->tileData, place, &Tile::coordinates);
  return found == _level->tileData.end() ? nullptr : &*found;
}

std::span<Tile> BoardModel::Rows(int first, int end) const {
  std::vector<Tile>& tiles = _level->tileData;
  return {std::ranges::lower_bound(tiles, first, {}, RowOf), std::ranges::lower_bound(tiles, end, {}, RowOf)};
}

const Tile* BoardModel::At(Coordinates place) const { return Find(place); }

// A tile whose side was settled by a hint or by a completed category also gives null, and so
// counts as one-sided.
const DoubleSidedTileData* BoardModel::SidesOf(const Tile& tile) const {
  const auto found = _specialTiles.doubleSided.find(tile.word);
  return found == _specialTiles.doubleSided.end() || found->second.isHinted ? nullptr : &found->second;
}

bool BoardModel::IsCiphered(const Tile& tile) const {
  return _specialTiles.cipherWords.words.contains(tile.word) && !tile.isCipherWordRevealed &&
         !tile.isColorCategoryCompleted && !tile.isPictureCategoryCompleted;
}

std::string BoardModel::ShownWord(const Tile& tile) const {
  if (_level->textLevel && tile.isPictureCategoryCompleted) return NameOnTile(tile.word);
  if (IsCiphered(tile)) return _specialTiles.cipherWords.words.at(tile.word);
  const DoubleSidedTileData* sides = SidesOf(tile);
  return sides && !sides->isCorrectSide ? sides->tileSideName : tile.word;
}

bool BoardModel::IsFixed(const Tile& tile) const {
  return tile.isColorCategoryCompleted || SidesOf(tile) || _specialTiles.locked.contains(tile.word);
}

bool BoardModel::CanMove(const Tile& tile) const {
  // Completed rows are fixed, so the extra phase has to lift that ban for their tiles to be
  // reordered.
  return IsVisible(tile) && !IsOver() && (IsExtraCategoryStarted() || !IsFixed(tile));
}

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

std::vector<BoardEvent> BoardModel::Swap(Coordinates dragged, Coordinates target) {
  const bool isExtraPhase = IsExtraCategoryStarted();
  Tile* first = Find(dragged);
  Tile* second = Find(target);
  if (!first || !second || first == second || !CanMove(*first) || !CanMove(*second)) return {};
  if (isExtraPhase && dragged.y != target.y) return {};

  // Swaps the whole tiles and then gives back the coordinates, so each slot of the list keeps its
  // place and the list stays sorted.
  std::swap(*first, *second);
  std::swap(first->coordinates, second->coordinates);
  Events events{TilesSwapped{dragged, target}};
  if (isExtraPhase) {
    CheckCompleteExtraCategoryInColumn(events);
  } else {
    // The target comes first: if both places are in a picture row that merges, the merged tile
    // lands on the target.
    ValidateTileCategories({target, dragged}, events);
  }
  return Finish(std::move(events));
}

std::vector<BoardEvent> BoardModel::Flip(Coordinates place) {
  const Tile* tile = Find(place);
  if (!tile || !IsVisible(*tile) || IsOver() || !SidesOf(*tile)) return {};

  bool& isCorrectSide = _specialTiles.doubleSided.at(tile->word).isCorrectSide;
  isCorrectSide = !isCorrectSide;
  Events events{TileFlipped{place, ShownWord(*tile)}};
  // A merge in here can erase tiles, so the tile pointer must not be used afterwards.
  ValidateTileCategories({place}, events);
  return Finish(std::move(events));
}

std::vector<BoardEvent> BoardModel::Skip() {
  // This is not IsOver: a level whose time has run out can still be skipped.
  if (IsLevelComplete() || IsClosed()) return {};
  _isSkipped = true;
  return Finish({});
}

void BoardModel::UpdateLimitationTime(float seconds) {
  _level->limitationTimePassed = std::min(seconds, _level->limitationTimeLimit);
}

void BoardModel::CloseOn(Engine::Signal<>& signal) {
  _closing = signal.Subscribe([this] { Close(); });
}

void BoardModel::Close() {
  // A second copy would overwrite the board's own state with the record's, which Reset may have
  // emptied.
  if (!IsClosed()) _level = std::make_shared<LevelData>(*_record);
}

void BoardModel::Reset() {
  if (IsClosed()) return;
  // The copy must be taken first, or the board on show would lose its tiles.
  Close();
  _record->tileData.clear();
  _record->limitationTimePassed = 0;
}

std::vector<BoardEvent> BoardModel::Finish(Events events) {
  // Each action refuses a complete level before it gets here, so this event can't come twice.
  if (IsLevelComplete()) events.push_back(LevelCompleted{});
  Changed();
  return events;
}

void BoardModel::ValidateTileCategories(Places moved, Events& events) {
  // Bottom row first, because the refill after a merge would break up a solved row further down.
  for (int y = _size.rowCount - 1; y >= 0;) {
    if (!IsSolved(Row(y), true)) {
      --y;
      continue;
    }
    MergePictureRow(y, moved, events);
    // The refill may have formed another picture row, so the search starts again from the bottom.
    // It ends because each merge uses up a picture row.
    y = _size.rowCount - 1;
  }
  // Word rows wait until the merges are done, as a merged tile or a refill can complete them.
  for (int y = 0; y < _size.rowCount; ++y) {
    if (IsSolved(Row(y), false)) CompleteRow(y, events);
  }
  if (IsExtraCategoryStarted()) {
    events.push_back(ExtraPhaseStarted{});
    // The first column may already hold the extra category without a further move.
    CheckCompleteExtraCategoryInColumn(events);
  }
}

bool BoardModel::IsSolved(std::span<const Tile> row, bool isOfPictures) const {
  // The size test also keeps front() from being called on an empty row.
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
  // Must come before the event, whose count includes this category.
  SettleCategory(category);
  events.push_back(RowCompleted{y, category, _level->completedCategoryCountWithoutExtra});
}

void BoardModel::SettleCategory(const std::string& category) {
  Increase(_level->completedCategoryCountWithoutExtra);
  for (DoubleSidedTileData& sides : std::views::values(_specialTiles.doubleSided)) {
    if (EqualsIgnoringCase(sides.categoryName, category)) sides.isCorrectSide = sides.isHinted = true;
  }
  for (ChestQuestKey& key : _specialTiles.keys) {
    if (EqualsIgnoringCase(key.categoryName, category)) key.collected = true;
  }
}

void BoardModel::MergePictureRow(int y, Places moved, Events& events) {
  const std::string category = Row(y).front().category;
  const auto touched = std::ranges::find(moved, y, &Coordinates::y);
  // If a swap from (1, 4) to (2, 3) solves row 3, the merged tile lands at (2, 3). In a row that
  // the move did not touch it goes to column 0.
  const Coordinates place = touched == moved.end() ? Coordinates{0, y} : *touched;
  std::vector<std::string> words;
  for (const Tile& tile : Row(y)) words.push_back(tile.word);

  Tile merged = GetNewMergedTileInfo(category, _pictureCategoryCells);
  merged.coordinates = place;
  std::erase_if(_level->tileData,
                [&](const Tile& tile) { return RowOf(tile) == y && tile.coordinates != place; });
  *Find(place) = merged;
  SettleCategory(category);
  events.push_back(
      PictureRowMerged{y, category, merged, _level->completedCategoryCountWithoutExtra, std::move(words)});
  Refill(place, events);
}

void BoardModel::Refill(Coordinates merged, Events& events) {
  const std::span<Tile> hidden = Rows(_size.rowCount, std::numeric_limits<int>::max());
  auto next = hidden.begin();

  BoardRefilled refilled;
  for (int x = 0; x < _size.columnCount; ++x) {
    if (x == merged.x) continue;
    std::vector<Coordinates> places;
    std::vector<Tile*> tiles;
    // Both lists run downwards and leave out fixed tiles. With six rows, a gap in row 1 and a
    // fixed tile in row 3, the places are 1, 2, 4, 5 and the tiles come from 2, 4, 5: they move to
    // 1, 2, 4, and a hidden tile takes 5.
    for (Coordinates place{x, merged.y}; place.y < _size.rowCount; ++place.y) {
      Tile* tile = Find(place);
      if (tile && IsFixed(*tile)) continue;
      places.push_back(place);
      if (tile) tiles.push_back(tile);
    }
    for (std::size_t i = 0; i < places.size(); ++i) {
      if (i < tiles.size()) {
        if (tiles[i]->coordinates != places[i]) refilled.moves.push_back({tiles[i]->coordinates, places[i]});
        tiles[i]->coordinates = places[i];
      } else if (next != hidden.end()) {
        next->coordinates = places[i];
        refilled.appeared.push_back(*next++);
      }
    }
  }
  // Closes the gaps in the hidden rows: with four columns and six visible rows, i = 5 gives column
  // 1, row 7.
  for (int i = 0; next != hidden.end(); ++i) {
    next++->coordinates = {i % _size.columnCount, _size.rowCount + i / _size.columnCount};
  }
  // Coordinates have changed but the slots have not, so without the sort the next call of Rows
  // could return the wrong tiles.
  SortByPlace(_level->tileData);
  events.push_back(std::move(refilled));
}

void BoardModel::CheckCompleteExtraCategoryInColumn(Events& events) {
  const bool isComplete = std::ranges::all_of(
      _level->tileData, [](const Tile& tile) { return tile.coordinates.x != 0 || tile.isExtraCategory; });
  if (!isComplete) return;
  Increase(_level->completedExtraCategoryCount);
  events.push_back(ExtraCategoryCompleted{});
}

}  // namespace Tilvane
