/*
 * Small text helpers for display. The first two work on whole UTF-8 code points; SplitCamelCase
 * looks for ASCII capitals only.
 */
#include "Modules/Tools/StringExtensions.h"

#include <stdexcept>
#include <utf8proc.h>

#include "Engine/Core/Format.h"

namespace Velmora {

std::string FirstCharToUpper(std::string_view input) {
  if (input.empty()) throw std::invalid_argument("input cannot be empty");
  utf8proc_int32_t first;
  const auto length =
      utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(input.data()), std::ssize(input), &first);
  // Text that does not start with valid UTF-8 is returned unchanged.
  if (length < 1) return std::string(input);
  utf8proc_uint8_t upper[4];
  const auto upperLength = utf8proc_encode_char(utf8proc_toupper(first), upper);
  // The capital may take fewer or more bytes than the letter, so the rest is cut by the old
  // length.
  return std::string(upper, upper + upperLength) + std::string(input.substr(length));
}

std::string TrimLast(std::string_view input) {
  if (input.empty()) throw std::out_of_range("input cannot be empty");
  // Bytes of the form 10xxxxxx continue a code point. They go first, then the byte that starts it.
  const auto isContinuation = [](char c) { return (c & 0xC0) == 0x80; };
  while (input.size() > 1 && isContinuation(input.back())) input.remove_suffix(1);
  input.remove_suffix(1);
  return std::string(input);
}

std::string SplitCamelCase(std::string_view input) {
  std::string words;
  for (const char c : input) {
    if (c >= 'A' && c <= 'Z' && !words.empty()) words += ' ';
    words += c;
  }
  return words;
}

std::string Bold(std::string_view input) { return Engine::Fill("<b>{0}</b>", input); }

std::string CurrencyToText(int number) {
  // 1234567 splits into 1234 and 567, which gives "1234 567".
  return number < 1000 ? std::to_string(number) : Engine::Fill("{0} {1:000}", number / 1000, number % 1000);
}

}  // namespace Velmora
