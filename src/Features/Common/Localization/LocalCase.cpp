/*
 * Changes the case of single letters and whole texts, asking for the current locale at each call.
 */
#include "Features/Common/Localization/LocalCase.h"

#include "Engine/Text/Letters.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

bool IsTurkish() { return LocalizationGlobal::CurrentLocaleUpper() == "TR"; }

}  // namespace

char32_t ToLocalUpper(char32_t letter) {
  return letter == U'i' && IsTurkish() ? U'İ' : Engine::ToUpper(letter);
}

char32_t ToLocalLower(char32_t letter) {
  return letter == U'I' && IsTurkish() ? U'ı' : Engine::ToLower(letter);
}

// Works on whole letters, not bytes, since one letter such as İ may take several bytes.
std::string ToLocalUpper(std::string_view text) {
  std::u32string letters = Engine::ToLetters(text);
  for (char32_t& letter : letters) letter = ToLocalUpper(letter);
  return Engine::FromLetters(letters);
}

}  // namespace Tilvane
