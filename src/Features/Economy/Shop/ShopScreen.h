#pragma once

#include "Engine/Motion/Motion.h"
#include "Engine/Templates/Templates.h"
#include "Features/Economy/Shop/ShopItemsProvider.h"
#include "Features/Economy/Shop/ShopScreenBase.h"

namespace Tilvane {

// The shop while coins are off: a card for each item with hints or days without ads.
class ShopScreen : public ShopScreenBase {
 public:
  static constexpr float FadeDuration = 10;  // at most, so that a silent store doesn't lock the screen

  ShopScreen(const ShopItemsProvider& items, Engine::Templates& templates)
      : _items(items), _templates(templates) {}

  void Initialize() override { Refresh(); }
  void Refresh() override { ShowItems(_items.GetShopItems(true)); }
  void ShowFade() override;
  void HideFade() override;
  void ShowSample(Velmora::IFactory&) override;

 private:
  void ShowItems(std::vector<InAppItemData> items);
  void AddCard(const InAppItemData& item);
  Engine::Task<> HideFadeLater();

  const ShopItemsProvider& _items;
  Engine::Templates& _templates;
  std::vector<Engine::Connection> _clicks;
  Engine::Movement _fadeTimer;
};

}  // namespace Tilvane
