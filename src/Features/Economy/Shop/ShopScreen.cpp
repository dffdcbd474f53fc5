/*
 * Draws a card for each item on sale and can cover the screen with a fade for a limited time.
 * ShowItems rebuilds the cards, and AddCard connects each buy button to OnPurchase. ShowFade
 * starts a timer that ends in HideFade, which can also be called earlier.
 */
#include "Features/Economy/Shop/ShopScreen.h"

#include <map>

#include "Engine/Core/EnumName.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using enum InappsItemCategory;

namespace {

// Both texts are given the number of hints and the days, in that order. The line break is added
// only when there is a second text.
std::string DescriptionOf(const InAppItemData& item) {
  const auto localized = [&](const std::string& key) {
    return key.empty() ? "" : GetLocalizedString(key, item.contents.count, item.contents.noAdsDays);
  };
  const std::string more = localized(item.descriptionKey);
  return localized(item.titleKey) + (more.empty() ? "" : "\n" + more);
}

}  // namespace

void ShopScreen::ShowItems(std::vector<InAppItemData> items) {
  // The old subscriptions go before the cards whose buttons they listen to.
  _clicks.clear();
  for (const auto& card : Object().Get("itemsRoot").Children()) card->Destroy();
  // Sorts the cards by hints, fewest first: items with 10, 0 and 5 hints appear as 0, 5, 10, so
  // those without hints lead.
  std::multimap<int, InAppItemData> byHints;  // equal counts keep their order
  for (InAppItemData& item : items) byHints.emplace(item.contents.count, std::move(item));
  for (const auto& [hints, item] : byHints) AddCard(item);
}

void ShopScreen::AddCard(const InAppItemData& item) {
  // Items of the currency types get no card here; they are logged and the others are still shown.
  if (item.itemType != Hints && item.itemType != NoAds && item.itemType != Pack) {
    Logger().Error("ShopViewItem error for item type {0}", Engine::NameOf(item.itemType));
    return;
  }
  Engine::SceneObject& card = _templates.Create("ShopViewItem", Object().Get("itemsRoot"));
  card.Rename(item.id);
  card.Get<Engine::Image>("icon").SetAddress(item.itemType == Hints ? "pictures/light-bulb" : "art/no-ads");
  card.Get<Engine::Label>("itemDescription").SetText(DescriptionOf(item));
  card.Get<Engine::Label>("price").SetText(item.price);
  card.Get("bestDeal").SetActive(item.isBestDeal);
  // The handler keeps its own copy of the item, because the map that the reference points into is
  // gone when ShowItems returns.
  _clicks.push_back(
      card.Get<Engine::Button>("buyButton").Clicked.Subscribe([this, item] { OnPurchase(item); }));
}

void ShopScreen::ShowFade() {
  Object().Get("additionalFade").SetActive(true);
  // Takes the fade away after FadeDuration even if nothing else calls HideFade.
  _fadeTimer.Start(HideFadeLater());
}

void ShopScreen::HideFade() {
  Object().Get("additionalFade").SetActive(false);
  // A timer left running could take away a fade that is shown later.
  _fadeTimer.Stop();
}

Engine::Task<> ShopScreen::HideFadeLater() {
  co_await Engine::Pause(Object(), FadeDuration);
  HideFade();
}

// Covers two kinds of card: hints alone, and a best deal pack with a second line of text.
void ShopScreen::ShowSample(Velmora::IFactory&) {
  ShowItems(
      {{.price = "$0.99", .contents = {.count = 5}, .titleKey = "Shop_Hints_Description", .itemType = Hints},
       {.price = "$4.99",
        .isBestDeal = true,
        .contents = {.count = 10, .noAdsDays = 30},
        .titleKey = "Shop_NoAds_Title",
        .descriptionKey = "Shop_NoAds_Desc",
        .itemType = Pack}});
}

}  // namespace Tilvane
