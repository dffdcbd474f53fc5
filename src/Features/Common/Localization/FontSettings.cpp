/*
 * Works out the font style and weight from the config, the saved choice and the current language.
 */
#include "Features/Common/Localization/FontSettings.h"

#include "Engine/Text/LetterCase.h"

namespace Tilvane {

using Device::FontType;

Engine::Task<> FontSettingsProvider::Initialize() {
  Device::FontData& font = _device.DeviceData().fontData;
  // With the feature off, even a style that the player chose is reset.
  if (!_config.Config().enabled) {
    font.ResetFontStyleToDefault();
  } else if (!font.wasFontStyleChanged) {
    // Any configured name other than "Standard", in whatever letter case, means Bold.
    const bool isStandard = Engine::EqualsIgnoringCase(_config.Config().defaultFont, "Standard");
    font.SetFontStyle(isStandard ? FontType::Standard : FontType::Bold);
  }
  co_return;
}

FontType FontSettingsProvider::CurrentFontStyle() const {
  // The saved Bold is only masked, not changed, so it applies again once the language has font
  // styles.
  const bool isBold = _device.DeviceData().fontData.currentFontStyle == FontType::Bold && HasFontStyles();
  return isBold ? FontType::Bold : FontType::Standard;
}

int FontSettingsProvider::CurrentFontWeight() const {
  if (CurrentFontStyle() == FontType::Bold) return 800;
  return HasFontStyles() ? 500 : 700;  // the only style of a language must not look thin
}

bool FontSettingsProvider::IsFontStylesEnabled() const { return _config.Config().enabled && HasFontStyles(); }

bool FontSettingsProvider::HasFontStyles() const {
  // A language missing from the table counts as having styles.
  const auto* language = LocalizationConstants::Find(_localization.CurrentLanguage());
  return !language || language->hasFontStyles;
}

}  // namespace Tilvane
