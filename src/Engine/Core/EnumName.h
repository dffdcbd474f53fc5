#pragma once

#include <array>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace Engine {

// Names are looked up for the values from 0 to this one. An enumeration with larger values says so beside its
// declaration, as ScreenLocation does.
template <class Enum>
inline constexpr std::size_t lastNamedValue = 63;

namespace Detail {

void ReportValueOutOfRange(const std::type_info& type, const std::string& value);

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
  return std::array<std::string_view, sizeof...(I)>{DeclaredName<static_cast<Enum>(I)>()...};
}(std::make_index_sequence<lastNamedValue<Enum> + 1>());

}  // namespace Detail

// The declared values in ascending order. Only those from 0 to lastNamedValue are found.
template <class Enum>
std::vector<Enum> ValuesOf() {
  std::vector<Enum> values;
  for (std::size_t i = 0; i < Detail::enumNames<Enum>.size(); ++i) {
    if (!Detail::enumNames<Enum>[i].empty()) values.push_back(static_cast<Enum>(i));
  }
  return values;
}

// "MainMenu", or "42" when no such value is declared. A value outside the range that is looked up also
// gives its number, and an error on the console.
template <class Enum>
  requires std::is_enum_v<Enum>
std::string NameOf(Enum value) {
  const auto& names = Detail::enumNames<Enum>;
  const auto index = static_cast<std::size_t>(value);
  if (index < names.size() && !names[index].empty()) return std::string(names[index]);
  std::string number = std::to_string(std::to_underlying(value));
  if (index >= names.size()) Detail::ReportValueOutOfRange(typeid(Enum), number);
  return number;
}

// The same for a value of any number that is known when the program is built: NameOf<Phase::Update>().
template <auto Value>
  requires std::is_enum_v<decltype(Value)>
std::string NameOf() {
  return std::string(Detail::DeclaredName<Value>());
}

}  // namespace Engine
