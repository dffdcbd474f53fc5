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

// A category keeps its colours whenever the level is opened, and up to twelve categories of a level get
// distinct ones. Pictures use the light colour as their background.
ColorCategoryData GetColorCategoryData(const Record::LevelData& level, const std::string& category);

ColorCategoryData GetExtraCategoryData();

// Colours a tile or similar plate: its face and its border.
void SetColors(Engine::Plate& plate, const ColorCategoryData& colors);

// Colours a plate with a white name on it: its face is always the category's dark colour.
void SetPennantColors(Engine::Plate& plate, const ColorCategoryData& colors);

// A colour in which a word on the category's background can be read.
Engine::Color GetWordColor(const ColorCategoryData& colors);

}  // namespace Tilvane
