/*
 * Offers the languages that both the game and the configuration allow, and switches between them.
 * TrySetLanguage goes through Locales::Select, which raises LocaleChanged; the subscription from
 * the constructor then informs the crash reporter and raises LanguageChanged. The offer is the
 * list in Locales itself, which FilterLocales shortens in place.
 */
#include "Features/Common/Localization/LocalizationService.h"

#include <algorithm>

#include "Engine/Core/Console.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using LocalizationConstants::ToLanguage;

namespace {

void WarnOfRemoval(const Locale& locale, std::string_view refusedBy) {
  Logger().Warning("Removing locale {0} from available locales, because it is not supported by the {1}",
                   locale.UpperCode(), refusedBy);
}

}  // namespace

LocalizationService::LocalizationService(Locales& locales, IConfigsProvider& configs,
                                         Velmora::CrashReporter& crashReporter)
    : _locales(locales), _configs(configs), _crashReporter(crashReporter) {
  _localeChanged =
      LocalizationGlobal::LocaleChanged().Subscribe([this](const Locale&) { OnLocaleChanged(); });
}

Engine::Task<> LocalizationService::InitializeAsync() {
  FilterLocales();
  const auto& application = _configs.GetConfig().data.configs.application;
  // Only the saved choice goes; the current language stays selected for the rest of this run.
  if (application.isPresent && !application.changeLanguagesIsEnabled) _locales.ForgetChoice();
  _contentUpdated = _configs.ContentUpdated.Subscribe([this] { FilterLocales(); });
  // Passes on the locale that was selected before the constructor subscribed.
  OnLocaleChanged();
  co_return;
}

void LocalizationService::OnLocaleChanged() {
  // Set before the listeners run, so that a crash in one of them is reported with the new locale.
  _crashReporter.SetCustomKey("GameLocale", GetCurrentLocaleUpper());
  LanguageChanged(CurrentLanguage());
}

GameLanguage LocalizationService::CurrentLanguage() const {
  return ToLanguage(LocalizationGlobal::CurrentLocale());
}

const std::string& LocalizationService::GetCurrentLocaleUpper() const {
  return LocalizationGlobal::CurrentLocaleUpper();
}

std::vector<GameLanguage> LocalizationService::GetAvailableLocales() {
  FilterLocales();
  // With "UK" and then "EN" in the configuration, uk comes before en. A current locale that is not
  // configured gets the highest place and so goes last.
  std::ranges::sort(_locales.available, {}, [this](const Locale& locale) { return PlaceInConfig(locale); });
  std::vector<GameLanguage> languages;
  for (const Locale& locale : _locales.available) languages.push_back(ToLanguage(locale));
  return languages;
}

bool LocalizationService::TrySetLanguage(GameLanguage language) {
  if (language == CurrentLanguage()) return false;
  FilterLocales();
  for (const Locale& locale : _locales.available) {
    if (ToLanguage(locale) != language) continue;
    // Listeners may filter or sort this same list during the call, so the loop must not go on
    // after it. Select takes its own copy of the locale, which outlives such changes.
    _locales.Select(locale);
    return true;
  }
  Engine::Console::Write(Engine::ConsoleLevel::Error, "LocalizationService can't speak the language " +
                                                          LocalizationConstants::ToLocaleStr(language));
  return false;
}

// In a list of three codes the last has place 2, and a code that is not there gives 3, which
// FilterLocales takes as not allowed.
std::size_t LocalizationService::PlaceInConfig(const Locale& locale) const {
  const auto& codes = _configs.GetConfig().data.configs.application.localizationEnable;
  return std::ranges::find(codes, locale.UpperCode()) - codes.begin();
}

// A removed locale stays removed until the next start, whatever later configurations say. The current one is
// never removed, or else the player could not choose another.
void LocalizationService::FilterLocales() {
  const auto& application = _configs.GetConfig().data.configs.application;
  if (!application.isPresent) {
    Engine::Console::Write(Engine::ConsoleLevel::Error, "ApplicationData is null in LocalizationService");
    return;
  }
  std::erase_if(_locales.available, [&](const Locale& locale) {
    if (locale == LocalizationGlobal::CurrentLocale()) return false;
    const bool isSupported = LocalizationConstants::IsSupported(locale);
    const bool isAllowed = PlaceInConfig(locale) < application.localizationEnable.size();
    // Both reasons are checked, so a locale that fails on both is logged twice.
    if (!isSupported) WarnOfRemoval(locale, "game");
    if (!isAllowed) WarnOfRemoval(locale, "configuration");
    return !isSupported || !isAllowed;
  });
}

}  // namespace Tilvane
