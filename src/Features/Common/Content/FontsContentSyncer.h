#pragma once

#include "Features/Common/Content/FontsFullAddressHandler.h"
#include "Features/Common/Localization/LocalizationFontsController.h"

namespace Tilvane {

// Gives the current language its full font, if that doesn't ship.
class FontsContentSyncer {
 public:
  FontsContentSyncer(std::unique_ptr<FontsFullAddressHandler> fullFonts, LocalizationFontsController& fonts)
      : _fullFonts(std::move(fullFonts)), _fonts(fonts) {}

  // Takes a font that is on the device.
  Engine::Task<> Init() { co_await Update(/*isOnlyCached=*/true); }

  // Downloads it if necessary. False when it is still missing.
  Engine::Task<bool> TryUpdate() { return Update(/*isOnlyCached=*/false); }

 private:
  Engine::Task<bool> Update(bool isOnlyCached);

  const std::unique_ptr<FontsFullAddressHandler> _fullFonts;
  LocalizationFontsController& _fonts;
};

}  // namespace Tilvane
