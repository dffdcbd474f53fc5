#include "Features/Common/Localization/LocalizationFontsController.h"

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

// Draws signs that no language's own font has.
constexpr LocalizationConstants::LanguageFonts CommonFonts{
    .medium = "fonts/currency", .bold = "fonts/currency", .full = "fonts/zh-hant"};

}  // namespace

void LocalizationFontsController::Initialize() {
  const auto update = [this](const Locale& locale) {
    UpdateFontsForLanguage(LocalizationConstants::ToLanguage(locale));
  };
  _language = LocalizationGlobal::LocaleChanged().Subscribe(update);
  update(LocalizationGlobal::CurrentLocale());
}

void LocalizationFontsController::UpdateFontsForLanguage(GameLanguage language) {
  std::vector<std::string> medium, bold;
  const auto add = [&](const LocalizationConstants::LanguageFonts& fonts) {
    for (const std::string_view font : {fonts.medium, fonts.full}) {
      if (_catalog.Has(font)) medium.push_back(_catalog.PathOf(font));
    }
    for (const std::string_view font : {fonts.bold, fonts.full}) {
      if (_catalog.Has(font)) bold.push_back(_catalog.PathOf(font));
    }
  };
  const auto* own = LocalizationConstants::Find(language);
  if (own) add(own->fonts);
  add(CommonFonts);
  for (const auto& other : LocalizationConstants::LanguagesMapping) {
    if (&other != own) add(other.fonts);
  }
  _fonts.SetFallbacks(500, std::move(medium));
  _fonts.SetFallbacks(800, std::move(bold));
}

}  // namespace Tilvane
