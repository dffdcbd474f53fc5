#include "Features/Common/Content/FontsContentSyncer.h"

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

GameLanguage CurrentLanguage() {
  return LocalizationConstants::ToLanguage(LocalizationGlobal::CurrentLocale());
}

}  // namespace

Engine::Task<bool> FontsContentSyncer::Update(bool isOnlyCached) {
  const GameLanguage language = CurrentLanguage();
  if (_fonts.IsLoadedFullFontFor(language)) co_return true;
  LocalizationFontsPack pack = co_await _fullFonts->Get(language, isOnlyCached);
  // The player may have chosen another language meanwhile, whose font must stay open.
  if (!pack.IsValid() || language != CurrentLanguage()) co_return false;
  _fonts.SetDownloadedPack(std::move(pack));
  co_return true;
}

}  // namespace Tilvane
