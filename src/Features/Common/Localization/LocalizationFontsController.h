#pragma once

#include "Engine/Assets/Catalog.h"
#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"
#include "Engine/Text/Fonts.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

// Sets the fallback fonts for letters that the main font lacks. The current language's font comes first,
// because the same Chinese character is drawn differently in each.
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
