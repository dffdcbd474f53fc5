#pragma once

#include "Features/Economy/NoAds/NoAdsPersistent.h"

namespace Tilvane {

// The parts of the no-ads feature. A plain struct, which needs no registration.
struct NoAdsService {
  INoAdsPersistent& Persistent;
};

}  // namespace Tilvane
