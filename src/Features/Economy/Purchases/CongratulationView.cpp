/*
 * Fills the views that show what a purchase contains. Each SetItem goes through Fill, which passes
 * the contents to the PurchaseContentsView, and the two derived views then set their own icon.
 */
#include "Features/Economy/Purchases/CongratulationView.h"

#include "Engine/Widgets/Image.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/Purchases/PurchaseContentsView.h"

namespace Tilvane {

// The format decides how hints are written: "x {0}" has a space before the number, "x{0}" has
// none.
void CongratulationViewBase::Fill(const InAppItemData& item, std::string_view hintsFormat) {
  Object().Get<PurchaseContentsView>("contents").Show(item.contents, hintsFormat);
}

void CongratulationViewBase::SetItem(const InAppItemData& item) { Fill(item, "x {0}"); }

void CongratulationViewBase::ShowSample(Velmora::IFactory&) {
  // The object's name picks the sample. The one with coins carries a picture, without which
  // CongratulationViewCurrency would log an error.
  if (Object().Name().contains("NoAds")) return SetItem({.contents = {.count = 5, .noAdsDays = 30}});
  SetItem({.picture = "art/coins-3", .contents = {.count = 5, .currencyNum = 1200}});
}

void CongratulationView::SetItem(const InAppItemData& item) {
  Fill(item, "x{0}");
  Object().Get("bestDealRoot").SetActive(item.isBestDeal);
  // Days are what counts, so a bundle of hints and days gets the no-ads icon.
  Object().Get<Engine::Image>("icon").SetAddress(item.contents.noAdsDays > 0 ? "art/no-ads"
                                                                             : "pictures/light-bulb");
}

void CongratulationViewCurrency::SetItem(const InAppItemData& item) {
  CongratulationViewBase::SetItem(item);
  // Without a picture the contents are still shown and the icon isn't changed.
  if (!item.picture.empty()) return Object().Get<Engine::Image>("icon").SetAddress(item.picture);
  Logger().Error("CongratulationViewCurrency Couldn't find icon for id={0}", item.id);
}

}  // namespace Tilvane
