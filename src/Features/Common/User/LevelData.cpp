/*
 * Copies a level's description into the player's record and answers questions about its progress.
 * The extra category is counted apart from the ordinary ones, and it decides when a level is ready
 * for its last step or complete. The timer methods compare the time passed with a limit that can
 * grow during play.
 */
#include "Features/Common/User/LevelData.h"

#include "Engine/Core/Saturate.h"

namespace Tilvane::Record {

using Engine::AddSaturated;

LevelData::LevelData(const LevelInfo& level)
    : extraCategory(level.extraCategory),
      categoryCount(level.categories),
      levelUniqId(level.uuid),
      levelHash(level.CalculateHash()),
      size(level.size),
      difficulty(level.difficulty),
      isHardLevel(level.hardLevel),
      isAnagramLevel(level.anagram),
      isBlankLevel(level.blanks),
      pictureLevel(level.pictureLevel),
      textLevel(level.textLevel),
      doubleSided(level.doubleSided),
      doubleSidedTiles(level.doubleSidedTiles),
      isHasExtraCategory(level.IsHasExtraCategory()) {}

int LevelData::CategoryCountWithExtra() const {
  return AddSaturated(categoryCount, isHasExtraCategory ? 1 : 0);
}

int LevelData::CompletedTotalCategoryCount() const {
  return AddSaturated(completedCategoryCountWithoutExtra, completedExtraCategoryCount);
}

int LevelData::CategoriesLeftCount() const {
  // Subtracts in 64 bits, as the int counts could overflow. Five categories and an extra one with
  // four completed leave 2.
  return static_cast<int>(std::int64_t{CategoryCountWithExtra()} - CompletedTotalCategoryCount());
}

bool LevelData::IsExtraCategoryReady() const {
  return isHasExtraCategory && completedCategoryCountWithoutExtra == categoryCount;
}

// With five categories, a level without an extra is complete at 5. With an extra, 5 only makes
// that category ready, and it takes a sixth or a count in completedExtraCategoryCount.
bool LevelData::IsLevelComplete() const {
  return isHasExtraCategory
             ? completedExtraCategoryCount > 0 || completedCategoryCountWithoutExtra > categoryCount
             : completedCategoryCountWithoutExtra >= categoryCount;
}

bool LevelData::IsTimerEnded() const {
  // The initial limit tells whether there is a timer, and the current one when it ends.
  return limitationTimeLimitInitial > 0 && limitationTimePassed >= limitationTimeLimit;
}

float LevelData::LimitationTimeLeft() const {
  // Returns -1 when there is no limit.
  return limitationTimeLimit > 0 ? limitationTimeLimit - limitationTimePassed : -1;
}

void LevelData::IncreaseLimitationTimeLimit(float seconds) {
  if (IsTimerEnabled()) limitationTimeLimit += seconds;
}

}  // namespace Tilvane::Record
