#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

// Global access to the current language.
class LocalizationGlobal {
 public:
  static const Locale& CurrentLocale() { return State().locale; }
  static const std::string& CurrentLocaleUpper() { return State().upperCode; }

  // Raised after the new language's texts are loaded.
  static Engine::Signal<const Locale&>& LocaleChanged() { return State().changed; }

  // Called by Locales only; to change the language use ILocalizationService.
  static void UpdateLocale(const Locale& locale) {
    State().locale = locale;
    State().upperCode = locale.UpperCode();
    State().changed(locale);
  }

 private:
  struct Shared {
    Locale locale;
    std::string upperCode;
    Engine::Signal<const Locale&> changed;
  };
  static Shared& State() {
    static Shared state;
    return state;
  }
};

}  // namespace Tilvane
