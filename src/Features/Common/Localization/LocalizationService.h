#pragma once

#include <string>
#include <vector>

#include "Engine/Async/Task.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Localization/GameLanguage.h"
#include "Features/Common/Localization/Locales.h"
#include "Platform/CrashReporter.h"

namespace Tilvane {

class ILocalizationService {
 public:
  virtual ~ILocalizationService() = default;

  virtual GameLanguage CurrentLanguage() const = 0;
  virtual const std::string& GetCurrentLocaleUpper() const = 0;

  // The languages on offer, in display order.
  virtual std::vector<GameLanguage> GetAvailableLocales() = 0;

  // Updates every text on screen before it returns. False when the language is already selected or not on
  // offer.
  virtual bool TrySetLanguage(GameLanguage language) = 0;

  Engine::Signal<GameLanguage> LanguageChanged;
};

class LocalizationService : public ILocalizationService {
 public:
  LocalizationService(Locales& locales, IConfigsProvider& configs, Velmora::CrashReporter& crashReporter);

  Engine::Task<> InitializeAsync();

  GameLanguage CurrentLanguage() const override;
  const std::string& GetCurrentLocaleUpper() const override;
  std::vector<GameLanguage> GetAvailableLocales() override;
  bool TrySetLanguage(GameLanguage language) override;

 private:
  void OnLocaleChanged();
  void FilterLocales();
  std::size_t PlaceInConfig(const Locale& locale) const;  // the list's size when the locale is not in it

  Locales& _locales;
  IConfigsProvider& _configs;
  Velmora::CrashReporter& _crashReporter;
  Engine::Connection _localeChanged, _contentUpdated;
};

}  // namespace Tilvane
