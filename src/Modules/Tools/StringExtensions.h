#pragma once

#include <string>
#include <string_view>

namespace Velmora {

// Throws std::invalid_argument for an empty text.
std::string FirstCharToUpper(std::string_view input);

// Without its last character. Throws std::out_of_range for an empty text.
std::string TrimLast(std::string_view input);

// "CoreGameState" becomes "Core Game State".
std::string SplitCamelCase(std::string_view input);

std::string Bold(std::string_view input);

// 12345 becomes "12 345"; only the last three digits are separated.
std::string CurrencyToText(int number);

}  // namespace Velmora
