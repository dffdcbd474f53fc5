#pragma once

#include <string>

#include "Modules/Analytics/AnalyticsParams.h"

namespace Velmora {

// A value as the analytics services expect it in a text: "7", "1.5", "True", and "" for an absent one. A text
// that reads as a number with a decimal comma gets a point: "1 234,50" gives "1234.50", "a,b" stays.
std::string AnalyticsValueText(const AnalyticsValue& value);

}  // namespace Velmora
