/*
 * Holds the table of supported languages and converts between language values, locale codes and
 * name keys. Lookups go through FindRow, which searches one column of the table. Find and
 * IsSupported are silent on a miss, while the conversions go through FindOrLog, write an error and
 * return a fallback. Codes are upper case in the table and lower case in the locales that ToLocale
 * makes, so a Locale is converted with UpperCode before a search.
 */
#include "Features/Common/Localization/GameLanguage.h"

#include <algorithm>
#include <cctype>

#include "Engine/Core/Console.h"

namespace Tilvane {

std::string Locale::UpperCode() const {
  std::string upper = code;
  // Taking each letter as unsigned char matters because toupper is undefined for negative values
  // other than EOF.
  std::ranges::transform(upper, upper.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return upper;
}

namespace LocalizationConstants {

namespace {

// One row for each language, with its code in upper case, since the search compares exactly. The
// Latin and Cyrillic rows list lower-case vowels and then consonants. Korean, Japanese and Chinese
// name fonts instead and have no font styles, so FontSettingsProvider gives them Standard at
// weight 700.
constexpr Mapping Languages[] = {
    {"EN", GameLanguage::English, "Language_english", U"aeiouy", U"bcdfghjklmnpqrstvwxz"},
    {"FR", GameLanguage::French, "Language_french", U"aàâæeéèêëiîïoôœuùûüyÿ", U"bcçdfghjklmnpqrstvwxz"},
    {"DE", GameLanguage::German, "Language_german", U"aäeioöuüy", U"bcdfghjklmnpqrsßtvwxz"},
    {"PT", GameLanguage::Portuguese, "Language_portuguese", U"aáâãàeéêiíoóôõuúü", U"bcçdfghjklmnpqrstvwxyz"},
    {"RU", GameLanguage::Russian, "Language_russian", U"аеёиоуыэюя", U"бвгджзйклмнпрстфхцчшщ"},
    {"ES", GameLanguage::Spanish, "Language_spanish", U"aáeéiíoóuúü", U"bcdfghjklmnñpqrstvwxyz"},
    {"IT", GameLanguage::Italian, "Language_italian", U"aàeèéiìíoòóuùú", U"bcdfghjklmnpqrstvwxyz"},
    {"UK", GameLanguage::Ukranian, "Language_ukranian", U"аеєиіїоуюя", U"бвгґджзйклмнпрстфхцчшщ"},
    {"NL", GameLanguage::Dutch, "Language_dutch", U"aáäeéèëiíïoóöuúüy", U"bcdfghjklmnpqrstvwxz"},
    {"PL", GameLanguage::Polish, "Language_polish", U"aąeęioóuy", U"bcćdfghjklłmnńpqrsśtvwxzźż"},
    {"TR", GameLanguage::Turkish, "Language_turkish", U"aâeıiîoöuûü", U"bcçdfgğhjklmnprsştvyz"},
    {"ID", GameLanguage::Indonesian, "Language_indonesian", U"aeiou", U"bcdfghjklmnpqrstvwxyz"},
    {.code = "KO",
     .language = GameLanguage::Korean,
     .nameKey = "Language_korean",
     .fonts = {.medium = "ko", .bold = "ko", .rare = "ko-rare", .download = "NotoSansKR-Medium SDF Full"},
     .hasFontStyles = false},
    {.code = "JA",
     .language = GameLanguage::Japanese,
     .nameKey = "Language_japanese",
     .fonts = {.medium = "ja-500", .bold = "ja-800", .download = "NotoSansJP-Medium SDF Full"},
     .hasFontStyles = false},
    {.code = "ZH",
     .language = GameLanguage::SChinese,
     .nameKey = "Language_schinese",
     .fonts = {.medium = "zh-hans",
               .bold = "zh-hans",
               .rare = "zh-hant",
               .download = "NotoSansSC-Medium SDF Full"},
     .hasFontStyles = false},
};

// Logs an error with the function's name when the table lacks the value.
const Mapping* FindOrLog(const auto& value, const std::string& function, const std::string& shown) {
  const Mapping* found = Find(value);
  if (!found) {
    // An unknown code "XX" logs "LocalizationConstants.ToLanguage wrong locale XX".
    Engine::Console::Write(Engine::ConsoleLevel::Error, "LocalizationConstants." + function + " " + shown);
  }
  return found;
}

// Shows the language as its number in the message, as the enumerator's name isn't available at run
// time.
const Mapping* FindOrLog(GameLanguage language, const std::string& function) {
  return FindOrLog(language, function, "wrong language " + std::to_string(static_cast<int>(language)));
}

// The column picks the field to compare, so one search serves both codes and languages. The first
// match wins, so a repeated code or language would hide the later row. The result points into the
// static table and stays valid for the whole run.
template <class T>
const Mapping* FindRow(T Mapping::* column, const T& value) {
  const auto found = std::ranges::find(Languages, value, column);
  return found == std::end(Languages) ? nullptr : found;
}

}  // namespace

// constinit makes the compiler set this up before any code runs, so other static initializers can
// use it.
constinit const std::span<const Mapping> LanguagesMapping = Languages;

const Mapping* Find(GameLanguage language) { return FindRow(&Mapping::language, language); }
const Mapping* Find(std::string_view code) { return FindRow(&Mapping::code, code); }

// Accepts a code in either letter case and logs nothing on a miss, so it suits testing a locale
// before converting it.
bool IsSupported(const Locale& locale) { return Find(locale.UpperCode()) != nullptr; }

// Expects an upper-case code: "en" finds no row, logs an error and gives Undefined. The overload
// for a Locale raises the case first.
GameLanguage ToLanguage(std::string_view code) {
  const Mapping* found = FindOrLog(code, "ToLanguage", "wrong locale " + std::string(code));
  return found ? found->language : GameLanguage::Undefined;
}

GameLanguage ToLanguage(const Locale& locale) { return ToLanguage(locale.UpperCode()); }

// Gives the code as the table has it, such as "DE", where ToLocale gives "de".
std::string ToLocaleStr(GameLanguage language) {
  const Mapping* found = FindOrLog(language, "ToLocaleStr");
  return std::string(found ? found->code : UndefinedLocale);
}

std::optional<Locale> ToLocale(GameLanguage language) {
  const Mapping* found = FindOrLog(language, "ToLocale");
  // Empty rather than a placeholder locale, so callers have to handle an unlisted language.
  if (!found) return {};
  Locale locale{std::string(found->code)};
  std::ranges::transform(locale.code, locale.code.begin(),
                         [](unsigned char letter) { return std::tolower(letter); });
  return locale;
}

// An unlisted language gives UndefinedLocale here too, which is not a name key from the table.
std::string ToLocalizationKey(GameLanguage language) {
  const Mapping* found = FindOrLog(language, "ToLocalizationKey");
  return std::string(found ? found->nameKey : UndefinedLocale);
}

}  // namespace LocalizationConstants

}  // namespace Tilvane
