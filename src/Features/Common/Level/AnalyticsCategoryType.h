#pragma once

namespace Tilvane {

// The kind of a completed category.
enum class AnalyticsCategoryType { Standard, Extra, DoubleSided };

}  // namespace Tilvane
