#pragma once

#include "Features/Common/Popups/PopupView.h"
#include "Features/Economy/Purchases/InAppItemData.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"

namespace Tilvane {

// An offer's contents and price. A template may add a "rewardButton" for a video instead.
class SpecialOfferPopupView : public PopupView<OfferResult> {
 public:
  void Initialize(const InAppItemData& item);
  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
