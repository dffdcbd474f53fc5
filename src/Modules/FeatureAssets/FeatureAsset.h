#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "Engine/Assets/Asset.h"
#include "Engine/Core/TypeName.h"

namespace Velmora {

// Base of a feature's class, whose fields are filled from the bundle of one of its variants.
class IFeatureAsset : public Engine::Asset {
 public:
  static std::unique_ptr<IFeatureAsset> Load(const Engine::AssetSource&, const std::string& address) {
    throw std::runtime_error("\"" + address + "\" is no variant of a feature.");
  }
};

// A field that stands for a scene: the bundle's template with the field's name.
struct SceneReference : Engine::Asset {
  explicit SceneReference(std::string name) : sceneName(std::move(name)) {}

  static std::unique_ptr<SceneReference> Load(const Engine::AssetSource&, const std::string& name) {
    return std::make_unique<SceneReference>(name);
  }

  const std::string sceneName;
};

// The class's name, or its `static constexpr const char* FeatureName` if it has one. It has no hyphen.
template <class TFeature>
std::string GetFeatureName() {
  if constexpr (requires { TFeature::FeatureName; }) {
    return TFeature::FeatureName;
  } else {
    return Engine::NameOf<TFeature>();
  }
}

struct FeatureField {
  template <class TFeature, class TAsset>
  FeatureField(std::string fieldName, std::unique_ptr<TAsset> TFeature::* member)
      : name(std::move(fieldName)),
        isScene(std::is_same_v<TAsset, SceneReference>),
        load([member](IFeatureAsset& feature, const Engine::AssetSource& source, const std::string& address) {
          dynamic_cast<TFeature&>(feature).*member = TAsset::Load(source, address);
        }),
        get([member](IFeatureAsset& feature) { return (dynamic_cast<TFeature&>(feature).*member).get(); }) {}

  std::string name;  // has no hyphen
  bool isScene;
  std::function<void(IFeatureAsset&, const Engine::AssetSource&, const std::string& address)> load;
  std::function<Engine::Asset*(IFeatureAsset&)> get;  // null while the field is empty
};

// A row in the table of feature classes.
struct FeatureClass {
  template <class TFeature>
  static FeatureClass Of(std::vector<FeatureField> fields) {
    return {GetFeatureName<TFeature>(), [] { return std::make_unique<TFeature>(); }, std::move(fields)};
  }

  std::string name;
  std::function<std::unique_ptr<IFeatureAsset>()> create;
  std::vector<FeatureField> fields;
};

class FeatureClasses {
 public:
  explicit FeatureClasses(std::vector<FeatureClass> rows) : _rows(std::move(rows)) {}

  // Takes the name in lower case. Throws std::runtime_error for an unknown one.
  const FeatureClass& Get(const std::string& featureName) const;

 private:
  std::vector<FeatureClass> _rows;
};

}  // namespace Velmora
