#pragma once

#include <string>

#include "Features/Common/User/LevelData.h"

namespace Tilvane {

// A category's name as the player reads it. All languages share the picture levels, so the names of their
// categories are translated; one without a translation stays as it is.
std::string GetShownCategoryName(const Record::LevelData& level, const std::string& category);

}  // namespace Tilvane
