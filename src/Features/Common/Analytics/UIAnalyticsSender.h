#pragma once

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Analytics/PopupAnalytics.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

// What the events of a screen say about it. Empty texts other than the first two are left out.
struct ScreenEvent {
  std::string name;
  std::string placement;
  std::string themeName;
  std::string difficulty;
  GameLanguage language = GameLanguage::Undefined;  // actions only: the language chosen on the screen
  std::string fontStyle;                            // actions only
  AnalyticsParams additionalParameters;             // replace parameters with the same key
};

// The events of screens and popups. PopupService sends those of the popups that it opens.
class UIAnalyticsSender : public IPopupAnalytics {
 public:
  explicit UIAnalyticsSender(AnalyticsWrapper& analytics) : _analytics(analytics) {}

  void SendScreenShowEvent(const ScreenEvent& screen);
  void SendScreenActionEvent(const ScreenEvent& screen, const std::string& action);
  void SendWinFakeStatsScreenShowEvent(int tier, int percent, const std::string& difficulty);
  void SendPopupShowEvent(const PopupEvent& popup) override;
  void SendPopupActionEvent(const PopupEvent& popup, const std::string& action) override;

 private:
  AnalyticsWrapper& _analytics;
};

}  // namespace Tilvane
