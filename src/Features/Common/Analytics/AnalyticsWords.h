#pragma once

#include <string>

#include "Features/Common/Level/AnalyticsCategoryType.h"
#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Common/Level/LevelType.h"

// The game's enumerations as analytics events write them.
namespace Tilvane {

// Throws std::invalid_argument for an undeclared value.
AnalyticsLevelType ToAnalytics(LevelType levelType);

std::string ToAnalytics(AnalyticsLevelType levelType);        // "picture_mode"
std::string ToAnalyticsWord(LevelType levelType);             // the same
std::string ToAnalytics(AnalyticsCategoryType categoryType);  // "double_sided"

// The placement of a booster's rewarded video; empty for trivia levels, which have none.
std::string ToAnalyticsPlacement(LevelType levelType);

}  // namespace Tilvane
