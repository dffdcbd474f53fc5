#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Engine/Assets/Catalog.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"

namespace Engine {

// Makes scene objects from XML: an element is an object, its name says which components it gets, its
// attributes set them, its children are the object's. docs/templates.md lists them all.
//
// A style is a named set of attributes that an element takes over with style="name". "$ink" stands for a
// value that the styles name once.
class Templates {
 public:
  using ElementBuilder = std::function<void(SceneObject& object, const Attributes& attributes)>;

  // Styles are read from the address "styles".
  explicit Templates(const Catalog& catalog);
  ~Templates();

  void AddElement(std::string name, ElementBuilder builder) {
    _elements[std::move(name)] = std::move(builder);
  }

  // Registers an attribute that any element may have.
  void AddAttribute(std::string name, ElementBuilder builder) {
    _attributes[std::move(name)] = std::move(builder);
  }

  // Adds a further builder to an existing element.
  void ExtendElement(const std::string& name, ElementBuilder builder);

  // The component that view="LeagueScreen" adds to its object. One with a ReadTemplate(const Attributes&) is
  // set by further attributes of the same element.
  template <class View>
  void AddView(std::function<std::unique_ptr<View>()> make = [] { return std::make_unique<View>(); }) {
    _views[NameOf<View>()] = [make = std::move(make)](SceneObject& object, const Attributes& attributes) {
      auto& view = object.Attach(make());
      if constexpr (requires { view.ReadTemplate(attributes); }) view.ReadTemplate(attributes);
    };
  }

  // Throws when there is no such template, or when it is not well-formed.
  void Check(const std::string& address) { Load(address); }

  // Instantiates the template as a child of `parent` and wakes it. Throws when the template is unknown or
  // invalid, and leaves the parent unchanged then.
  SceneObject& Create(const std::string& address, SceneObject& parent);

  // Instantiates the template. Its components don't wake until it is added to a parent.
  std::unique_ptr<SceneObject> Make(const std::string& address, Scene& scene);

  // A style's attributes, for views that change their look at run time.
  Attributes Style(std::string_view name) const;

 private:
  struct Document;
  Document& Load(const std::string& address);
  std::unique_ptr<SceneObject> Build(const void* element, Scene& scene);
  std::unique_ptr<SceneObject> BuildElement(const void* element, Scene& scene);
  Attributes AttributesOf(const void* element) const;
  std::string Resolved(std::string_view value) const;
  void ReadStyles();

  const Catalog& _catalog;
  std::map<std::string, ElementBuilder> _elements;
  std::map<std::string, ElementBuilder> _attributes;
  std::map<std::string, ElementBuilder> _views;
  std::map<std::string, std::unique_ptr<Document>> _documents;
  std::map<std::string, std::string, std::less<>> _values;
  std::map<std::string, Attributes, std::less<>> _styles;
  int _depth = 0;  // of the element that is being built
  Connection _catalogChanged;
};

}  // namespace Engine
