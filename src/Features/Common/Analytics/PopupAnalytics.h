#pragma once

#include <string>

#include "Features/Common/Level/AnalyticsLevelType.h"

namespace Tilvane {

// What the analytics events of a popup say about it. Empty texts and -1 are left out of the events.
struct PopupEvent {
  std::string name;
  std::string placement;
  std::string type = "auto";  // "click" when the player asked for the popup
  AnalyticsLevelType levelType = AnalyticsLevelType::standard;
  int levelNum = -1;
  std::string status;
  int streakDays = -1;
  std::string topic;
};

class IPopupAnalytics {
 public:
  virtual ~IPopupAnalytics() = default;

  virtual void SendPopupShowEvent(const PopupEvent& popup) = 0;
  virtual void SendPopupActionEvent(const PopupEvent& popup, const std::string& action) = 0;
};

}  // namespace Tilvane
