#pragma once

#include <string>

#include "Engine/Widgets/Plate.h"
#include "Features/Common/User/LevelData.h"

namespace Tilvane {

struct ColorCategoryData {
  Engine::Color backgroundColor;
  Engine::Color borderColor;
  bool operator==(const ColorCategoryData&) const = default;
};

// A category has the same colours whenever the level is opened, and no other of the level looks alike unless
// there are more than twelve. Pictures get the light one behind them.
ColorCategoryData GetColorCategoryData(const Record::LevelData& level, const std::string& category);

ColorCategoryData GetExtraCategoryData();

// Pennants and the like: the background over the whole face, the border around it.
void SetColors(Engine::Plate& plate, const ColorCategoryData& colors);

}  // namespace Tilvane
