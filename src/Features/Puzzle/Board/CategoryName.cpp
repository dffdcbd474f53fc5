/*
 * Builds a localization key from a picture category's name and looks up the translation.
 */
#include "Features/Puzzle/Board/CategoryName.h"

#include <cctype>

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

std::string GetShownCategoryName(const Record::LevelData& level, const std::string& category) {
  if (!level.pictureLevel) return category;
  std::string key = "PictureCategory_";
  // "Sea Animals 2" gives PictureCategory_seaanimals. The letter is unsigned because isalpha must
  // not get negative characters.
  for (const unsigned char letter : category) {
    if (std::isalpha(letter)) key += static_cast<char>(std::tolower(letter));
  }
  return DoesKeyExist(key) ? GetLocalizedString(key) : category;
}

}  // namespace Tilvane
