/*
 * Replaces numbered placeholders in one pass from left to right. Fill cuts the handled part off
 * the front of the text and appends to a separate result, so braces inside a filled-in value are
 * not expanded again.
 */
#include "Engine/Core/Format.h"

#include <charconv>

namespace Engine {

std::string FormatValue::ToString() const {
  const auto toString = []<class T>(const T& value) -> std::string {
    if constexpr (std::is_same_v<T, std::string_view>) {
      return std::string(value);
    } else {
      // Large enough for any 64-bit integer and for the shortest exact form of a double, so
      // to_chars can't run out of room.
      std::array<char, 32> digits;
      return {digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), value).ptr};
    }
  };
  return std::visit(toString, _value);
}

std::string Fill(std::string_view text, std::span<const FormatValue> values) {
  std::string filled;
  while (true) {
    const auto open = text.find('{');
    filled += text.substr(0, open);
    if (open == text.npos) return filled;
    text.remove_prefix(open);

    const char* const end = text.data() + text.size();
    std::size_t index = 0;
    auto [rest, error] = std::from_chars(text.data() + 1, end, index);
    std::size_t width = 0;
    if (error == std::errc() && rest != end && *rest == ':') {
      for (++rest; rest != end && *rest == '0'; ++rest) ++width;
    }
    // Copies only the brace and searches on right behind it, so a placeholder that follows is
    // still found: "{{0}" with 5 gives "{5".
    if (error != std::errc() || rest == end || *rest != '}' || index >= values.size()) {
      filled += '{';
      text.remove_prefix(1);
      continue;
    }
    const std::string value = values[index].ToString();
    if (value.size() < width) filled.append(width - value.size(), '0');
    filled += value;
    text.remove_prefix(rest + 1 - text.data());
  }
}

}  // namespace Engine
