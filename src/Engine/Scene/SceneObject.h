#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/TypeName.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// An object's rectangle within its parent. The anchors select a part of the parent's rectangle (0 to 1); the
// object's size is that part's size plus `size`, and its pivot is offset by `position` from the same point of
// that part.
struct Placement {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vec2 pivot{0.5f, 0.5f};
  Vec2 position, size;
  Vec2 scale{1, 1};
  float turn = 0;  // degrees, clockwise

  friend bool operator==(const Placement&, const Placement&) = default;
};

// Alpha and touch settings that apply to a whole subtree.
struct Group {
  float alpha = 1;
  bool isInteractable = true;
  bool catchesTouches = true;

  friend bool operator==(const Group&, const Group&) = default;
};

// A node of the scene tree: a rectangle with components, drawn after its parent and its earlier siblings.
class SceneObject {
 public:
  SceneObject(Scene& scene, std::string name);
  ~SceneObject();
  SceneObject(const SceneObject&) = delete;
  SceneObject& operator=(const SceneObject&) = delete;

  const std::string& Name() const { return _name; }
  void Rename(std::string name) { _name = std::move(name); }
  Scene& GetScene() const { return _scene; }

  // --- The tree ---
  SceneObject* Parent() const { return _parent; }
  const std::vector<std::unique_ptr<SceneObject>>& Children() const { return _children; }
  SceneObject& AddChild(std::string name);
  SceneObject& AddChild(std::unique_ptr<SceneObject> child);  // not added when an Awake in it throws

  enum class Keep { Placement, PlaceOnScreen };
  void SetParent(SceneObject& parent, Keep keep = Keep::Placement);

  std::size_t SiblingIndex() const;
  void SetSiblingIndex(std::size_t index);  // an index past the end means last, so on top

  void SetActive(bool isActive);
  bool IsActive() const { return _isActive; }
  bool IsActiveInTree() const { return _isEnabled; }

  // Hides the object at once and destroys it, with its descendants, when the frame ends.
  void Destroy();

  // A weak reference that expires when the object is destroyed.
  std::weak_ptr<SceneObject> Weak() { return _self; }

  // Destroys the object when the last copy of the handle goes, unless it is destroyed already.
  [[nodiscard]] std::shared_ptr<void> DestroyWithHandle();

  // --- Components ---
  template <class T, class... Args>
  T& Add(Args&&... args) {
    return Attach(std::make_unique<T>(std::forward<Args>(args)...));
  }

  template <class T>
  T& Attach(std::unique_ptr<T> component) {
    T& added = *component;
    AddComponent(std::move(component));
    return added;
  }

  template <class T>
  T* Find() const {
    for (const auto& component : _components) {
      if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }

  template <class T>
  T& FindOrAdd() {
    T* found = Find<T>();
    return found ? *found : Add<T>();
  }

  template <class T>
  T* FindInParents() const {
    for (const SceneObject* object = this; object; object = object->_parent) {
      if (T* found = object->Find<T>()) return found;
    }
    return nullptr;
  }

  // The nearest descendant with this name, or null.
  SceneObject* FindBelow(std::string_view name) const;

  // The component of the descendant with this name; throws if there is none. Views call it once, in Awake.
  template <class T>
  T& Get(std::string_view name) const {
    if (const SceneObject* object = FindBelow(name)) {
      if (T* found = object->Find<T>()) return *found;
    }
    throw std::runtime_error("\"" + _name + "\" has no " + NameOf<T>() + " named \"" + std::string(name) +
                             "\".");
  }
  SceneObject& Get(std::string_view name) const;

  // Tasks that end with the object, mainly its animations.
  TaskScope& Work() { return _work; }

  // --- The rectangle ---
  const Placement& Place() const { return _place; }
  void SetPlace(const Placement& place);
  void SetPosition(Vec2 position);
  void SetSize(Vec2 size);
  void SetScale(float scale) { SetScale(Vec2{scale, scale}); }
  void SetScale(Vec2 scale);
  void SetTurn(float degrees);

  Vec2 Size() const;
  Rect LocalRect() const;  // around the pivot, which is the origin of the object's own units

  Affine ToParent() const;
  Affine ToCanvas() const;
  Vec2 CanvasPosition() const { return ToCanvas().origin; }
  void SetCanvasPosition(Vec2 position);
  Rect CanvasRect() const;  // of the upright object; the bounds of a turned one

  const Group& GetGroup() const { return _group; }
  void SetGroup(const Group& group);
  void SetAlpha(float alpha);

  // Offsets all children in addition to their placement, e.g. the label of a pressed button.
  void SetContentShift(Vec2 shift);

  // Clips the drawing and the touches of all descendants to the rectangle.
  void SetClips(bool clips);
  bool Clips() const { return _clips; }

  // Lays out this subtree now instead of at the end of the frame.
  void LayOutNow();

  Vec2 PreferredSize() const;  // of the component that has one, else the size itself

 private:
  friend class Scene;

  void AddComponent(std::unique_ptr<Component> component);
  void WakeTree();
  void RefreshEnabled();
  void MarkChanged();
  void UpdateTree();
  void DrawTree(Painter& painter);

  Scene& _scene;
  std::string _name;
  SceneObject* _parent = nullptr;
  Placement _place;
  Group _group;
  Vec2 _contentShift;
  bool _isActive = true;
  bool _isEnabled = false;  // active in the tree, and awake
  bool _isAwake = false;
  bool _isDestroyed = false;
  bool _clips = false;
  std::shared_ptr<SceneObject> _self;
  std::vector<std::unique_ptr<Component>> _components;
  std::vector<std::unique_ptr<SceneObject>> _children;
  TaskScope _work;
};

}  // namespace Engine
