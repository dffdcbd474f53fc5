#include "Modules/Records/Codec.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <utf8proc.h>

namespace Velmora::Detail {

namespace {

// Always written with a decimal point or exponent: 0.0, 2.5, 1E+20. Values from `large` on use the exponent.
template <class Float>
void WriteFloat(std::string& out, Float value, Float large) {
  if (!std::isfinite(value)) {
    out += "null";
    return;
  }
  const Float size = std::abs(value);
  const bool isPlain = size == 0 || (size >= Float(1e-4) && size < large);
  char text[64];
  char* const end = std::to_chars(text, std::end(text), value,
                                  isPlain ? std::chars_format::fixed : std::chars_format::scientific)
                        .ptr;
  std::replace(text, end, 'e', 'E');
  out.append(text, end);
  if (std::none_of(text, end, [](char c) { return c == '.' || c == 'E'; })) out += ".0";
}

// The length of the character at the front, or 0 when it is broken.
std::size_t CharacterLength(std::string_view text) {
  utf8proc_int32_t codePoint;
  const auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                       static_cast<utf8proc_ssize_t>(text.size()), &codePoint);
  return length > 0 ? static_cast<std::size_t>(length) : 0;
}

bool IsPlain(char c) { return static_cast<unsigned char>(c - ' ') < 0x60 && c != '"' && c != '\\'; }

}  // namespace

void Write(std::string& out, std::int64_t value) {
  char text[24];
  out.append(text, std::to_chars(text, std::end(text), value).ptr);
}

void Write(std::string& out, float value) { WriteFloat(out, value, 1e7f); }
void Write(std::string& out, double value) { WriteFloat(out, value, 1e15); }

void Write(std::string& out, std::string_view value) {
  out += '"';
  while (!value.empty()) {
    const auto plain = static_cast<std::size_t>(std::ranges::find_if_not(value, IsPlain) - value.begin());
    out.append(value, 0, plain);
    value.remove_prefix(plain);
    if (value.empty()) break;
    const char c = value.front();
    std::size_t length = 1;
    if (c == '"' || c == '\\') {
      (out += '\\') += c;
    } else if (c == '\n') {
      out += "\\n";
    } else if (static_cast<unsigned char>(c) <= 0x7f) {
      char escape[8];
      std::snprintf(escape, sizeof escape, "\\u%04x", c);
      out += escape;
    } else if (const std::size_t whole = CharacterLength(value)) {
      out.append(value, 0, length = whole);
    } else {
      out += "\uFFFD";  // one broken character must not make the whole text unreadable
    }
    value.remove_prefix(length);
  }
  out += '"';
}

void Write(std::string& out, const DateTime& value) { Write(out, ToRoundTripText(value)); }

bool Read(const Json& json, bool& value) {
  if (json.is_boolean()) value = json.get<bool>();
  return json.is_boolean();
}

bool Read(const Json& json, std::int64_t& value) {
  if (json.is_number_float()) {
    const double number = json.get<double>();
    const bool isWhole = number == std::trunc(number) && std::abs(number) <= 0x1p53;  // exact up to there
    if (isWhole) value = static_cast<std::int64_t>(number);
    return isWhole;
  }
  const bool fits = json.is_number_unsigned() ? std::in_range<std::int64_t>(json.get<std::uint64_t>())
                                              : json.is_number_integer();
  if (fits) value = json.get<std::int64_t>();
  return fits;
}

bool Read(const Json& json, double& value) {
  if (json.is_number()) value = json.get<double>();
  return json.is_number();
}

bool Read(const Json& json, std::string& value) {
  if (json.is_null()) value.clear();
  if (json.is_string()) value = json.get_ref<const std::string&>();
  return json.is_null() || json.is_string();
}

bool Read(const Json& json, DateTime& value) {
  const auto date = json.is_string() ? FromRoundTripText(json.get_ref<const std::string&>()) : std::nullopt;
  if (date) value = *date;
  return date.has_value();
}

bool ReadItems(const Json& json, const std::function<void(const Json&)>& read) {
  if (json.is_array()) std::ranges::for_each(json, read);
  return json.is_null() || json.is_array();
}

bool ReadMembers(const Json& json, const std::function<void(const std::string&, const Json&)>& read) {
  if (json.is_object()) {
    for (const auto& [key, item] : json.items()) read(key, item);
  }
  return json.is_null() || json.is_object();
}

void Path::Refuse(const Json& json) const {
  if (!refused || json.is_null()) return;
  std::string text = std::string(key) + ": " + (json.is_primitive() ? json.dump() : json.type_name());
  for (const Path* above = parent; above && above->parent; above = above->parent) {
    text = std::string(above->key) + '.' + text;
  }
  refused->push_back(std::move(text));
}

bool IsNull(const Json& json) { return json.is_null(); }
bool IsObject(const Json& json) { return json.is_object(); }

const Json* FindMember(const Json& object, std::string_view key) {
  const auto found = object.find(key);
  return found == object.end() ? nullptr : &*found;
}

bool ReadDocument(std::string_view text, const std::function<bool(const Json&)>& read) {
  const Json root = Json::parse(text, nullptr, /*allow_exceptions=*/false);
  return !root.is_discarded() && read(root);
}

}  // namespace Velmora::Detail
