/*
 * Builds trees of scene objects from XML templates. Make loads and caches a document and hands its
 * root to Build, which guards the depth and names the element in errors, while BuildElement
 * creates the object and calls Build again for each child. A Use element goes back to Make, so
 * templates can contain others. Values and styles are read once in the constructor and are merged
 * into the attributes of each element before its builder sees them.
 */
#include "Engine/Templates/Templates.h"

#include <cctype>
#include <pugixml.hpp>
#include <stdexcept>

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Elements.h"
#include "Engine/Templates/TemplateRoot.h"

namespace Engine {

struct Templates::Document {
  pugi::xml_document xml;
};

namespace {

// The pointer has to be to a pugi::xml_node that lives during the call, as the local nodes passed
// in this code do.
const pugi::xml_node& NodeOf(const void* element) { return *static_cast<const pugi::xml_node*>(element); }

// An error whose message already names the element at fault.
struct ElementError : std::runtime_error {
  using runtime_error::runtime_error;
};

}  // namespace

Templates::Templates(const Catalog& catalog) : _catalog(catalog) {
  // The builders are registered before anything is read.
  AddBuiltInElements(*this);
  ReadStyles();
  _catalogChanged = catalog.OnChange([this](const Catalog::IsAffected& isAffected) {
    // Drops only the parsed documents, so the next Make reads the new text. Objects already built,
    // and the styles already read, stay as they are.
    std::erase_if(_documents, [&](const auto& entry) { return isAffected(entry.first); });
  });
}

// Defined here, where Document is a complete type, as the destruction of its unique_ptr needs.
Templates::~Templates() = default;

void Templates::ExtendElement(const std::string& name, ElementBuilder builder) {
  ElementBuilder& element = _elements.at(name);
  // The old builder is moved into the new one before the assignment, so extensions chain and run
  // in the order they were added. An unknown name has already thrown in at().
  element = [before = std::move(element), after = std::move(builder)](SceneObject& object,
                                                                      const Attributes& attributes) {
    before(object, attributes);
    after(object, attributes);
  };
}

Templates::Document& Templates::Load(const std::string& address) {
  // Creates an empty entry at first. It stays empty when loading throws, so the next call tries
  // again.
  auto& document = _documents[address];
  if (document) return *document;
  const std::string text = _catalog.ReadText(address);
  auto loaded = std::make_unique<Document>();
  const auto result = loaded->xml.load_buffer(text.data(), text.size());
  // Checked before the parser's result, because an empty text fails to parse as well and would
  // give a less helpful message.
  if (text.empty()) throw std::runtime_error("There is no template \"" + address + "\".");
  if (!result) {
    throw std::runtime_error("Template \"" + address + "\", byte " + std::to_string(result.offset) + ": " +
                             result.description());
  }
  document = std::move(loaded);
  return *document;
}

void Templates::ReadStyles() {
  if (!_catalog.Has("styles")) return;
  // The order in the file matters: a value or style can use only those above it, since each is
  // resolved as it is read.
  for (const pugi::xml_node element : Load("styles").xml.document_element().children()) {
    const std::string name = element.attribute("name").value();
    if (element.name() == std::string_view("Value")) {
      _values[name] = Resolved(element.attribute("is").value());
    } else if (element.name() == std::string_view("Style")) {
      _styles[name] = AttributesOf(&element);
    }
  }
}

// Replaces every "$name" with the value that the styles define.
std::string Templates::Resolved(std::string_view value) const {
  std::string resolved;
  for (std::size_t i = 0; i < value.size();) {
    if (value[i] != '$') {
      resolved += value[i++];
      continue;
    }
    std::size_t end = i + 1;
    while (end < value.size() && (std::isalnum(static_cast<unsigned char>(value[end])) || value[end] == '-'))
      ++end;
    // The name ends at the first character that isn't a letter, a digit or "-". With gold as
    // "#FFD878", "$gold .5" becomes "#FFD878 .5".
    const auto found = _values.find(value.substr(i + 1, end - i - 1));
    if (found == _values.end())
      throw std::runtime_error("Nothing is called " + std::string(value.substr(i, end - i)) + ".");
    // The inserted text isn't searched for "$" again; it was resolved when the styles were read.
    resolved += found->second;
    i = end;
  }
  return resolved;
}

Attributes Templates::AttributesOf(const void* element) const {
  Attributes attributes;
  for (const pugi::xml_attribute attribute : NodeOf(element).attributes()) {
    attributes.Set(attribute.name(), Resolved(attribute.value()));
  }
  // Runs after the element's own attributes are set, since defaults only fill the gaps and so
  // never override them.
  if (attributes.Has("style")) attributes.SetDefaults(Style(attributes.Text("style")));
  return attributes;
}

Attributes Templates::Style(std::string_view name) const {
  const auto found = _styles.find(name);
  if (found == _styles.end()) throw std::runtime_error("There is no style \"" + std::string(name) + "\".");
  return found->second;
}

std::unique_ptr<SceneObject> Templates::Make(const std::string& address, Scene& scene) {
  const pugi::xml_node root = Load(address).xml.document_element();
  try {
    std::unique_ptr<SceneObject> object = Build(&root, scene);
    if (!root.attribute("name")) object->Rename(address);
    object->Add<TemplateRoot>(address);
    return object;
  } catch (const std::exception& error) {
    // Each template adds its file name, so an error in a nested one reads like a path: "a.xml:
    // <Use>: b.xml: <Text>: ...".
    throw std::runtime_error(address + ".xml: " + error.what());
  }
}

std::unique_ptr<SceneObject> Templates::Build(const void* element, Scene& scene) {
  // A downloaded template may use itself.
  constexpr int MostDepth = 64;
  // Counts the depth up now and down on every way out, exceptions included. The counter is a
  // member, so it also grows through Use, where a template that contains itself would otherwise
  // recurse without end.
  const std::unique_ptr<int, decltype([](int* depth) { --*depth; })> nested(&++_depth);
  try {
    if (_depth > MostDepth) throw std::runtime_error("Elements are nested too deeply.");
    return BuildElement(element, scene);
  } catch (const ElementError&) {
    // The innermost element has already put its name in the message, so the elements around it
    // don't add theirs.
    throw;
  } catch (const std::exception& error) {
    const pugi::xml_node& node = NodeOf(element);
    const std::string name = node.attribute("name").value();
    throw ElementError("<" + std::string(node.name()) + (name.empty() ? "" : " name=\"" + name + "\"") +
                       ">: " + error.what());
  }
}

std::unique_ptr<SceneObject> Templates::BuildElement(const void* element, Scene& scene) {
  const pugi::xml_node& node = NodeOf(element);
  const Attributes attributes = AttributesOf(element);
  const std::string kind = node.name();

  std::unique_ptr<SceneObject> object;
  if (kind == "Use") {
    // Inserts another template; the attributes here override those of its root.
    object = Make(std::string(attributes.Text("template")), scene);
    if (attributes.Has("name")) object->Rename(std::string(attributes.Text("name")));
  } else {
    object = scene.MakeObject(std::string(attributes.Text("name", kind)));
    const auto builder = _elements.find(kind);
    if (builder == _elements.end()) throw std::runtime_error("There is no element <" + kind + ">.");
    builder->second(*object, attributes);
    // Handlers for additional attributes run after the element's builder, so they find its
    // components in place.
    for (const auto& [name, build] : _attributes) {
      if (attributes.Has(name)) build(*object, attributes);
    }
  }
  // For a Use element this is the second pass over the object: Make has already applied the
  // attributes of the template's root.
  ApplyCommonAttributes(*object, attributes);
  for (const pugi::xml_node child : node.children()) {
    if (child.type() == pugi::node_element) object->AddChild(Build(&child, scene));
  }
  // The view comes after the children, so it can look them up while it is set up.
  if (attributes.Has("view")) {
    const auto view = _views.find(std::string(attributes.Text("view")));
    if (view == _views.end())
      throw std::runtime_error("There is no view " + std::string(attributes.Text("view")) + ".");
    view->second(*object, attributes);
  }
  // Has to be last, when the builders, the common attributes and the view have all had their
  // chance to read.
  attributes.RequireAllRead();
  return object;
}

SceneObject& Templates::Create(const std::string& address, SceneObject& parent) {
  // The tree is complete before it is attached, so a template that fails leaves the parent
  // unchanged.
  return parent.AddChild(Make(address, parent.GetScene()));
}

}  // namespace Engine
