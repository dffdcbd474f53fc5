#pragma once

#include <string>
#include <string_view>

#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// The ids under which pictures are listed in the catalogue and in the player's record.
namespace GalleryHelper {

std::string GetRewardIdForMonth(int month, int year);  // "dc_03_25"
std::string GetRewardIdForMonth(const Velmora::DateTime& date);
std::string GetRewardIdForEvent(std::string_view eventId, int stage);  // "event_27_Kites_0"

}  // namespace GalleryHelper

// The names of months and weekdays in the player's language.
namespace GalleryExtensions {

std::string GetMonthFullName(int monthIndex);  // 1 is January
std::string GetDayName(int dayIndex);          // abbreviated; 1 is Sunday

struct DailyText {
  std::string text;  // "March 7"
  std::string monthName;
  int dayOfMonth = 0;
};
DailyText ToDailyText(const Velmora::DateTime& date);

}  // namespace GalleryExtensions

}  // namespace Tilvane
