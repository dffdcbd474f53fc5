#pragma once

#include "Features/Common/Popups/PopupView.h"
#include "Features/Economy/Purchases/InAppItemData.h"

namespace Tilvane {

enum class NoAdsPlayerAction { None, Close, Buy, Error };

// Says that the period without ads is over and offers the next one.
class NoAdsEndedPopup : public PopupView<NoAdsPlayerAction> {
 public:
  // Throws std::invalid_argument for an item without days, so that the popup is never shown.
  void Init(const InAppItemData& suggestedItem);
  void ShowSample(Velmora::IFactory&) override {
    Init({.price = "$4.99", .contents = {.count = 5, .noAdsDays = 30}});
  }

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
