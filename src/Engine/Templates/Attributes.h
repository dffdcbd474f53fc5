#pragma once

#include <initializer_list>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

// The attributes of a template element, merged with those of its style. A getter returns its default when the
// attribute is missing, and throws with the attribute's name when the value is malformed.
class Attributes {
 public:
  void Set(std::string name, std::string value);
  void SetDefaults(const Attributes& defaults) {
    _values.insert(defaults._values.begin(), defaults._values.end());
  }

  bool Has(std::string_view name) const;
  std::string_view Text(std::string_view name, std::string_view otherwise = {}) const;
  float Number(std::string_view name, float otherwise = 0) const;
  bool Flag(std::string_view name, bool otherwise = false) const;

  // One of the given words; empty when the attribute is missing.
  std::string_view Choice(std::string_view name, std::initializer_list<std::string_view> words) const;

  // Numbers separated by spaces: "12" or "12 24".
  std::vector<float> Numbers(std::string_view name) const;
  std::optional<Vec2> Pair(std::string_view name) const;

  // "#FFD878", "#FFD878 .5" with an alpha, or two of them with ">" between for a gradient from top to bottom.
  std::optional<Color> OneColor(std::string_view name) const;
  std::optional<std::pair<Color, Color>> Gradient(std::string_view name) const;

  // Colours separated by commas.
  std::vector<Color> Colors(std::string_view name) const;

  // Throws for an attribute that was set, but that no getter has asked for: a misspelled or misplaced one.
  // Defaults don't count, since a style may serve several kinds of elements.
  void RequireAllRead() const;

 private:
  std::map<std::string, std::string, std::less<>> _values;
  mutable std::set<std::string, std::less<>> _unread;
};

}  // namespace Engine
