#include "Features/Common/Content/FontsContentSyncer.h"

#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

Engine::Task<bool> FontsContentSyncer::Update(bool isOnlyCached) {
  const GameLanguage language = LocalizationConstants::ToLanguage(LocalizationGlobal::CurrentLocale());
  if (_fonts.IsLoadedFullFontFor(language)) co_return true;
  LocalizationFontsPack pack = co_await _fullFonts->Get(language, isOnlyCached);
  if (!pack.IsValid()) co_return false;
  _fonts.SetDownloadedPack(std::move(pack));
  co_return true;
}

}  // namespace Tilvane
