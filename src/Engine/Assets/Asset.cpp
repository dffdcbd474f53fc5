/*
 * Checks the address before wrapping it, so a bad one fails at loading: a template keeps just the
 * address and builds objects later, a text is copied in whole.
 */
#include "Engine/Assets/Asset.h"

#include <stdexcept>

namespace Engine {

std::unique_ptr<Template> Template::Load(const AssetSource& source, const std::string& address) {
  source.templates.Check(address);
  return std::make_unique<Template>(source.templates, address);
}

std::unique_ptr<TextAsset> TextAsset::Load(const AssetSource& source, const std::string& address) {
  if (!source.catalog.Has(address))
    throw std::runtime_error("Nothing lies at the address \"" + address + "\".");
  return std::make_unique<TextAsset>(source.catalog.ReadText(address));
}

}  // namespace Engine
