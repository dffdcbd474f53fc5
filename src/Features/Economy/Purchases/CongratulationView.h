#pragma once

#include "Features/Common/Popups/PopupView.h"
#include "Features/Economy/Purchases/InAppItemData.h"

namespace Tilvane {

// Confirms a purchase and lists what has arrived.
class CongratulationViewBase : public PopupView<> {
 public:
  virtual void SetItem(const InAppItemData& item);
  void ShowSample(Velmora::IFactory&) override;

 protected:
  void Fill(const InAppItemData& item, std::string_view hintsFormat);

 private:
  void PostAwake() override { AnswerOnClick("okButton", PlayerClickType::Continue); }
};

// For hints, days without ads, or both.
class CongratulationView : public CongratulationViewBase {
 public:
  void SetItem(const InAppItemData& item) override;
};

class CongratulationViewCurrency : public CongratulationViewBase {
 public:
  void SetItem(const InAppItemData& item) override;
};

class CongratulationViewCurrencyStarterPack : public CongratulationViewBase {};

}  // namespace Tilvane
