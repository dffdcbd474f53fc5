/*
 * Translates the game's level and category types into the words that analytics events carry. Level
 * types go through AnalyticsLevelType and get their word from the enumerator's name; category
 * types and booster placements are looked up in switches. An unknown level type throws in the
 * first case, while the lookups fall back to an empty text.
 */
#include "Features/Common/Analytics/AnalyticsWords.h"

#include <stdexcept>
#include <utility>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Format.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"

namespace Tilvane {

AnalyticsLevelType ToAnalytics(LevelType levelType) {
  const int value = std::to_underlying(levelType);
  // The range runs from the first to the last accepted type. A type added after Picture throws
  // until this bound is moved.
  if (levelType < LevelType::Default || levelType > LevelType::Picture) {
    throw std::invalid_argument(
        Engine::Fill("AnalyticsLevelTypeExt can't find fitting level type for {0}", value));
  }
  // The cast carries the number over, so both enumerations must keep the same values in the same
  // order.
  return static_cast<AnalyticsLevelType>(value);
}

std::string ToAnalytics(AnalyticsLevelType levelType) { return Engine::NameOf(levelType); }

std::string ToAnalyticsWord(LevelType levelType) { return ToAnalytics(ToAnalytics(levelType)); }

std::string ToAnalytics(AnalyticsCategoryType categoryType) {
  switch (categoryType) {
    case AnalyticsCategoryType::Standard: return AnalyticsConstants::CategoryTypeStandardKey;
    case AnalyticsCategoryType::Extra: return AnalyticsConstants::CategoryTypeExtraKey;
    case AnalyticsCategoryType::DoubleSided: return AnalyticsConstants::CategoryTypeDoubleSidedKey;
  }
  // Reached only by a value that matches none of the cases.
  return "";
}

std::string ToAnalyticsPlacement(LevelType levelType) {
  switch (levelType) {
    case LevelType::Default:
    // Picture levels share the placement of default ones.
    case LevelType::Picture: return AdsAnalyticPlacements::BoosterRewarded;
    case LevelType::Daily: return AdsAnalyticPlacements::DailyBoosterRewarded;
    case LevelType::Events: return AdsAnalyticPlacements::EventBoosterRewarded;
    default: return "";
  }
}

}  // namespace Tilvane
