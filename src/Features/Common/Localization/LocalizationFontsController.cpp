/*
 * Builds the lists of fallback fonts for the weights 500 and 800 and gives them to the scene. The
 * constructor collects the packs that ship with the game. Initialize, each change of locale and
 * each downloaded pack then lead to UpdateFontsForLanguage, which builds both lists anew.
 */
#include "Features/Common/Localization/LocalizationFontsController.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

// Draws signs that no language's own font has.
constexpr LocalizationConstants::Mapping CommonFonts{
    .fonts = {.medium = "currency", .bold = "currency", .rare = "zh-hant"}};

// Each language's fonts ship either in full or cut to the shipped texts.
LocalizationFontsPack BuiltinPack(const Engine::Catalog& catalog, const LocalizationConstants::Mapping& row) {
  const auto pack = [&](FontCoverage coverage, const char* ending) {
    return LocalizationFontsPack(row, coverage, [&](std::string_view font) {
      return catalog.PathOf("fonts/" + std::string(font) + ending);
    });
  };
  LocalizationFontsPack full = pack(FontCoverage::Full, "");
  // The choice is made for the pack as a whole: if its medium or its bold list stays empty, all of
  // its fonts are looked up again with "-short", such as "fonts/currency-short".
  return full.IsValid() ? full : pack(FontCoverage::Short, "-short");
}

}  // namespace

LocalizationFontsController::LocalizationFontsController(Engine::Scene& scene, const Engine::Catalog& catalog)
    : _scene(scene), _catalog(catalog) {
  for (const auto& row : LocalizationConstants::LanguagesMapping) {
    if (LocalizationFontsPack pack = BuiltinPack(catalog, row); pack.IsValid()) {
      _builtinPacks.push_back(std::move(pack));
    }
  }
}

void LocalizationFontsController::Initialize() {
  const auto update = [this](const Locale& locale) {
    UpdateFontsForLanguage(LocalizationConstants::ToLanguage(locale));
  };
  _language = LocalizationGlobal::LocaleChanged().Subscribe(update);
  // The locale may have been set before this subscription, so the current one is applied by hand.
  update(LocalizationGlobal::CurrentLocale());
}

// A language without a built-in pack counts as loaded, too.
bool LocalizationFontsController::IsLoadedFullFontFor(GameLanguage language) const {
  const auto builtin = std::ranges::find(_builtinPacks, language, &LocalizationFontsPack::language);
  return builtin == _builtinPacks.end() || builtin->coverage == FontCoverage::Full ||
         _downloadedPack.language == language;
}

void LocalizationFontsController::SetDownloadedPack(LocalizationFontsPack pack) {
  _downloadedPack = std::move(pack);
  UpdateFontsForLanguage(LocalizationConstants::ToLanguage(LocalizationGlobal::CurrentLocale()));
}

// The order of the add calls is the order of lookup, so the language's own packs must come before
// the shared signs and the other languages.
void LocalizationFontsController::UpdateFontsForLanguage(GameLanguage language) {
  std::vector<std::string> medium, bold;
  const auto add = [&](const LocalizationFontsPack& pack) {
    medium.insert(medium.end(), pack.medium.begin(), pack.medium.end());
    bold.insert(bold.end(), pack.bold.begin(), pack.bold.end());
  };
  const auto isOwn = [&](const LocalizationFontsPack& pack) { return pack.language == language; };
  std::ranges::for_each(_builtinPacks | std::views::filter(isOwn), add);
  // A downloaded pack of another language is left out, but kept for a switch to that language.
  if (isOwn(_downloadedPack)) add(_downloadedPack);
  // Needs no IsValid check, since a font that is not there adds nothing.
  add(BuiltinPack(_catalog, CommonFonts));
  std::ranges::for_each(_builtinPacks | std::views::filter(std::not_fn(isOwn)), add);

  Engine::Fonts& fonts = _scene.Resources().fonts;
  fonts.SetFallbacks(500, std::move(medium));
  fonts.SetFallbacks(800, std::move(bold));
  _scene.MarkChanged();
}

}  // namespace Tilvane
