/*
 * Shows how a purchase ended, with a confirmation that suits what was bought or with an error.
 * Confirmations wait for each other through _showing, while a new error popup stops the one before
 * it.
 */
#include "Features/Economy/Purchases/InappsPopups.h"

#include "Engine/Async/Combine.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Popups/GenericPopupController.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Economy/Purchases/CongratulationView.h"

namespace Tilvane {

namespace {

// Coins are tested first, so the item type counts only without them: 500 coins and 3 hints give
// the starter pack popup, 500 coins alone the currency popup. A pack of hints and days gets the
// no-ads popup.
const char* ConfirmationOf(const InAppItemData& item) {
  if (item.contents.currencyNum > 0) {
    return item.contents.count > 0 ? "InappCompleteCurrencyStarterPackPopup" : "InappCompleteCurrencyPopup";
  }
  return item.itemType == InappsItemCategory::Hints ? "InappCompleteHintsPopup" : "InappCompleteNoAdsPopup";
}

}  // namespace

Engine::Task<> InappsPopups::ShowPurchaseCompletePopup(InAppItemData item) {
  while (IsShowing()) co_await _loop.Until([this] { return !IsShowing(); });
  const auto showing = _showing.Take();
  co_await _popups.Show<CongratulationViewBase>({.address = ConfirmationOf(item)},
                                                [&](CongratulationViewBase& view) {
                                                  view.SetItem(item);
                                                  _haptics.Play(HapticsType::MediumImpact);
                                                });
}

Engine::Task<> InappsPopups::ShowErrorPopup(bool defaultPopup) {
  // Leaves a fresh stop source in the member, so that the stop reaches only the older popup and
  // the token taken below isn't stopped already.
  std::exchange(_errorPopup, {}).request_stop();
  const auto setTexts = [defaultPopup](IGenericPopupController& popup) {
    if (defaultPopup) return;
    popup.SetHeaderText(GetLocalizedString("Popup_Attention"));
    popup.SetDescription("Popup_SomethingWrong");
  };
  co_await Engine::AnyOf(_noInternet.Show({.isSilent = true, .setTexts = setTexts}),
                         Engine::Stopped(_errorPopup.get_token()));
}

}  // namespace Tilvane
