#pragma once

#include <optional>
#include <span>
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

// The table of the game's languages. Unless noted otherwise, a value that is not in it gives Undefined,
// "UNDEFINED" or nothing, and logs an error.
namespace LocalizationConstants {

inline constexpr std::string_view UndefinedLocale = "UNDEFINED";

// Names of the fonts for letters that the main font lacks.
struct LanguageFonts {
  std::string_view medium, bold;
  std::string_view rare = {};      // for the letters that these lack too
  std::string_view download = {};  // has them all, for a game that ships only with those of its own texts
};

// All that the code knows about one language.
struct Mapping {
  std::string_view code;  // "EN"
  GameLanguage language;
  std::string_view nameKey;

  // In lower case. Empty for a script whose letters can't be shuffled or left out.
  std::u32string_view vowels, consonants;

  LanguageFonts fonts = {};
  bool hasFontStyles = true;  // whether the player may choose between standard and bold words
};
extern const std::span<const Mapping> LanguagesMapping;

// Nothing, without an error, for a language that is not in the table.
const Mapping* Find(GameLanguage language);
const Mapping* Find(std::string_view code);

bool IsSupported(const Locale& locale);

// Upper-case codes only; a locale's own code is turned into one.
GameLanguage ToLanguage(std::string_view code);
GameLanguage ToLanguage(const Locale& locale);

std::string ToLocaleStr(GameLanguage language);
std::optional<Locale> ToLocale(GameLanguage language);
std::string ToLocalizationKey(GameLanguage language);

}  // namespace LocalizationConstants

}  // namespace Tilvane
