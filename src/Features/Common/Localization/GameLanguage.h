#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace Tilvane {

enum class GameLanguage {
  Undefined,
  English,
  French,
  German,
  Portuguese,
  Russian,
  Spanish,
  Italian,
  Ukranian,
  Dutch,
  Polish,
  Turkish,
  Indonesian,
  Korean,
  Japanese,
  Indian,  // not translated yet
  SChinese
};

// A language code as the device and the string tables use it: "uk".
struct Locale {
  std::string code;

  // The code as configurations and servers use it: "UK".
  std::string UpperCode() const;

  friend bool operator==(const Locale&, const Locale&) = default;
};

// The table of the game's languages: their codes and the string keys of their names. A value that is not in
// the table gives Undefined, "UNDEFINED" or nothing, and logs an error.
namespace LocalizationConstants {

inline constexpr std::string_view UndefinedLocale = "UNDEFINED";

struct Mapping {
  std::string_view code;
  GameLanguage language;
  std::string_view nameKey;
};
inline constexpr std::array<Mapping, 15> LanguagesMapping{{
    {"EN", GameLanguage::English, "Language_english"},
    {"FR", GameLanguage::French, "Language_french"},
    {"DE", GameLanguage::German, "Language_german"},
    {"PT", GameLanguage::Portuguese, "Language_portuguese"},
    {"RU", GameLanguage::Russian, "Language_russian"},
    {"ES", GameLanguage::Spanish, "Language_spanish"},
    {"IT", GameLanguage::Italian, "Language_italian"},
    {"UK", GameLanguage::Ukranian, "Language_ukranian"},
    {"NL", GameLanguage::Dutch, "Language_dutch"},
    {"PL", GameLanguage::Polish, "Language_polish"},
    {"TR", GameLanguage::Turkish, "Language_turkish"},
    {"ID", GameLanguage::Indonesian, "Language_indonesian"},
    {"KO", GameLanguage::Korean, "Language_korean"},
    {"JA", GameLanguage::Japanese, "Language_japanese"},
    {"ZH", GameLanguage::SChinese, "Language_schinese"},
}};

bool IsSupported(const Locale& locale);

// Upper-case codes only; a locale's own code is turned into one.
GameLanguage ToLanguage(std::string_view code);
GameLanguage ToLanguage(const Locale& locale);

std::string ToLocaleStr(GameLanguage language);
std::optional<Locale> ToLocale(GameLanguage language);
std::string ToLocalizationKey(GameLanguage language);

}  // namespace LocalizationConstants

}  // namespace Tilvane
