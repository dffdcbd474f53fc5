#pragma once

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Level/LevelType.h"

namespace Engine {
class Loop;
}

namespace Tilvane {

class ContentAvailabilityPopup;
class IContentProvider;
class ILocalizationService;
class LocalizationFontsController;
class PopupService;

struct LevelAvailabilityArgs {
  LevelType levelType = LevelType::Default;
  int levelNum = 0;
};

// Holds a level back until its text can be drawn. Whoever starts a level asks first:
//
//   if (!co_await _availability.WaitUntilLevelIsAvailableWithPopup({LevelType::Daily})) co_return;
class IContentAvailabilityService {
 public:
  virtual ~IContentAvailabilityService() = default;

  // False when the player has gone back instead of waiting.
  virtual Engine::Task<bool> WaitUntilLevelIsAvailableWithPopup(LevelAvailabilityArgs args) = 0;
};

// A game without the full font of its language plays the first levels with the font that ships, and fetches
// the full one for the others.
class ContentAvailabilityService : public IContentAvailabilityService {
 public:
  ContentAvailabilityService(const LocalizationFontsController& fonts,
                             const ILocalizationService& localization, PopupService& popups,
                             IContentProvider& content, Engine::Loop& loop)
      : _fonts(fonts), _localization(localization), _popups(popups), _content(content), _loop(loop) {}

  Engine::Task<bool> WaitUntilLevelIsAvailableWithPopup(LevelAvailabilityArgs args) override;

 private:
  bool IsFullFontLoaded() const;
  bool IsLevelAvailable(const LevelAvailabilityArgs& args) const;
  Engine::Task<> FetchFullFont(ContentAvailabilityPopup& popup);

  const LocalizationFontsController& _fonts;
  const ILocalizationService& _localization;
  PopupService& _popups;
  IContentProvider& _content;
  Engine::Loop& _loop;
  Engine::TaskScope _update;  // goes on when the popup is closed
};

}  // namespace Tilvane
