#include "Engine/Core/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace Engine {

std::string FullNameOf(std::type_index type) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
  return status == 0 ? name.get() : type.name();
}

std::string NameOf(std::type_index type) {
  const std::string name = FullNameOf(type);
  // The last "::" that does not belong to a template argument.
  const auto colons = name.rfind("::", name.find('<'));
  return colons == std::string::npos ? name : name.substr(colons + 2);
}

}  // namespace Engine
