#pragma once

#include <optional>

#include "Engine/Core/Geometry.h"

namespace Engine {

class Painter;
class Scene;
class SceneObject;

// What an object does or shows. It lives and dies with its object; its destructor is its last step.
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
  virtual void OnEnable() {}   // the object is now active, and so are all above it
  virtual void OnDisable() {}  // no longer; also before it is destroyed
  virtual void Update() {}     // every frame while enabled; once a second when the loop is idle
  virtual void Draw(Painter& painter) {}

  // What the content would like to be, at the width that the object has now.
  virtual std::optional<Vec2> PreferredSize() { return {}; }

  // Places the children; called when something has changed, those of the children first.
  virtual void Arrange() {}

  SceneObject* _object = nullptr;
};

}  // namespace Engine
