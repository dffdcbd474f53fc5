#include "Features/Meta/Gallery/GalleryHelper.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

namespace {

constexpr const char* MonthFullLocalizationKeyPrefix = "Month_Full_";
constexpr const char* DayLocalizationKeyPrefix = "Day_";

struct CalendarDay {
  int year, month, day;
};

CalendarDay ToCalendarDay(const Velmora::DateTime& date) {
  const std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(date.time));
  return {static_cast<int>(day.year()), static_cast<int>(static_cast<unsigned>(day.month())),
          static_cast<int>(static_cast<unsigned>(day.day()))};
}

}  // namespace

std::string GalleryHelper::GetRewardIdForMonth(int month, int year) {
  return (month < 10 ? "dc_0" : "dc_") + std::to_string(month) + "_" + std::to_string(year - 2000);
}

std::string GalleryHelper::GetRewardIdForMonth(const Velmora::DateTime& date) {
  const CalendarDay day = ToCalendarDay(date);
  return GetRewardIdForMonth(day.month, day.year);
}

std::string GalleryHelper::GetRewardIdForEvent(std::string_view eventId, int stage) {
  return "event_" + std::string(eventId) + "_" + std::to_string(stage);
}

std::string GalleryExtensions::GetMonthFullName(int monthIndex) {
  return GetLocalizedString(MonthFullLocalizationKeyPrefix + std::to_string(monthIndex));
}

std::string GalleryExtensions::GetDayName(int dayIndex) {
  return GetLocalizedString(DayLocalizationKeyPrefix + std::to_string(dayIndex));
}

GalleryExtensions::DailyText GalleryExtensions::ToDailyText(const Velmora::DateTime& date) {
  const CalendarDay day = ToCalendarDay(date);
  const std::string monthName = GetMonthFullName(day.month);
  return {.text = monthName + " " + std::to_string(day.day), .monthName = monthName, .dayOfMonth = day.day};
}

}  // namespace Tilvane
