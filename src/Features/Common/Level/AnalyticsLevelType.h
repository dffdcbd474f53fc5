#pragma once

namespace Tilvane {

// The level type as analytics events write it: the names of the values are the words that are sent.
enum class AnalyticsLevelType { standard, daily, liveops, trivia, picture_mode };

}  // namespace Tilvane
