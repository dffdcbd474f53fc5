/*
 * Turns the font names of one language's row into lists of files, leaving out empty names and
 * those without a path.
 */
#include "Features/Common/Localization/LocalizationFontsPack.h"

namespace Tilvane {

LocalizationFontsPack::LocalizationFontsPack(const LocalizationConstants::Mapping& row, FontCoverage coverage,
                                             const PathOf& pathOf)
    : language(row.language), coverage(coverage) {
  const auto add = [&](std::string_view font, std::vector<std::string>& files) {
    if (font.empty()) return;
    if (std::string path = pathOf(font); !path.empty()) files.push_back(std::move(path));
  };
  add(row.fonts.medium, medium);
  // The rare font follows in both lists, so the language's main fonts are tried before it.
  add(row.fonts.rare, medium);
  add(row.fonts.bold, bold);
  add(row.fonts.rare, bold);
}

}  // namespace Tilvane
