/*
 * Joins the texts of several keys into one for the label.
 */
#include "Features/Common/Localization/LocalizeStringCombined.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void LocalizeStringCombined::Apply() {
  if (_keys.empty()) return;
  std::string text;
  for (const std::string& key : _keys) {
    // "Intro,,Rules" has an empty key, which adds no line.
    if (!key.empty()) text += GetLocalizedString(key) + '\n';
  }
  Show(std::move(text));
}

}  // namespace Tilvane
