#pragma once

#include "Modules/Di/Disposable.h"

namespace Tilvane {

// Coins that are saved but not yet shown. The counter leaves them out until this is destroyed or reset
// (pending = {}), and then counts them in.
struct [[nodiscard]] PendingCoins {
  int amount = 0;
  Velmora::Disposable release = {};
};

}  // namespace Tilvane
