#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Localization/GameLanguage.h"

namespace Tilvane {

// The language that the game speaks now, for everybody.
class LocalizationGlobal {
 public:
  static const Locale& CurrentLocale() { return State().locale; }
  static const std::string& CurrentLocaleUpper() { return State().upperCode; }

  // Raised when the texts of the new language are there.
  static Engine::Signal<const Locale&>& LocaleChanged() { return State().changed; }

  // Locales calls it; whoever wants another language asks ILocalizationService.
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
