#pragma once

#include <string>
#include <vector>

#include "Features/Common/Level/GameFieldSettings.h"
#include "Features/Common/Level/LevelInfo.h"

// Small levels of every kind, including those that only a server may send.
namespace Tilvane::TestLevels {

// "A1" to "A6" belong to "A", and so on. As many categories as the board has rows, unless told otherwise.
inline LevelInfo Words(const std::string& size = "6x4", int categories = 0) {
  const GameFieldSettings& field = GetGameFieldSettings(size);
  LevelInfo level;
  level.uuid = "level";
  level.size = size;
  level.categories = categories > 0 ? categories : field.rowCount;
  for (char column = '1'; column < static_cast<char>('1' + field.columnCount); ++column) {
    for (char category = 'A'; category < static_cast<char>('A' + level.categories); ++category) {
      level.cells.push_back({{category, column}, {category}});
    }
  }
  return level;
}

// A word of every row also belongs to "X".
inline LevelInfo WithExtraCategory(LevelInfo level) {
  level.extraCategory = "X";
  for (TileInfo& cell : level.cells) cell.isExtraCategory = cell.word.ends_with("3");
  return level;
}

// The first word of the first categories gets such a name, and is merged from a row of tiles. Those lie on
// top.
inline LevelInfo WithMerges(LevelInfo level, const std::vector<std::string>& names) {
  std::vector<TileInfo> merging;
  for (int i = 0; i < GetGameFieldSettings(level.size).columnCount; ++i) {
    for (const std::string& name : names)
      merging.push_back({name.front() + std::to_string(10 + i), name, false, true});
  }
  for (std::size_t i = 0; i < names.size(); ++i) level.cells[i].word = names[i];
  level.cells.insert(level.cells.begin(), merging.begin(), merging.end());
  level.categories += static_cast<int>(names.size());
  return level;
}

inline LevelInfo With(bool LevelInfo::* flag, LevelInfo level) {
  level.*flag = true;
  level.doubleSidedTiles = {"Left", "Right"};
  return level;
}

// "A1" becomes "Alongera": only words of several letters are ciphered.
inline LevelInfo WithLongWords(LevelInfo level) {
  for (TileInfo& cell : level.cells) cell.word = cell.category + "longer" + char('a' + cell.word[1] - '1');
  return level;
}

struct Kind {
  std::string name;
  LevelInfo level;
};

inline std::vector<Kind> ServerKinds() {
  const LevelInfo merges = WithMerges(Words(), {"Apple", "Banana"});
  return {
      {"Text", With(&LevelInfo::textLevel, WithMerges(Words(), {"Fruit-TL", "Tools-TL"}))},
      {"MergesOfWords", merges},
      {"FewerRows", WithExtraCategory(Words("6x4", 3))},
      {"DoubleSidedWithHiddenRows", With(&LevelInfo::doubleSided, merges)},
  };
}

inline std::vector<Kind> AllKinds() {
  std::vector<Kind> kinds = ServerKinds();
  kinds.insert(kinds.end(),
               {{"Words", Words()},
                {"LargeWithExtraCategory", WithExtraCategory(Words("7x5"))},
                {"Pictures", With(&LevelInfo::pictureLevel, WithMerges(Words(), {"P", "Q", "R", "S"}))},
                {"DoubleSided", With(&LevelInfo::doubleSided, WithExtraCategory(Words()))},
                {"Anagrams", With(&LevelInfo::anagram, WithLongWords(Words()))},
                {"Blanks", With(&LevelInfo::blanks, WithLongWords(Words()))}});
  return kinds;
}

}  // namespace Tilvane::TestLevels
