#pragma once

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <string_view>

#include "Engine/Core/EnumName.h"

namespace Velmora {

// The value of that name, or nothing.
template <class T>
std::optional<T> ParseEnum(std::string_view name) {
  for (const T value : Engine::ValuesOf<T>()) {
    if (Engine::NameOf(value) == name) return value;
  }
  return std::nullopt;
}

// The value declared after this one; the last has none and stays.
template <class T>
T GetNext(T value) {
  const auto values = Engine::ValuesOf<T>();
  const auto place = std::ranges::find(values, value);
  if (place == values.end()) return values.front();
  return value == values.back() ? value : place[1];
}

// The value declared before this one; the first has none and stays.
template <class T>
T GetPrevious(T value) {
  const auto values = Engine::ValuesOf<T>();
  const auto place = std::ranges::find(values, value);
  if (place == values.end()) throw std::out_of_range(Engine::NameOf(value) + " is not declared.");
  return value == values.front() ? value : place[-1];
}

}  // namespace Velmora
