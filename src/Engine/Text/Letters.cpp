/*
 * Converts between UTF-8 and code points with utf8proc, and changes case one code point at a time.
 * So a letter never becomes two, as "ß" to "SS" would, though the text's length in bytes may
 * change.
 */
#include "Engine/Text/Letters.h"

#include <algorithm>
#include <utf8proc.h>

namespace Engine {

namespace {

std::string Changed(std::string_view text, char32_t (*change)(char32_t)) {
  std::u32string letters = ToLetters(text);
  std::ranges::transform(letters, letters.begin(), change);
  return FromLetters(letters);
}

}  // namespace

std::u32string ToLetters(std::string_view text) {
  std::u32string letters;
  while (!text.empty()) {
    utf8proc_int32_t letter;
    const auto length =
        utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()), std::ssize(text), &letter);
    if (length > 0) letters += static_cast<char32_t>(letter);
    // Skipping a single byte after an error finds the next valid letter: "a", 0xFF, "b" gives
    // "ab".
    text.remove_prefix(length > 0 ? length : 1);
  }
  return letters;
}

std::string FromLetters(std::u32string_view letters) {
  std::string text;
  for (const char32_t letter : letters) {
    utf8proc_uint8_t bytes[4];
    // A value above 0x10FFFF encodes to no bytes and drops out.
    text.append(bytes, bytes + utf8proc_encode_char(static_cast<utf8proc_int32_t>(letter), bytes));
  }
  return text;
}

char32_t ToLower(char32_t letter) { return utf8proc_tolower(static_cast<utf8proc_int32_t>(letter)); }

char32_t ToUpper(char32_t letter) { return utf8proc_toupper(static_cast<utf8proc_int32_t>(letter)); }

std::string ToLower(std::string_view text) { return Changed(text, ToLower); }

std::string ToUpper(std::string_view text) { return Changed(text, ToUpper); }

}  // namespace Engine
