#pragma once

#include <string>

#include "Engine/Async/Task.h"
#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Puzzle/Board/CompletedLevel.h"

namespace Tilvane {

class CurrencyService;
class PopupService;

struct ViewCompletedLevelAnalyticContext {
  int levelNum = 0;
  AnalyticsLevelType analyticsLevelType = AnalyticsLevelType::standard;
  std::string placement;
};

// Shows the board that the player has just solved.
class ViewCompletedLevelPopupPresenter {
 public:
  ViewCompletedLevelPopupPresenter(PopupService& popups, CurrencyService& currency)
      : _popups(popups), _currency(currency) {}

  // Ends when the popup is gone. The coin counter is hidden until then.
  Engine::Task<> ShowPreviewPopupAsync(ViewCompletedLevelData data,
                                       ViewCompletedLevelAnalyticContext context);

  static std::string GetPopupKey(const ViewCompletedLevelData& data);

 private:
  PopupService& _popups;
  CurrencyService& _currency;
};

}  // namespace Tilvane
