#pragma once

#include <optional>

#include "Engine/Core/Geometry.h"

namespace Engine {

class Painter;
class Scene;
class SceneObject;

// A behaviour or graphic of a scene object, destroyed with it.
class Component {
 public:
  virtual ~Component() = default;
  Component(const Component&) = delete;
  Component& operator=(const Component&) = delete;

  SceneObject& Object() const { return *_object; }
  Scene& GetScene() const;

 protected:
  Component() = default;

 private:
  friend class Scene;
  friend class SceneObject;

  virtual void Awake() {}      // once, when the object, its components and its children are complete
  virtual void OnEnable() {}   // the object and all its ancestors are now active
  virtual void OnDisable() {}  // also called before the object is destroyed
  virtual void Update() {}     // every frame while enabled; once a second when the loop is idle
  virtual void Draw(Painter& painter) {}

  // The size that the content needs at the object's current width.
  virtual std::optional<Vec2> PreferredSize() { return {}; }

  // Lays out the children. Called after a change, for children before their parent.
  virtual void Arrange() {}

  SceneObject* _object = nullptr;
};

}  // namespace Engine
