/*
 * Builds reward ids and looks up calendar names. The ids must match the catalogue's letter for
 * letter, because GalleryIconLoader finds a reward by them.
 */
#include "Features/Meta/Gallery/GalleryHelper.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

namespace {

constexpr const char* MonthFullLocalizationKeyPrefix = "Month_Full_";
constexpr const char* DayLocalizationKeyPrefix = "Day_";

}  // namespace

std::string GalleryHelper::GetRewardIdForMonth(int month, int year) {
  // Only the month is padded to two digits, and the year counts from 2000: month 3 of 2025 gives
  // "dc_03_25", month 11 gives "dc_11_25".
  return (month < 10 ? "dc_0" : "dc_") + std::to_string(month) + "_" + std::to_string(year - 2000);
}

std::string GalleryHelper::GetRewardIdForMonth(const Velmora::DateTime& date) {
  const auto day = date.YearMonthDay();
  // The calendar's month type converts only to unsigned, hence the double cast.
  return GetRewardIdForMonth(static_cast<int>(unsigned(day.month())), int(day.year()));
}

std::string GalleryHelper::GetRewardIdForEvent(std::string_view eventId, int stage) {
  // Stages count from 0: GalleryIconLoader asks for stage 0 as an event's first.
  return "event_" + std::string(eventId) + "_" + std::to_string(stage);
}

std::string GalleryExtensions::GetMonthFullName(int monthIndex) {
  // The number goes into the key without padding, so March is "Month_Full_3".
  return GetLocalizedString(MonthFullLocalizationKeyPrefix + std::to_string(monthIndex));
}

std::string GalleryExtensions::GetDayName(int dayIndex) {
  return GetLocalizedString(DayLocalizationKeyPrefix + std::to_string(dayIndex));
}

GalleryExtensions::DailyText GalleryExtensions::ToDailyText(const Velmora::DateTime& date) {
  const auto day = date.YearMonthDay();
  const auto dayOfMonth = static_cast<int>(unsigned(day.day()));
  const std::string monthName = GetMonthFullName(static_cast<int>(unsigned(day.month())));
  return {
      .text = monthName + " " + std::to_string(dayOfMonth), .monthName = monthName, .dayOfMonth = dayOfMonth};
}

}  // namespace Tilvane
