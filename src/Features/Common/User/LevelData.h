#pragma once

#include <string>
#include <vector>

#include "Features/Common/Level/Tile.h"

namespace Tilvane::Record {

// A level in progress.
struct LevelData {
  LevelData() = default;
  // A new level; the caller still has to set its tiles, order and times.
  explicit LevelData(const LevelInfo& level);

  std::vector<Tile> tileData;
  std::vector<std::string> allCategories;  // in the order of their first tile
  std::string levelCategory;
  std::string extraCategory;
  int categoryCount = 0;  // without the extra category, like all counts that don't say otherwise
  std::string levelUniqId;
  std::string levelHash;
  int levelSeedNum = 0;  // the order in which the tiles were laid out
  std::string size;
  float sessionLevelTime = 0;
  float totalLevelTime = 0;
  std::string difficulty;
  bool isHardLevel = false;
  bool isAnagramLevel = false;
  bool isBlankLevel = false;
  bool pictureLevel = false;
  bool textLevel = false;
  bool doubleSided = false;
  std::vector<std::string> doubleSidedTiles;
  int completedCategoryCountWithoutExtra = 0;
  int completedExtraCategoryCount = 0;
  bool isHasExtraCategory = false;
  int levelAttempt = 0;
  float limitationTimePassed = 0;
  float limitationTimeLimitInitial = 0;  // seconds; 0 for no limit, negative for unlimited time
  float limitationTimeLimit = 0;         // including bought time
  int categoriesAvailableInitially = 0;
  std::vector<std::string> hintedCategories;  // by name; the last is shown until it is complete

  void Fields(auto& field) {
    field("tile_data", tileData);
    field.OrNull("all_categories", allCategories);
    field.OrNull("level_category", levelCategory);
    field.OrNull("extra_category", extraCategory);
    field("category_count", categoryCount);
    field("level_id", levelUniqId);
    field.OrNull("level_hash", levelHash);
    field("level_seed_num", levelSeedNum);
    field.OrNull("size", size);
    field("session_level_time", sessionLevelTime);
    field("total_level_time", totalLevelTime);
    field.OrNull("difficulty", difficulty);
    field("hard_level", isHardLevel);
    field("anagram_level", isAnagramLevel);
    field("blank_level", isBlankLevel);
    field("picture_level", pictureLevel);
    field("text_level", textLevel);
    field("double_sided", doubleSided);
    field.OrNull("double_sided_tiles", doubleSidedTiles);
    field("completed_category_count", completedCategoryCountWithoutExtra);
    field("completed_extra_category_count", completedExtraCategoryCount);
    field("is_has_extra_category", isHasExtraCategory);
    field("level_attempt", levelAttempt);
    field("limitation_time_passed", limitationTimePassed);
    field("limitation_time_limit_initial", limitationTimeLimitInitial);
    field("limitation_time_limit", limitationTimeLimit);
    field("availableCategoriesAtStart", categoriesAvailableInitially);
    field("hinted_categories", hintedCategories);
  }

  int CategoryCountWithExtra() const;
  int CompletedTotalCategoryCount() const;
  int CategoriesLeftCount() const;
  bool IsExtraCategoryReady() const;  // every other category is complete
  bool IsLevelComplete() const;

  bool IsTimerEnabled() const { return limitationTimeLimitInitial != 0; }
  bool IsTimerInfinite() const { return limitationTimeLimitInitial < 0; }
  bool IsTimerEnded() const;
  float LimitationTimeLeft() const;  // -1 without a limit
  void IncreaseLimitationTimeLimit(float seconds);

  bool HasLevelProgress() const { return !tileData.empty() && !IsTimerEnded(); }
};

}  // namespace Tilvane::Record
