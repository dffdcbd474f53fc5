#pragma once

#include <string>

#include "Features/Common/Level/LevelInfo.h"
#include "Modules/Records/Codec.h"

namespace Tilvane {

// Row 0 is on top.
struct Coordinates {
  int x = 0;
  int y = 0;
  RECORD_FIELDS(x, y)
  bool operator==(const Coordinates&) const = default;
};

// One tile of the board, in play and in the save.
struct Tile {
  Tile() = default;
  explicit Tile(const TileInfo& info)
      : word(info.word),
        category(info.category),
        isPictureCategory(info.isPictureCategory),
        isExtraCategory(info.isExtraCategory) {}

  std::string word;
  std::string category;
  Coordinates coordinates;
  bool isPictureCategory = false;
  bool isExtraCategory = false;
  bool isPictureCategoryCompleted = false;  // the tile that a picture category has merged into
  bool isColorCategoryCompleted = false;    // its row is complete and painted
  bool isColorHintActivate = false;
  bool isCategoryIndicatorActivate = false;
  bool isCategoryTextActivate = false;
  bool isCipherWordRevealed = false;  // by a hint

  void Fields(auto& field) {
    field("word", word);
    field("category", category);
    field("coordinates", coordinates);
    field("picture_category", isPictureCategory);
    field("extra_category", isExtraCategory);
    field("is_picture_category_completed", isPictureCategoryCompleted);
    field("is_color_category_completed", isColorCategoryCompleted);
    field.Derived("is_general_category_completed", false);
    field.Derived("open_category_hint", false);
    field.Derived("color_hint", false);
    field("is_color_hint_activate", isColorHintActivate);
    field("is_category_indicator_activate", isCategoryIndicatorActivate);
    field("is_category_text_activate", isCategoryTextActivate);
    field("is_cipher_word_revealed", isCipherWordRevealed);
  }
};

}  // namespace Tilvane
