#include "Features/Economy/Purchases/CongratulationView.h"

#include <map>

#include "Engine/Widgets/Image.h"
#include "Features/Economy/Purchases/PurchaseContentsView.h"
#include "Modules/Logging/LogManager.h"

namespace Tilvane {

void CongratulationViewBase::Fill(const InAppItemData& item, std::string_view hintsFormat) {
  Object().Get<PurchaseContentsView>("contents").Show(item.contents, hintsFormat);
}

void CongratulationViewBase::SetItem(const InAppItemData& item) { Fill(item, "x {0}"); }

void CongratulationViewBase::ShowSample(Velmora::IFactory&) {
  if (Object().Name().contains("NoAds")) return SetItem({.contents = {.count = 5, .noAdsDays = 30}});
  SetItem({.id = "coins_1200", .contents = {.count = 5, .currencyNum = 1200}});
}

void CongratulationView::SetItem(const InAppItemData& item) {
  Fill(item, "x{0}");
  Object().Get("bestDealRoot").SetActive(item.isBestDeal);
  Object().Get<Engine::Image>("icon").SetAddress(item.contents.noAdsDays > 0 ? "art/no-ads"
                                                                             : "pictures/light-bulb");
}

void CongratulationViewCurrency::SetItem(const InAppItemData& item) {
  static const std::map<std::string, const char*> icons = {
      {"coins_200", "art/coins-1"},  {"coins_550", "art/coins-2"},  {"coins_1200", "art/coins-3"},
      {"coins_2600", "art/coins-4"}, {"coins_5500", "art/coins-5"}, {"coins_12000", "art/coins-6"}};
  CongratulationViewBase::SetItem(item);
  if (const auto icon = icons.find(item.id); icon != icons.end()) {
    Object().Get<Engine::Image>("icon").SetAddress(icon->second);
  } else {
    Velmora::LogWrapperManager::GetLogger().Error("CongratulationViewCurrency Couldn't find icon for id={0}",
                                                  item.id);
  }
}

}  // namespace Tilvane
