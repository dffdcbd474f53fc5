/*
 * Stores the attributes of an element as text and parses them when a getter asks. Each getter goes
 * through Has, directly or by way of Text, and that removes the name from the unread set.
 * RequireAllRead therefore has to come after all the getters, since whatever is still in the set
 * by then was never asked for.
 */
#include "Engine/Templates/Attributes.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace Engine {

namespace {

[[noreturn]] void Fail(std::string_view name, std::string_view value) {
  throw std::runtime_error("The attribute " + std::string(name) + "=\"" + std::string(value) +
                           "\" can't be read.");
}

// Drops empty parts, so "12  24" with two spaces still gives two parts, and an empty text gives
// none. The parts point into the text and must not outlive it.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(separator), text.size());
    if (end > 0) parts.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

float ToNumber(std::string_view name, std::string_view text) {
  float value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The number has to take up the whole text: "12px" stops at "p" and fails.
  if (error != std::errc() || end != text.data() + text.size()) Fail(name, text);
  return value;
}

Color ToColor(std::string_view name, std::string_view text) {
  const std::vector<std::string_view> parts = Split(text, ' ');
  if (parts.empty() || parts[0].size() != 7 || parts[0][0] != '#') Fail(name, text);
  std::uint32_t rgb = 0;
  const auto [end, error] = std::from_chars(parts[0].data() + 1, parts[0].data() + 7, rgb, 16);
  // Parsing stops at the first character that isn't a hex digit, so "#12345G" ends one character
  // early and fails.
  if (error != std::errc() || end != parts[0].data() + 7) Fail(name, text);
  return Color::Hex(rgb, parts.size() > 1 ? ToNumber(name, parts[1]) : 1);
}

}  // namespace

void Attributes::Set(std::string name, std::string value) {
  // The name is copied here first, because the next line moves it away.
  _unread.insert(name);
  _values[std::move(name)] = std::move(value);
}

bool Attributes::Has(std::string_view name) const {
  // Asking counts as reading, whatever the answer is used for. The set is mutable so that const
  // getters can do this.
  if (const auto unread = _unread.find(name); unread != _unread.end()) _unread.erase(unread);
  return _values.contains(name);
}

void Attributes::RequireAllRead() const {
  if (_unread.empty()) return;
  throw std::runtime_error("The attribute " + *_unread.begin() + " is unknown or has no effect here.");
}

std::string_view Attributes::Text(std::string_view name, std::string_view otherwise) const {
  // The result points into the stored value, so it is valid only while these attributes live and
  // the value isn't set again.
  return Has(name) ? _values.find(name)->second : otherwise;
}

std::string_view Attributes::Choice(std::string_view name,
                                    std::initializer_list<std::string_view> words) const {
  const std::string_view value = Text(name);
  if (Has(name) && std::ranges::find(words, value) == words.end()) Fail(name, value);
  return value;
}

float Attributes::Number(std::string_view name, float otherwise) const {
  return Has(name) ? ToNumber(name, Text(name)) : otherwise;
}

bool Attributes::Flag(std::string_view name, bool otherwise) const {
  return Has(name) ? Choice(name, {"yes", "no"}) == "yes" : otherwise;
}

std::vector<float> Attributes::Numbers(std::string_view name) const {
  std::vector<float> numbers;
  // A missing attribute has an empty text and so gives no numbers. An error quotes only the part
  // that failed.
  for (const std::string_view part : Split(Text(name), ' ')) numbers.push_back(ToNumber(name, part));
  return numbers;
}

std::optional<Vec2> Attributes::Pair(std::string_view name) const {
  if (!Has(name)) return {};
  const std::vector<float> numbers = Numbers(name);
  if (numbers.size() != 2) Fail(name, Text(name));
  return Vec2{numbers[0], numbers[1]};
}

std::optional<Color> Attributes::OneColor(std::string_view name) const {
  if (!Has(name)) return {};
  return ToColor(name, Text(name));
}

std::optional<std::pair<Color, Color>> Attributes::Gradient(std::string_view name) const {
  if (!Has(name)) return {};
  const std::vector<std::string_view> ends = Split(Text(name), '>');
  // A single colour is both the front and the back, so "#FFD878" gives a plain fill. Spaces around
  // ">" are dropped when ToColor splits each end.
  if (ends.empty() || ends.size() > 2) Fail(name, Text(name));
  return std::pair{ToColor(name, ends.front()), ToColor(name, ends.back())};
}

std::vector<Color> Attributes::Colors(std::string_view name) const {
  std::vector<Color> colors;
  for (const std::string_view part : Split(Text(name), ',')) colors.push_back(ToColor(name, part));
  return colors;
}

}  // namespace Engine
