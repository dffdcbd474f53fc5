#pragma once

#include <memory>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Templates/Templates.h"

namespace Engine {

// Base of everything loaded by address. Each subclass has a static std::unique_ptr<Kind> Load(const
// AssetSource&, address), which throws when the address is unknown or holds another kind of asset.
class Asset {
 public:
  virtual ~Asset() = default;
};

struct AssetSource {
  const Catalog& catalog;
  Templates& templates;
};

// A loaded template, which can be instantiated any number of times.
class Template : public Asset {
 public:
  Template(Templates& templates, std::string address) : _templates(templates), _address(std::move(address)) {}

  static std::unique_ptr<Template> Load(const AssetSource& source, const std::string& address);

  SceneObject& Instantiate(SceneObject& parent) const { return _templates.Create(_address, parent); }

  // The object's components don't wake until it is added to a parent.
  std::unique_ptr<SceneObject> Make(Scene& scene) const { return _templates.Make(_address, scene); }

 private:
  Templates& _templates;
  std::string _address;
};

class TextAsset : public Asset {
 public:
  explicit TextAsset(std::string content) : text(std::move(content)) {}

  static std::unique_ptr<TextAsset> Load(const AssetSource& source, const std::string& address);

  const std::string text;
};

}  // namespace Engine
