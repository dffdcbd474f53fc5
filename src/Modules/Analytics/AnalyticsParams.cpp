/*
 * Holds event parameters as a list with unique keys. Both Add and Set look the key up first, and
 * differ in what they do when it exists: Add keeps the old value, Set replaces it.
 */
#include "Modules/Analytics/AnalyticsParams.h"

#include <algorithm>

#include "Engine/Core/Format.h"

namespace Velmora {

namespace {

// Texts are quoted, so that the text '48' can be told from the number 48.
struct Describe {
  std::string operator()(std::monostate) const { return "null"; }
  std::string operator()(const std::string& text) const { return "'" + text + "'"; }
  std::string operator()(auto value) const { return Engine::FormatValue(value).ToString(); }
};

}  // namespace

AnalyticsParams& AnalyticsParams::Add(std::string key, AnalyticsValue value) {
  if (!Find(key)) _params.push_back({std::move(key), std::move(value)});
  return *this;
}

AnalyticsParams& AnalyticsParams::Add(List params) {
  // Duplicates within one list follow the same rule: {"a", 1}, {"a", 2} leaves a=1.
  for (const auto& [key, value] : params) Add(key, value);
  return *this;
}

AnalyticsParams& AnalyticsParams::AddText(std::string key, std::string text) {
  return text.empty() ? *this : Add(std::move(key), std::move(text));
}

AnalyticsParams& AnalyticsParams::Set(std::string key, AnalyticsValue value) {
  const auto found = std::ranges::find(_params, key, &AnalyticsParam::key);
  if (found == _params.end()) return Add(std::move(key), std::move(value));
  // The position is kept: setting a to 3 in a=1 b=2 gives a=3 b=2.
  found->value = std::move(value);
  return *this;
}

AnalyticsParams& AnalyticsParams::Set(const AnalyticsParams& others) {
  for (const auto& [key, value] : others) Set(key, value);
  return *this;
}

// The pointer leads into the vector, so it is valid only until a parameter is added.
const AnalyticsValue* AnalyticsParams::Find(std::string_view key) const {
  const auto found = std::ranges::find(_params, key, &AnalyticsParam::key);
  return found == _params.end() ? nullptr : &found->value;
}

std::string AnalyticsParams::ToString() const {
  std::string text;
  for (const auto& [key, value] : _params) {
    // The text is empty only before the first parameter, so no space leads or trails.
    text += (text.empty() ? "" : " ") + key + "=" + std::visit(Describe(), value);
  }
  return text;
}

}  // namespace Velmora
