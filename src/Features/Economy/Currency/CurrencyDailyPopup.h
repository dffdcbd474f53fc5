#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

class CurrencyService;

// Offers the daily gift. Whoever opens it pays on Clicked and then lets the coins fly.
class CurrencyDailyPopup : public PopupView<> {
 public:
  Engine::Signal<> Clicked;  // once

  void Init(const CurrencyService& service);

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
