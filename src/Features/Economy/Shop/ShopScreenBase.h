#pragma once

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Economy/Purchases/InAppItemData.h"

namespace Tilvane {

// A shop screen only shows the items and reports taps; ShopService does the rest.
class ShopScreenBase : public UIScreen {
 public:
  Engine::Signal<> OnClose;
  Engine::Signal<const InAppItemData&> OnPurchase;

  virtual void Initialize() = 0;
  virtual void Refresh() {}

  // Covers the screen while the store is at work.
  virtual void ShowFade() {}
  virtual void HideFade() {}

 private:
  void PostAwake() final {
    OnClick("closeButton", [this] { OnClose(); });
  }
};

}  // namespace Tilvane
