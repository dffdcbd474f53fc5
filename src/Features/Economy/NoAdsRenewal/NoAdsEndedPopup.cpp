/*
 * Fills the popup that offers the next no-ads period. PostAwake sets what is the same for any
 * item, the two answers, the title and the icon; Init adds the days, the price and the contents of
 * the suggested item. NoAdsController waits for the answer and acts on it.
 */
#include "Features/Economy/NoAdsRenewal/NoAdsEndedPopup.h"

#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Economy/Purchases/PurchaseContentsView.h"

namespace Tilvane {

void NoAdsEndedPopup::PostAwake() {
  AnswerOnClick("purchaseButton", NoAdsPlayerAction::Buy);
  AnswerOnClick("closeButton", NoAdsPlayerAction::Close);
  LocalizeText(Object().Get<Engine::Label>("title"), "NoAds_Ended");
  Object().Get<Engine::Image>("icon").SetAddress("art/no-ads");
}

void NoAdsEndedPopup::Init(const InAppItemData& suggestedItem) {
  const int days = suggestedItem.contents.noAdsDays;
  // Checked before the first label is touched, so a rejected item leaves the popup as it was.
  if (days <= 0)
    throw std::invalid_argument(Engine::Fill("NoAdsEndedPopup _suggestedItem.NoAdsDays = {0}", days));
  auto& description = Object().Get<Engine::Label>("description");
  description.Object().SetActive(true);
  LocalizeText(description, "NoAds_Renew", days);
  Object().Get<Engine::Label>("truePrice").SetText(suggestedItem.price);
  Object().Get<PurchaseContentsView>("contents").Show(suggestedItem.contents);
}

}  // namespace Tilvane
