#pragma once

#include "Engine/Assets/Catalog.h"
#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"
#include "Engine/Scene/Scene.h"
#include "Features/Common/Localization/LocalizationFontsPack.h"

namespace Tilvane {

// Sets the fallback fonts for letters that the main font lacks. The current language's fonts come first,
// because the same Chinese character is drawn differently in each.
class LocalizationFontsController : public Engine::IInitializable {
 public:
  LocalizationFontsController(Engine::Scene& scene, const Engine::Catalog& catalog);

  void Initialize() override;

  // Whether every letter of the language can be drawn, not just those of the shipped texts.
  bool IsLoadedFullFontFor(GameLanguage language) const;

  // The full font that was downloaded. There is one at a time: a new one closes the one before.
  const LocalizationFontsPack& DownloadedPack() const { return _downloadedPack; }
  void SetDownloadedPack(LocalizationFontsPack pack);

 private:
  void UpdateFontsForLanguage(GameLanguage language);

  Engine::Scene& _scene;
  const Engine::Catalog& _catalog;
  std::vector<LocalizationFontsPack> _builtinPacks;
  LocalizationFontsPack _downloadedPack;
  Engine::Connection _language;
};

}  // namespace Tilvane
