/*
 * Lets a level start at once if its text can be drawn, and otherwise shows a popup while the full
 * font is fetched. The retry loop runs in the popup's work, but the update itself runs in the
 * service's _update, which outlives the popup.
 */
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityPopup.h"
#include "Features/Common/Localization/LocalizationFontsController.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Popups/PopupService.h"

namespace Tilvane {

Engine::Task<bool> ContentAvailabilityService::WaitUntilLevelIsAvailableWithPopup(
    LevelAvailabilityArgs args) {
  if (IsLevelAvailable(args)) co_return true;
  const auto answer = co_await _popups.Show<ContentAvailabilityPopup>(
      {.address = "ContentAvailabilityPopup", .location = ScreenLocation::MainContainer},
      [this](ContentAvailabilityPopup& popup) { popup.Object().Work().Start(FetchFullFont(popup)); });
  co_return answer == PlayerClickType::Continue;
}

bool ContentAvailabilityService::IsLevelAvailable(const LevelAvailabilityArgs& args) const {
  constexpr int LevelsAvailableOnBuiltinFonts = 10;
  // Default level 10 can start without the full font, level 11 can't, and other level types wait
  // whatever their number.
  return IsFullFontLoaded() ||
         (args.levelType == LevelType::Default && args.levelNum <= LevelsAvailableOnBuiltinFonts);
}

bool ContentAvailabilityService::IsFullFontLoaded() const {
  return _fonts.IsLoadedFullFontFor(_localization.CurrentLanguage());
}

Engine::Task<> ContentAvailabilityService::FetchFullFont(ContentAvailabilityPopup& popup) {
  constexpr double PauseBetweenUpdates = 15;
  while (true) {
    // A popup opened again while an update still runs joins it instead of starting a second one.
    if (_update.IsIdle()) _update.Start(_content.RequestContentUpdateAsync(false, true));
    co_await _loop.Until([this] { return IsFullFontLoaded() || _update.IsIdle(); });
    // The end is fixed once, when the lambda is created, so the pause counts from the end of the
    // update. A font that arrives meanwhile cuts it short.
    co_await _loop.Until([this, end = _loop.GameTime().Now() + PauseBetweenUpdates] {
      return IsFullFontLoaded() || _loop.GameTime().Now() >= end;
    });
    if (IsFullFontLoaded()) co_return popup.SetAnswer(PlayerClickType::Continue);
  }
}

}  // namespace Tilvane
