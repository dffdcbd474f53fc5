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
  Indian,  // not spoken yet
  SChinese
};

// A language as the device and the string tables call it: "uk".
struct Locale {
  std::string code;

  // As configurations and servers call it: "UK".
  std::string UpperCode() const;

  friend bool operator==(const Locale&, const Locale&) = default;
};

// The languages of the game: their codes, and the keys of their names in the string table. What has no place
// in the table gives Undefined, "UNDEFINED" or none, and an error on the console.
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
