#pragma once

#include <string_view>

#include "Engine/Scene/Component.h"
#include "Features/Economy/Purchases/PurchaseContents.h"

namespace Tilvane {

// Lists the contents of a purchase, one row for each kind that it has.
class PurchaseContentsView : public Engine::Component {
 public:
  void Show(const PurchaseContents& contents, std::string_view hintsFormat = "x {0}");
};

}  // namespace Tilvane
