#pragma once

#include <array>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

namespace Detail {

// Empty where no such value is declared: the compiler ends the function's name with "Engine::Phase::Update]"
// for one that is, and with "(Engine::Phase)9]" for one that is not.
template <auto Value>
consteval std::string_view DeclaredName() {
  std::string_view text = __PRETTY_FUNCTION__;
  text.remove_suffix(1);
  const auto before = text.find_last_of(":) ");
  return text[before] == ')' ? std::string_view() : text.substr(before + 1);
}

template <class Enum>
inline constexpr auto enumNames = []<std::size_t... I>(std::index_sequence<I...>) {
  return std::array{DeclaredName<static_cast<Enum>(I)>()...};
}(std::make_index_sequence<64>());

}  // namespace Detail

// The declared values in ascending order. Only values from 0 to 63 have names here.
template <class Enum>
std::vector<Enum> ValuesOf() {
  std::vector<Enum> values;
  for (std::size_t i = 0; i < Detail::enumNames<Enum>.size(); ++i) {
    if (!Detail::enumNames<Enum>[i].empty()) values.push_back(static_cast<Enum>(i));
  }
  return values;
}

// "MainMenu", or "42" when no such value is declared.
template <class Enum>
  requires std::is_enum_v<Enum>
std::string NameOf(Enum value) {
  const auto number = static_cast<std::size_t>(value);
  const bool isNamed = number < Detail::enumNames<Enum>.size() && !Detail::enumNames<Enum>[number].empty();
  return isNamed ? std::string(Detail::enumNames<Enum>[number]) : std::to_string(std::to_underlying(value));
}

// The same for a value of any number that is known when the program is built: NameOf<Phase::Update>().
template <auto Value>
  requires std::is_enum_v<decltype(Value)>
std::string NameOf() {
  return std::string(Detail::DeclaredName<Value>());
}

}  // namespace Engine
