#pragma once

#include <string>

#include "Engine/Scene/Component.h"

namespace Engine {

// Marks the root of a template's instance, whatever name the object is given.
class TemplateRoot : public Component {
 public:
  explicit TemplateRoot(std::string address) : address(std::move(address)) {}

  const std::string address;
};

}  // namespace Engine
