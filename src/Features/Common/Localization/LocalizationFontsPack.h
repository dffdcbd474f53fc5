#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

enum class FontCoverage {
  Short,  // the letters of the shipped texts
  Full
};

// A language's font files for medium and for bold texts, in the order in which a letter is looked up.
struct LocalizationFontsPack {
  using PathOf = std::function<std::string(std::string_view font)>;  // empty for a font that is not there

  LocalizationFontsPack() = default;
  LocalizationFontsPack(const LocalizationConstants::Mapping& row, FontCoverage coverage,
                        const PathOf& pathOf);

  bool IsValid() const { return !medium.empty() && !bold.empty(); }

  GameLanguage language = GameLanguage::Undefined;
  FontCoverage coverage = FontCoverage::Short;
  std::vector<std::string> medium, bold;
};

}  // namespace Tilvane
