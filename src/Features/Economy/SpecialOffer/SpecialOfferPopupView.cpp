/*
 * Shows one offer and ties its three buttons to an OfferResult. One class serves both kinds: days
 * without ads in the contents select the no-ads title and icon and hide the reward button, and
 * otherwise the offer is shown as a starter pack.
 */
#include "Features/Economy/SpecialOffer/SpecialOfferPopupView.h"

#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Economy/Purchases/PurchaseContentsView.h"

namespace Tilvane {

void SpecialOfferPopupView::PostAwake() {
  AnswerOnClick("closeButton", OfferResult::Closed);
  AnswerOnClick("purchaseButton", OfferResult::Bought);
  AnswerOnClick("rewardButton", OfferResult::RewardChosen);
}

void SpecialOfferPopupView::Initialize(const InAppItemData& item, const std::optional<Discount>& discount) {
  const bool isNoAds = item.contents.noAdsDays > 0;
  LocalizeText(Object().Get<Engine::Label>("title"), isNoAds ? "Win_NoAds" : "Offer_StarterPack");
  if (isNoAds) Object().Get<Engine::Image>("icon").SetAddress("art/no-ads");
  Object().Get<Engine::Label>("truePrice").SetText(item.price);
  Object().Get<PurchaseContentsView>("contents").Show(item.contents);
  Object().Get("rewardButton").SetActive(!isNoAds);
  Object().Get("discount").SetActive(discount.has_value());
  auto& previousPrice = Object().Get<Engine::Label>("previousPrice");
  previousPrice.Object().SetActive(discount.has_value());
  // Without a discount the old price and the discount object are switched off above, so the texts
  // below are left as they are.
  if (!discount) return;
  previousPrice.SetText(discount->previousPrice);
  LocalizeText(Object().Get<Engine::Label>("discountPercentageText"), "Offer_Discount", discount->percent);
}

void SpecialOfferPopupView::ShowSample(Velmora::IFactory&) {
  // The object's name picks the sample, since no item is passed in to tell the kinds apart.
  if (Object().Name().contains("NoAds"))
    return Initialize({.price = "$4.99", .contents = {.count = 5, .noAdsDays = 30}}, {});
  Initialize({.price = "$1.99", .contents = {5, 3, 1000}}, Discount{"$5.12", 61});
}

}  // namespace Tilvane
