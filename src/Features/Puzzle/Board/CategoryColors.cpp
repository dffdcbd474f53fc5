/*
 * Works out the colours of categories and puts them on plates. GetColorCategoryData picks a pair
 * of a dark and a light colour from a fixed table, by the level's id and the category's place in
 * the level, and IsBackgroundLight later tells from the pair alone whether it was swapped for a
 * picture level.
 */
#include "Features/Puzzle/Board/CategoryColors.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <utility>

namespace Tilvane {

namespace {

ColorCategoryData Colors(std::uint32_t background, std::uint32_t border) {
  return {Engine::Color::Hex(background), Engine::Color::Hex(border)};
}

// True on picture levels, and only there.
bool IsBackgroundLight(const ColorCategoryData& colors) {
  // Green counts double: 0x12787A gives 18 + 240 + 122 = 380, and 0x7FD0C8 gives 127 + 416 + 200 =
  // 743.
  const auto brightness = [](const Engine::Color& color) { return color.r + 2 * color.g + color.b; };
  return brightness(colors.backgroundColor) > brightness(colors.borderColor);
}

}  // namespace

ColorCategoryData GetColorCategoryData(const Record::LevelData& level, const std::string& category) {
  // The four colours of each line are distinct even for colour-blind players, so a level starts at the
  // beginning of a line.
  static const std::array colors{
      Colors(0x12787A, 0x7FD0C8), Colors(0xB25C08, 0xF6BE6E), Colors(0x624CC4, 0xB7A9F2),
      Colors(0x33761F, 0xA2D383), Colors(0xCC2E68, 0xF8A3BF), Colors(0x1D6DBE, 0x93C4F4),
      Colors(0x5E4231, 0xCBA78B), Colors(0x756C10, 0xD5CB6A), Colors(0xB83A2F, 0xF2A08C),
      Colors(0x355B70, 0xC4DAE8), Colors(0xAE36AA, 0xE9A6E6), Colors(0x2B3585, 0x9AA5E8),
  };
  // The mask keeps the number from being negative, as char may be signed.
  const int line = std::accumulate(level.levelUniqId.begin(), level.levelUniqId.end(), 0) & 0xFF;
  const auto place = std::ranges::find(level.allCategories, category) - level.allCategories.begin();
  // Starts at colour 0, 4 or 8 and wraps round: a line of 98 starts at 8, so place 5 gets colour
  // 13 % 12 = 1.
  ColorCategoryData data = colors[(line % 3 * 4 + place) % colors.size()];
  if (level.pictureLevel && !level.textLevel) std::swap(data.backgroundColor, data.borderColor);
  return data;
}

ColorCategoryData GetExtraCategoryData() { return Colors(0x936200, 0xFFD878); }

void SetColors(Engine::Plate& plate, const ColorCategoryData& colors) {
  // Starts from the plate's present look so that its other settings stay.
  Engine::Plate::Look look = plate.GetLook();
  look.top = look.bottom = colors.backgroundColor;
  look.border = colors.borderColor;
  plate.SetLook(look);
}

void SetPennantColors(Engine::Plate& plate, const ColorCategoryData& colors) {
  SetColors(plate, IsBackgroundLight(colors) ? ColorCategoryData{colors.borderColor, colors.backgroundColor}
                                             : colors);
}

Engine::Color GetWordColor(const ColorCategoryData& colors) {
  return IsBackgroundLight(colors) ? Engine::Color::Hex(0x3F2439) : Engine::Color::Hex(0xFFFFFF);
}

}  // namespace Tilvane
