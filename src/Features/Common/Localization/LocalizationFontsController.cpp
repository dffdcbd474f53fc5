#include "Features/Common/Localization/LocalizationFontsController.h"

#include <array>

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

struct LocalizationFontsPack {
  GameLanguage language;
  const char* medium;
  const char* bold;
};

// The first two draw signs that no language's own font has.
constexpr std::array packs{
    LocalizationFontsPack{GameLanguage::Undefined, "fonts/currency", "fonts/currency"},
    LocalizationFontsPack{GameLanguage::Undefined, "fonts/zh-hant", "fonts/zh-hant"},
    LocalizationFontsPack{GameLanguage::Japanese, "fonts/ja-500", "fonts/ja-800"},
    LocalizationFontsPack{GameLanguage::Korean, "fonts/ko", "fonts/ko"},
    LocalizationFontsPack{GameLanguage::Korean, "fonts/ko-full", "fonts/ko-full"},
    LocalizationFontsPack{GameLanguage::SChinese, "fonts/zh-hans", "fonts/zh-hans"},
};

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
  for (const bool isOwn : {true, false}) {
    for (const LocalizationFontsPack& pack : packs) {
      if ((pack.language == language) != isOwn) continue;
      if (_catalog.Has(pack.medium)) medium.push_back(_catalog.PathOf(pack.medium));
      if (_catalog.Has(pack.bold)) bold.push_back(_catalog.PathOf(pack.bold));
    }
  }
  _fonts.SetFallbacks(500, std::move(medium));
  _fonts.SetFallbacks(800, std::move(bold));
}

}  // namespace Tilvane
