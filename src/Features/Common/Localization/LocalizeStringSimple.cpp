/*
 * Shows the text of one key, or leaves the label alone while the key is empty.
 */
#include "Features/Common/Localization/LocalizeStringSimple.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void LocalizeStringSimple::SetKey(std::string key, std::array<std::string, 3> values) {
  _key = std::move(key);
  _values = std::move(values);
  Apply();
}

void LocalizeStringSimple::Apply() {
  // Unused values are empty, so their placeholders vanish.
  if (!_key.empty()) Show(GetLocalizedString(_key, _values[0], _values[1], _values[2]));
}

}  // namespace Tilvane
