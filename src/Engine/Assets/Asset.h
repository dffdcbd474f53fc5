#pragma once

#include <memory>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Templates/Templates.h"

namespace Engine {

// Something loaded by address. Each kind says how: static std::unique_ptr<Kind> Load(const AssetSource&,
// address), which throws when the address is unknown or what lies there is no such thing.
class Asset {
 public:
  virtual ~Asset() = default;
};

struct AssetSource {
  const Catalog& catalog;
  Templates& templates;
};

// A scene object to be made any number of times.
class Template : public Asset {
 public:
  Template(Templates& templates, std::string address) : _templates(templates), _address(std::move(address)) {}

  static std::unique_ptr<Template> Load(const AssetSource& source, const std::string& address);

  SceneObject& Instantiate(SceneObject& parent) const { return _templates.Create(_address, parent); }

  // Asleep until it is added to somebody.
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
