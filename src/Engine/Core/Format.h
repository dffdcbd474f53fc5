#pragma once

#include <array>
#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

// The value for a placeholder: a text or a number. It doesn't own the text.
class FormatValue {
 public:
  template <std::convertible_to<std::string_view> Text>
  FormatValue(const Text& text) : _value(std::string_view(text)) {}
  FormatValue(bool value) : _value(std::string_view(value ? "true" : "false")) {}
  template <std::signed_integral Number>
  FormatValue(Number number) : _value(static_cast<long long>(number)) {}
  template <std::unsigned_integral Number>
  FormatValue(Number number) : _value(static_cast<unsigned long long>(number)) {}
  FormatValue(float number) : _value(number) {}
  FormatValue(double number) : _value(number) {}

  std::string ToString() const;

 private:
  std::variant<std::string_view, long long, unsigned long long, float, double> _value;
};

// Fill("{0} of {1:000}", 5, 12) gives "5 of 012". Texts may come from translators and servers, so they never
// cause an error: a placeholder without a value is left unchanged.
std::string Fill(std::string_view text, std::span<const FormatValue> values);

std::string Fill(std::string_view text, const auto&... values) {
  return Fill(text, std::span<const FormatValue>(std::array<FormatValue, sizeof...(values)>{values...}));
}

}  // namespace Engine
