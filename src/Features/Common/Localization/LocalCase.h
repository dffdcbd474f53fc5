#pragma once

#include <string>
#include <string_view>

namespace Tilvane {

// Capital and small letters by the rules of the current language: Turkish pairs i with İ, and ı with I.
char32_t ToLocalUpper(char32_t letter);
char32_t ToLocalLower(char32_t letter);
std::string ToLocalUpper(std::string_view text);

}  // namespace Tilvane
