#pragma once

#include "Engine/Assets/Catalog.h"
#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"
#include "Engine/Text/Fonts.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

// Chooses the fonts for letters that the game's own font lacks. The language's own comes first: the same
// Chinese character looks different in each.
class LocalizationFontsController : public Engine::IInitializable {
 public:
  LocalizationFontsController(Engine::Fonts& fonts, const Engine::Catalog& catalog)
      : _fonts(fonts), _catalog(catalog) {}

  void Initialize() override;

 private:
  void UpdateFontsForLanguage(GameLanguage language);

  Engine::Fonts& _fonts;
  const Engine::Catalog& _catalog;
  Engine::Connection _language;
};

}  // namespace Tilvane
