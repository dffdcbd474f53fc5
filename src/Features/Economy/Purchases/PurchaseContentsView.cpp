/*
 * Fills a fixed set of named rows from the contents and hides those with nothing to show, so one
 * layout serves every mix.
 */
#include "Features/Economy/Purchases/PurchaseContentsView.h"

#include "Engine/Core/Format.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Label.h"
#include "Modules/Tools/StringExtensions.h"

namespace Tilvane {

void PurchaseContentsView::Show(const PurchaseContents& contents, std::string_view hintsFormat) {
  // The text is set on a hidden row too, so no row keeps an amount from earlier contents.
  const auto showRow = [this](std::string_view name, int amount, std::string text) {
    Engine::SceneObject& row = Object().Get(name);
    row.SetActive(amount > 0);
    row.Get<Engine::Label>("amount").SetText(std::move(text));
  };
  showRow("days", contents.noAdsDays, std::to_string(contents.noAdsDays));
  showRow("coins", contents.currencyNum, "x " + Velmora::CurrencyToText(contents.currencyNum));
  // Only the two hint rows follow the caller's format: 5 hints with the default format read "x 5".
  showRow("hints", contents.count, Engine::Fill(hintsFormat, contents.count));
  showRow("categoryHints", contents.categoryHints, Engine::Fill(hintsFormat, contents.categoryHints));
  Object().Get("noAdsNote").SetActive(contents.noAdsDays > 0);
}

}  // namespace Tilvane
