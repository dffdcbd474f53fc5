#pragma once

#include <string>
#include <string_view>

namespace Engine {

// Convert between UTF-8 and code points. Invalid bytes are dropped.
std::u32string ToLetters(std::string_view text);
std::string FromLetters(std::u32string_view letters);

char32_t ToLower(char32_t letter);
char32_t ToUpper(char32_t letter);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

}  // namespace Engine
