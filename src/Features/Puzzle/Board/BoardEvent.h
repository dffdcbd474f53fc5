#pragma once

#include <string>
#include <variant>
#include <vector>

#include "Features/Common/Level/Tile.h"

// What an action brings about on the board, told so that a view that has played everything before knows all
// it needs. Places are those of that moment; the model is already at the end.
namespace Tilvane {

struct TilesSwapped {
  Coordinates dragged;  // where it was lifted
  Coordinates target;
};

struct TileFlipped {
  Coordinates place;
  std::string word;  // on the side that is up now
};

// A row of pictures becomes one tile, with a word that belongs to another category.
struct PictureRowMerged {
  int row;
  std::string category;
  Tile merged;                     // at its place; the others of the row are gone
  int completedCategories;         // with this one, without the extra one
  std::vector<std::string> words;  // of the row before the merge
};

// What lies below moves up into the gaps, past tiles that can't move.
struct BoardRefilled {
  struct Move {
    Coordinates from;
    Coordinates to;
  };
  std::vector<Move> moves;
  std::vector<Tile> appeared;  // from the hidden rows
};

struct RowCompleted {
  int row;
  std::string category;
  int completedCategories;
};

// Every row is complete; from now on tiles move within their row, until the first column holds the extra
// category.
struct ExtraPhaseStarted {};

struct ExtraCategoryCompleted {};

// Always the last, and once in a level's life. Count the win before you play anything.
struct LevelCompleted {};

// A hint has painted tiles in the colours of their category, or in those of the extra one. A double-sided
// tile among them is an ordinary one now, with its own word up.
struct TilesHinted {
  std::vector<Tile> tiles;
  bool isExtraCategory;
};

// A hint tells a category's name, or shows its picture.
struct CategoryHinted {
  std::string category;
  bool isPictureCategory;
};

// A hint has put a ciphered word right and painted its tile.
struct CipherWordRevealed {
  Tile tile;
};

using BoardEvent =
    std::variant<TilesSwapped, TileFlipped, PictureRowMerged, BoardRefilled, RowCompleted, ExtraPhaseStarted,
                 ExtraCategoryCompleted, LevelCompleted, TilesHinted, CategoryHinted, CipherWordRevealed>;

}  // namespace Tilvane
