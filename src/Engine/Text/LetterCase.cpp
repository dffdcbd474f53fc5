#include "Engine/Text/LetterCase.h"

#include <utf8proc.h>

namespace Engine {

namespace {

// Removes the first letter and returns it in upper case; invalid UTF-8 yields single bytes.
utf8proc_int32_t TakeCapital(std::string_view& text) {
  utf8proc_int32_t letter;
  const auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                       static_cast<utf8proc_ssize_t>(text.size()), &letter);
  if (length <= 0) letter = -static_cast<unsigned char>(text.front());
  text.remove_prefix(length > 0 ? length : 1);
  return letter < 0 ? letter : utf8proc_toupper(letter);
}

}  // namespace

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  while (!a.empty() && !b.empty()) {
    if (TakeCapital(a) != TakeCapital(b)) return false;
  }
  return a.empty() && b.empty();
}

}  // namespace Engine
