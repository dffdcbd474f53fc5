/*
 * Picks what the three hints reveal and marks it on the level. Each action refuses before it
 * changes anything if the board is over or nothing is left to hint, then changes the tiles or the
 * list of hinted categories, and ends in Finish, which raises Changed. The const helpers choose
 * the candidates through CanBePainted and DisplayedCategories, whose pointers lead straight into
 * the level's tiles.
 */
#include <algorithm>
#include <iterator>
#include <ranges>

#include "Features/Puzzle/Board/BoardModel.h"
#include "Modules/Tools/ListExtensions.h"

namespace Tilvane {

std::vector<BoardEvent> BoardModel::ShowColorHint(ColorHintType type, int numTilesToHint,
                                                  Engine::Random& random) {
  if (IsOver() || numTilesToHint < 1) return {};
  const bool isExtraPhase = IsExtraCategoryStarted();
  const std::vector<Coordinates> places =
      isExtraPhase ? ExtraTilesToHint(numTilesToHint, random) : TilesToHint(type, numTilesToHint);
  if (places.empty()) return {};

  std::vector<Tile> hinted;
  for (const Coordinates place : places) {
    Tile& tile = *Find(place);
    tile.isColorHintActivate = true;
    hinted.push_back(tile);
    // SidesOf turns null once isHinted is set, so from then on the tile can be moved and ShownWord
    // gives its own word.
    if (SidesOf(tile)) {
      DoubleSidedTileData& sides = _specialTiles.doubleSided.at(tile.word);
      sides.isCorrectSide = sides.isHinted = true;
    }
  }
  // No validation in the extra phase, as it would raise ExtraPhaseStarted again.
  Events events{TilesHinted{std::move(hinted), isExtraPhase}};
  // The hint may have flipped the last wrong side of a row.
  if (!isExtraPhase) ValidateTileCategories({}, events);
  return Finish(std::move(events));
}

std::vector<BoardEvent> BoardModel::ShowCategoryHint(Engine::Random& random) {
  if (!CanShowCategoryHint()) return {};
  std::vector<std::string>& hinted = _level->hintedCategories;
  std::vector<const Tile*> categories = CategoriesToHint(hinted);
  // CanShowCategoryHint has found a category other than the open hinted one, so an empty list here
  // means that all of them were hinted before, and hinted has a last entry to keep.
  if (categories.empty()) {
    hinted = {hinted.back()};  // the other categories can be hinted again
    categories = CategoriesToHint(hinted);
  }

  const Tile& tile = *categories[random.NextInt(0, static_cast<int>(categories.size()))];
  hinted.push_back(tile.category);
  return Finish({CategoryHinted{tile.category, tile.isPictureCategory && !_level->textLevel}});
}

bool BoardModel::CanShowColorHint() const {
  return !IsOver() &&
         std::ranges::any_of(VisibleTiles(), [this](const Tile& tile) { return CanBePainted(tile); });
}

bool BoardModel::CanShowCategoryHint() const {
  // The category whose hint is still open doesn't count, because ShowCategoryHint would not pick
  // it again.
  return !IsOver() && !IsExtraCategoryStarted() && !CategoriesToHint({HintedCategory()}).empty();
}

bool BoardModel::CanBePainted(const Tile& tile) const {
  if (tile.isColorHintActivate) return false;
  return IsExtraCategoryStarted()
             ? tile.isExtraCategory
             : !tile.isColorCategoryCompleted && !_specialTiles.locked.contains(tile.word);
}

std::string BoardModel::HintedCategory() const {
  if (_level->hintedCategories.empty()) return {};
  const std::string& last = _level->hintedCategories.back();
  // Hidden tiles count too, so the hint stays open as long as one tile of the category is
  // uncompleted.
  const bool isOpen = std::ranges::any_of(_level->tileData, [&](const Tile& tile) {
    return tile.category == last && !tile.isColorCategoryCompleted;
  });
  return isOpen ? last : std::string();
}

std::vector<BoardEvent> BoardModel::RevealCipherWord() {
  // Tiles are sorted by row, so this finds the topmost ciphered one.
  const auto tile =
      std::ranges::find_if(_level->tileData, [this](const Tile& candidate) { return IsCiphered(candidate); });
  if (IsOver() || tile == _level->tileData.end()) return {};
  tile->isCipherWordRevealed = tile->isColorHintActivate = true;
  return Finish({CipherWordRevealed{*tile}});
}

// The visible tiles grouped by category, in order of first appearance.
std::vector<std::vector<const Tile*>> BoardModel::DisplayedCategories() const {
  std::vector<std::vector<const Tile*>> categories;
  // The pointers refer to the level's own tiles and go stale as soon as these are erased or
  // sorted.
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
    // Must come before the erase, which drops painted tiles: of four tiles with one painted, at
    // most three stay as candidates, yet isBoosted is true.
    candidates.isBoosted = std::ranges::any_of(tiles, &Tile::isColorHintActivate);
    std::erase_if(tiles, [this](const Tile* tile) { return !CanBePainted(*tile); });
    // Ciphered words have their own hint, so they are used only when no other tile is left.
    std::ranges::remove_copy_if(tiles, std::back_inserter(candidates.tiles),
                                [this](const Tile* tile) { return IsCiphered(*tile); });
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
    if (CanBePainted(tile)) left.push_back(tile.coordinates);
  }
  // Asking for 5 with 3 unpainted tiles left gives 3.
  const int count = std::min(numTilesToHint, static_cast<int>(left.size()));
  return Velmora::GetRandomElements(std::move(left), count, random);
}

// The first tile of each category that can be hinted by name or, failing that, by picture.
std::vector<const Tile*> BoardModel::CategoriesToHint(const std::vector<std::string>& hinted) const {
  std::vector<const Tile*> names, pictures;
  for (const std::vector<const Tile*>& tiles : DisplayedCategories()) {
    const Tile& tile = *tiles.front();
    // A category needs a whole row's worth of visible tiles: with four columns, one that shows
    // three is passed over.
    if (std::ssize(tiles) < _size.columnCount || tile.isColorCategoryCompleted ||
        std::ranges::count(hinted, tile.category) > 0) {
      continue;
    }
    // On a picture level without text, picture categories go into neither list.
    if (!tile.isPictureCategory || _level->textLevel) {
      names.push_back(&tile);
    } else if (!_level->pictureLevel) {
      pictures.push_back(&tile);
    }
  }
  return names.empty() ? pictures : names;
}

}  // namespace Tilvane
