/*
 * Sends the popup events of the daily puzzles through one helper, so that they share an event name
 * and fields and differ in the popup type. The random level is sent only as a flag: 0 gives false,
 * 7 gives true.
 */
#include "Features/Modes/Daily/DailyAnalytics.h"

namespace Tilvane {

namespace {

void SendPopupShown(AnalyticsWrapper& analytics, const char* popupType, int levelNum, int randomLevel) {
  analytics.SendEvent(
      "gd_dc_popup_shown",
      {{"level_num", levelNum}, {"popup_type", popupType}, {"random_level", randomLevel > 0}});
}

}  // namespace

void DailyAnalytics::SendShowMainScreenPopup(int levelNum, int randomLevel) const {
  SendPopupShown(analytics, "DCStartPopup", levelNum, randomLevel);
}

void DailyAnalytics::SendShowMonthComplete(int levelNum, int randomLevel) const {
  SendPopupShown(analytics, "DCMonthWin", levelNum, randomLevel);
}

}  // namespace Tilvane
