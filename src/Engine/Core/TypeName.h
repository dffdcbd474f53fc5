/*
 * Gives readable names for types known at run time, and for template arguments through their
 * typeid.
 */
#pragma once

#include <string>
#include <typeindex>

namespace Engine {

// "Tilvane::Menu::MainMenuState"
std::string FullNameOf(std::type_index type);

// "MainMenuState"
std::string NameOf(std::type_index type);

template <class T>
std::string NameOf() {
  // typeid drops references and outer const, so `const T&` gives the same name as `T`.
  return NameOf(typeid(T));
}

}  // namespace Engine
