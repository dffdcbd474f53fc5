#include "Modules/Analytics/AnalyticsValueText.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <optional>

namespace Velmora {

namespace {

// The most digits before and after the point that still count as a number.
constexpr int MaxWholeDigits = 29, MaxScale = 28;

// Reads a number as it is written in Swedish: "-1 234,50 kr", "(1,5)", "1,5e3".
class CommaNumberReader {
 public:
  explicit CommaNumberReader(std::string_view text) : _rest(text) {}

  // The number with a point and as many decimals as it had; nothing if the text is no such number.
  std::optional<std::string> Read() {
    SkipBlanksAndCurrency();
    const bool isInParentheses = Take("(");
    const bool hasSign = isInParentheses || TakeSign();
    SkipBlanksAndCurrency();

    while (TakeDigits(_digits) && (Take(" ") || Take("\u00a0"))) continue;
    if (!Take(",")) return {};
    _scale = TakeDigits(_digits);
    if (_digits.empty() || !TakeExponent()) return {};

    SkipBlanksAndCurrency();
    if (!hasSign) TakeSign();
    if (isInParentheses && !Take(")")) return {};
    SkipBlanksAndCurrency();
    _isNegative |= isInParentheses;
    return _rest.empty() ? Write() : std::nullopt;
  }

 private:
  bool Take(std::string_view word) {
    if (!_rest.starts_with(word)) return false;
    _rest.remove_prefix(word.size());
    return true;
  }

  bool TakeMinus() { return Take("-") || Take("\u2212"); }
  bool TakeSign() { return (_isNegative = TakeMinus()) || Take("+"); }

  int TakeDigits(std::string& digits) {
    const std::size_t count = std::min(_rest.find_first_not_of("0123456789"), _rest.size());
    digits += _rest.substr(0, count);
    _rest.remove_prefix(count);
    return static_cast<int>(count);
  }

  // False for a malformed one.
  bool TakeExponent() {
    if (!Take("e") && !Take("E")) return true;
    const bool isNegative = !Take("+") && TakeMinus();
    std::string digits;
    if (const int count = TakeDigits(digits); count == 0 || count > 3) return false;
    _scale += isNegative ? std::stoi(digits) : -std::stoi(digits);
    return true;
  }

  void SkipBlanksAndCurrency() {
    const auto skipBlanks = [this] {
      _rest.remove_prefix(std::min(_rest.find_first_not_of(" \t\n\v\f\r"), _rest.size()));
    };
    skipBlanks();
    _hasCurrency = _hasCurrency || Take("kr");
    skipBlanks();
  }

  std::optional<std::string> Write() {
    for (; _scale < 0; ++_scale) _digits += '0';
    _digits.erase(0, _digits.find_first_not_of('0'));
    if (std::ssize(_digits) - _scale > MaxWholeDigits || _scale > MaxScale) return {};
    const bool isZero = _digits.empty();
    if (std::ssize(_digits) <= _scale) _digits.insert(0, _scale + 1 - _digits.size(), '0');
    if (_scale > 0) _digits.insert(_digits.size() - _scale, ".");
    return (_isNegative && !isZero ? "-" : "") + _digits;
  }

  std::string_view _rest;
  std::string _digits;
  int _scale = 0;  // how many of the digits are decimals
  bool _isNegative = false;
  bool _hasCurrency = false;
};

struct ToText {
  std::string operator()(std::monostate) const { return {}; }
  std::string operator()(bool value) const { return value ? "True" : "False"; }
  std::string operator()(std::integral auto value) const { return std::to_string(value); }

  // The shortest digits that give the value back; an exponent only for the very large and the very small.
  std::string operator()(std::floating_point auto value) const {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    const auto size = static_cast<float>(std::abs(value));
    const auto format = value == 0 || (size >= 1e-4f && size < 1e15f) ? std::chars_format::fixed
                                                                      : std::chars_format::scientific;
    std::array<char, 32> digits;
    std::string text(digits.data(), std::to_chars(digits.begin(), digits.end(), value, format).ptr);
    std::ranges::replace(text, 'e', 'E');
    return text;
  }

  std::string operator()(const std::string& text) const {
    return text.contains(',') ? CommaNumberReader(text).Read().value_or(text) : text;
  }
};

}  // namespace

std::string AnalyticsValueText(const AnalyticsValue& value) { return std::visit(ToText(), value); }

}  // namespace Velmora
