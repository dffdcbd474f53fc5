#pragma once

#include "Engine/Core/Signal.h"

namespace Tilvane {

// How a settings page asks for another page, a popup or the end of the visit: notifier.RequestClose(). Only
// the settings controller subscribes.
class SettingsChangeNotifier {
 public:
  SettingsChangeNotifier() = default;  // not an aggregate, which the container would fill with services

  Engine::Signal<> RequestMainScreen, RequestAboutScreen, RequestPrivacySettingsScreen,
      RequestAdsPreferencesScreen;
  Engine::Signal<> RequestLanguageScreen, RequestChangeFontStyleScreen, RequestLevelsChangeScreen,
      RequestChangeAppearanceScreen;
  Engine::Signal<> RequestDeleteMyDataPopup, RequestContactUsPopup;
  Engine::Signal<> RequestClose, RequestReload;
};

}  // namespace Tilvane
