#pragma once

#include <initializer_list>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Random.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Level/GameFieldSettings.h"
#include "Features/Common/User/LevelData.h"
#include "Features/Puzzle/Board/BoardEvent.h"
#include "Features/Puzzle/Board/ColorHint.h"
#include "Features/Puzzle/CipherWords/CipherWordsLevelData.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileData.h"
#include "Features/Puzzle/Keys/ChestQuestKey.h"

namespace Tilvane {

// The special properties of tiles, keyed by the tiles' words.
struct SpecialTiles {
  DoubleSidedTiles doubleSided = {};
  CipherWordsLevelData cipherWords = {};
  std::vector<ChestQuestKey> keys = {};
  std::set<std::string> locked = {};  // no level has any yet, but all rules are ready for them
};

// The tile that a row of this picture category merges into.
Tile GetNewMergedTileInfo(const std::string& category, std::span<const TileInfo> pictureCategoryCells);

// The rules of one board, without any view. An action changes everything at once, raises Changed once, and
// answers with what happened, in the order to play it; with nothing when it can't be done, and then nothing
// has changed.
//
//   for (const BoardEvent& event : board.Swap(lifted, under)) co_await Play(event);
//
// Views find here what others ask them for: the tile field its rows and whether the extra phase has begun,
// the game field whether the level or its last category is complete, the field's handler the kind of a
// category, the boosters whether there is something to help with.
class BoardModel {
 public:
  // Takes a new or resumed level. The cells are the tiles that picture categories merge into.
  BoardModel(std::shared_ptr<Record::LevelData> level, std::vector<TileInfo> pictureCategoryCells,
             SpecialTiles specialTiles = {});

  // Raised when Level() and Specials() need saving.
  Engine::Signal<> Changed;

  const Record::LevelData& Level() const { return *_level; }
  const SpecialTiles& Specials() const { return _specialTiles; }
  const GameFieldSettings& Size() const { return _size; }

  // The player's moves.
  std::vector<BoardEvent> Swap(Coordinates dragged, Coordinates target);
  std::vector<BoardEvent> Flip(Coordinates place);

  // Hints. An empty result means that the hint did nothing and must not be charged.
  std::vector<BoardEvent> ShowColorHint(ColorHintType type, int numTilesToHint, Engine::Random& random);
  std::vector<BoardEvent> ShowCategoryHint(Engine::Random& random);
  std::vector<BoardEvent> RevealCipherWord();

  // Whether the hint would do something now.
  bool CanShowColorHint() const;
  bool CanShowCategoryHint() const;
  bool CanRevealCipherWord() const { return !IsOver() && IsAnyCipherWordVisible(); }

  // Wins the level without solving it, as when the player skips it.
  std::vector<BoardEvent> Skip();

  // How much of the time limit is used. Does not raise Changed.
  void UpdateLimitationTime(float seconds);

  // A closed board goes on with a copy of its level: it can still be shown, but takes no more moves and no
  // longer writes to the player's record.
  void CloseOn(Engine::Signal<>& signal);
  bool IsClosed() const { return _level != _record; }

  // Closes the board and clears its tiles and time in the record, so that the next load lays it out afresh.
  // Does not raise Changed.
  void Reset();

  // Row by row. Level().tileData has the hidden ones as well.
  std::span<const Tile> VisibleTiles() const { return Rows(0, _size.rowCount); }
  std::span<const TileInfo> PictureCategoryCells() const { return _pictureCategoryCells; }
  std::span<const Tile> TilesOfRow(int y) const { return Row(y); }
  const Tile* At(Coordinates place) const;                     // null for an empty cell
  bool CanMove(const Tile& tile) const;                        // whether it can be dragged or swapped
  const DoubleSidedTileData* SidesOf(const Tile& tile) const;  // null for a one-sided tile
  bool IsCiphered(const Tile& tile) const;
  std::string ShownWord(const Tile& tile) const;

  bool IsExtraCategoryStarted() const { return _level->IsExtraCategoryReady(); }
  bool IsDefaultSize() const { return _level->size == "6x4"; }
  bool IsLevelComplete() const { return _isSkipped || _level->IsLevelComplete(); }
  bool IsLastCategoryComplete() const;  // the clocks stop then
  bool IsAnyCipherWordVisible() const;
  bool IsCategoryDoubleSided(const std::string& category) const;
  std::string HintedCategory() const;  // the category whose name is shown; empty for none

 private:
  using Events = std::vector<BoardEvent>;
  using Places = std::initializer_list<Coordinates>;

  Tile* Find(Coordinates place) const;
  std::span<Tile> Rows(int first, int end) const;
  std::span<Tile> Row(int y) const { return Rows(y, y + 1); }
  bool IsVisible(const Tile& tile) const { return tile.coordinates.y < _size.rowCount; }
  bool IsOver() const { return IsLevelComplete() || IsClosed() || _level->IsTimerEnded(); }
  bool IsFixed(const Tile& tile) const;
  bool IsSolved(std::span<const Tile> row, bool isOfPictures) const;
  bool CanBePainted(const Tile& tile) const;  // by a colour hint

  void Close();
  void ValidateTileCategories(Places moved, Events& events);
  void MergePictureRow(int y, Places moved, Events& events);
  void Refill(Coordinates merged, Events& events);
  void CompleteRow(int y, Events& events);
  void CheckCompleteExtraCategoryInColumn(Events& events);
  void SettleCategory(const std::string& category);
  Events Finish(Events events);

  std::vector<std::vector<const Tile*>> DisplayedCategories() const;
  std::vector<Coordinates> TilesToHint(ColorHintType type, int numTilesToHint) const;
  std::vector<Coordinates> ExtraTilesToHint(int numTilesToHint, Engine::Random& random) const;
  std::vector<const Tile*> CategoriesToHint(const std::vector<std::string>& hinted) const;

  const std::shared_ptr<Record::LevelData> _record;
  std::shared_ptr<Record::LevelData> _level;  // the record, until the board is closed
  std::vector<TileInfo> _pictureCategoryCells;
  SpecialTiles _specialTiles;
  const GameFieldSettings& _size;
  bool _isSkipped = false;
  Engine::Connection _closing;
};

}  // namespace Tilvane
