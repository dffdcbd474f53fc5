#include "Features/Common/Localization/GameLanguage.h"

#include <algorithm>
#include <cctype>

#include "Engine/Core/Console.h"

namespace Tilvane {

std::string Locale::UpperCode() const {
  std::string upper = code;
  std::ranges::transform(upper, upper.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return upper;
}

namespace LocalizationConstants {

namespace {

// Returns nothing, and logs an error with the function's name, when the table lacks the value.
template <class T>
const Mapping* Find(T Mapping::* column, const T& value, const std::string& function,
                    const std::string& shown) {
  const auto found = std::ranges::find(LanguagesMapping, value, column);
  if (found != LanguagesMapping.end()) return &*found;
  Engine::Console::Write(Engine::ConsoleLevel::Error, "LocalizationConstants." + function + " " + shown);
  return nullptr;
}

const Mapping* Find(GameLanguage language, const std::string& function) {
  return Find(&Mapping::language, language, function,
              "wrong language " + std::to_string(static_cast<int>(language)));
}

}  // namespace

bool IsSupported(const Locale& locale) {
  return std::ranges::find(LanguagesMapping, locale.UpperCode(), &Mapping::code) != LanguagesMapping.end();
}

GameLanguage ToLanguage(std::string_view code) {
  const Mapping* found = Find(&Mapping::code, code, "ToLanguage", "wrong locale " + std::string(code));
  return found ? found->language : GameLanguage::Undefined;
}

GameLanguage ToLanguage(const Locale& locale) { return ToLanguage(locale.UpperCode()); }

std::string ToLocaleStr(GameLanguage language) {
  const Mapping* found = Find(language, "ToLocaleStr");
  return std::string(found ? found->code : UndefinedLocale);
}

std::optional<Locale> ToLocale(GameLanguage language) {
  const Mapping* found = Find(language, "ToLocale");
  if (!found) return {};
  Locale locale{std::string(found->code)};
  std::ranges::transform(locale.code, locale.code.begin(),
                         [](unsigned char letter) { return std::tolower(letter); });
  return locale;
}

std::string ToLocalizationKey(GameLanguage language) {
  const Mapping* found = Find(language, "ToLocalizationKey");
  return std::string(found ? found->nameKey : UndefinedLocale);
}

}  // namespace LocalizationConstants

}  // namespace Tilvane
