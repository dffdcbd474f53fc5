/*
 * Turns the configured mode's name into what the main menu should offer. GetGenericFeatureData
 * checks in turn the switch for the current locale, the parsed mode and that mode's own settings.
 * The first check that fails ends it with default data, in which the button isn't shown.
 */
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

namespace {

constexpr const char* TriviaLocalizationKey = "TriviaMode_title";
constexpr const char* PictureLevelsLocalizationKey = "Picture_levels";

// Takes the mode's name in any case, or its number.
GenericGameModesType ParseMode(std::string_view text) {
  // Takes an unsigned char because std::tolower is undefined for negative values other than EOF.
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  for (const auto mode : Engine::ValuesOf<GenericGameModesType>()) {
    if (std::ranges::equal(text, Engine::NameOf(mode), {}, lower, lower)) return mode;
    // The numbers follow the enum, so "1" gives Trivia and "2" Picture, while "3" matches nothing
    // and ends as None.
    if (text == std::to_string(std::to_underlying(mode))) return mode;
  }
  return GenericGameModesType::None;
}

}  // namespace

bool GenericGameModesDataProvider::IsGenericFeatureEnabled() const {
  return GenericGameModesData().IsEnabledFor(LocalizationGlobal::CurrentLocaleUpper());
}

GenericGameModesData GenericGameModesDataProvider::GetGenericFeatureData() const {
  if (!IsGenericFeatureEnabled()) return {};
  const GenericGameModesType mode = ParseMode(GenericGameModesData().activeModeName);
  switch (mode) {
    case GenericGameModesType::Trivia:
      if (!TriviaModeData().enabled) return {};
      return {mode, GetLocalizedString(TriviaLocalizationKey), true, true};
    case GenericGameModesType::Picture: {
      const auto& pictures = Configs().pictureLevelsData;
      if (!pictures.pictureModeEnabled || !pictures.HasLocale(LocalizationGlobal::CurrentLocaleUpper()))
        return {};
      // Too low a level locks the button but doesn't hide it: the data stays enabled and only the
      // active flag is false. Trivia has no such level and is active whenever it is offered.
      const bool isUnlocked = _user.HasPassed(pictures.activateAfterLevel);
      return {mode, GetLocalizedString(PictureLevelsLocalizationKey), true, isUnlocked};
    }
    // A configured None and an unrecognized name both leave the switch here, to be logged as an
    // error.
    case GenericGameModesType::None: break;
  }
  Logger().Error("Unknown generic mode type: {0}", Engine::NameOf(mode));
  return {};
}

}  // namespace Tilvane
