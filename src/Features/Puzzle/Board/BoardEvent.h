#pragma once

#include <string>
#include <variant>
#include <vector>

#include "Features/Common/Level/Tile.h"

// The events that an action causes on the board. Played in order, they give a view all it needs. Coordinates
// are those at the time of the event; the model is already in its final state.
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
  Tile merged;                     // the row's other tiles are removed
  int completedCategories;         // with this one, without the extra one
  std::vector<std::string> words;  // of the row before the merge
};

// Lower tiles move up into the gaps, past tiles that can't move.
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

// Always the last event, and raised once per level. Count the win before playing any event.
struct LevelCompleted {};

// A hint has painted tiles in the colours of their category, or in those of the extra one. A double-sided
// tile among them is an ordinary one now, with its own word up.
struct TilesHinted {
  std::vector<Tile> tiles;
  bool isExtraCategory;
};

// A hint reveals a category's name or picture.
struct CategoryHinted {
  std::string category;
  bool isPictureCategory;
};

// A hint has deciphered a word and painted its tile.
struct CipherWordRevealed {
  Tile tile;
};

using BoardEvent =
    std::variant<TilesSwapped, TileFlipped, PictureRowMerged, BoardRefilled, RowCompleted, ExtraPhaseStarted,
                 ExtraCategoryCompleted, LevelCompleted, TilesHinted, CategoryHinted, CipherWordRevealed>;

}  // namespace Tilvane
