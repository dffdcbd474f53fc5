/*
 * Finds the languages that the catalog has texts for, chooses one at the start and loads its
 * texts. Initialize and Select both end in Speak, which builds a new string table from nothing, so
 * no text of the previous language stays behind.
 */
#include "Features/Common/Localization/Locales.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

constexpr const char* ChoiceKey = "selected-locale";
constexpr std::string_view TablePrefix = "strings/";
constexpr std::string_view BooksPrefix = "books/";  // not every language has them
const Locale English{"en"};

}  // namespace

Locales::Locales(const Engine::Catalog& catalog, Engine::Preferences& preferences,
                 const Velmora::Device& device)
    : _catalog(catalog), _preferences(preferences), _device(device) {
  for (const auto& [address, file] : catalog.Entries()) {
    // The entry "strings/uk" gives the locale "uk".
    if (address.starts_with(TablePrefix)) available.push_back({address.substr(TablePrefix.size())});
  }
}

void Locales::Initialize() {
  const std::string device = _device.Language();
  // "pt-BR" becomes "pt". Without a hyphen find gives npos, and substr keeps the whole code.
  const std::string withoutScript = device.substr(0, device.find('-'));
  for (const Locale& locale : {Locale{_preferences.Get<std::string>(ChoiceKey)}, Locale{withoutScript}}) {
    if (std::ranges::find(available, locale) != available.end()) return Speak(locale);
  }
  Speak(English);
}

void Locales::Select(Locale locale) {
  _preferences.Set(ChoiceKey, locale.code);
  Speak(locale);
}

void Locales::ForgetChoice() { _preferences.Delete(ChoiceKey); }

void Locales::Speak(const Locale& locale) {
  StringTable strings;
  // English is the fallback for missing translations.
  for (const std::string_view prefix : {TablePrefix, BooksPrefix}) {
    // English must be read first, because the later Read overwrites the keys that it has too.
    strings.Read(_catalog.ReadText(std::string(prefix) + English.code));
    if (locale != English) strings.Read(_catalog.ReadText(std::string(prefix) + locale.code));
  }
  // The new texts must be in place before UpdateLocale, whose listeners look them up at once.
  SetStrings(std::move(strings));
  LocalizationGlobal::UpdateLocale(locale);
}

}  // namespace Tilvane
