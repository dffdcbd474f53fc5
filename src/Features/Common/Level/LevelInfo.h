#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Modules/Records/Codec.h"

namespace Tilvane {

// One cell of a level.
struct TileInfo {
  std::string word;
  std::string category;
  bool isExtraCategory = false;
  bool isPictureCategory = false;
  RECORD_FIELDS(word, category, isExtraCategory, isPictureCategory)
};

// An order in which a level's tiles may be laid out: indexes of its cells.
struct Sequence {
  std::string name;
  std::string status;
  std::string hash;
  std::vector<int> data;
  RECORD_FIELDS(name, status, hash, data)
};

// A level as stored in its library.
struct LevelInfo {
  int id = 0;
  int orderNum = 0;
  int limitation = 0;  // seconds
  bool hardLevel = false;
  bool anagram = false;
  bool doubleSided = false;
  bool pictureLevel = false;
  bool textLevel = false;
  bool blanks = false;
  std::string uuid;
  std::string difficulty;
  std::string size;    // columns and visible rows, such as "6x4"
  int categories = 0;  // without the extra one
  std::string specialMechanic;
  std::string extraCategory;
  std::string themeName;
  int levelNumber = 0;
  int stageNumber = 0;
  std::vector<TileInfo> cells;
  std::vector<Sequence> sequences;
  std::vector<std::string> doubleSidedTiles;
  RECORD_FIELDS(id, orderNum, limitation, hardLevel, anagram, doubleSided, pictureLevel, textLevel, blanks,
                uuid, difficulty, size, categories, specialMechanic, extraCategory, themeName, levelNumber,
                stageNumber, cells, sequences, doubleSidedTiles)

  bool IsHasExtraCategory() const { return !extraCategory.empty(); }

  // The size is known, the categories fill its rows, and every tile order names each cell once.
  bool IsSound() const;

  // Sorts the cells into the two lists below, using the tile order with that index (modulo the number of
  // orders). Returns the index used, or -1 when the level has no orders and its cells stay as they are.
  int ApplySequence(int sequenceIndex);

  // A hash of the level's content. Saved tiles are restored only while it matches.
  std::string CalculateHash() const;

  std::string locale;  // of the library that it was read from, such as "EN"; not always the player's
  std::vector<TileInfo> sortedSimpleCells;
  std::vector<TileInfo> pictureCategoryCells;  // what the tiles of a picture category merge into
};

enum class LevelMechanicType { None, Timer };
inline LevelMechanicType GetLevelMechanic(std::string_view specialMechanic) {
  return specialMechanic == "timer" ? LevelMechanicType::Timer : LevelMechanicType::None;
}

}  // namespace Tilvane
