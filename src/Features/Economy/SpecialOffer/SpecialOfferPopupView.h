#pragma once

#include "Features/Common/Popups/PopupView.h"
#include "Features/Economy/Purchases/InAppItemData.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"
#include "Features/Economy/SpecialOffer/ShopComparison.h"

namespace Tilvane {

// An offer's contents and price. A starter pack can be exchanged for a video, which brings one hint.
class SpecialOfferPopupView : public PopupView<OfferResult> {
 public:
  void Initialize(const InAppItemData& item, const std::optional<Discount>& discount);
  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
