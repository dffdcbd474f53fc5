#pragma once

#include "Engine/Draw/Painter.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Pointer.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

// The tree of objects on screen. It updates and lays itself out in the loop's phases; the window draws it.
class Scene {
 public:
  Scene(Loop& loop, DrawResources& resources, Vec2 size);
  ~Scene();

  SceneObject& Root() { return *_root; }
  Loop& GetLoop() { return _loop; }
  DrawResources& Resources() { return _resources; }
  Engine::Pointer& Pointer() { return _pointer; }

  // A detached object: set it up, then pass it to AddChild.
  std::unique_ptr<SceneObject> MakeObject(std::string name) {
    return std::make_unique<SceneObject>(*this, std::move(name));
  }

  // Destroys every object at once. Not to be called during a frame.
  void Clear();

  // The canvas, and the part of it that no camera hole, rounded corner or banner covers. Both may change at
  // any time.
  Vec2 Size() const { return _root->Place().size; }
  const Rect& SafeArea() const { return _safeArea; }
  void SetSize(Vec2 size, const Rect& safeArea);
  void SetSafeArea(const Rect& safeArea) { SetSize(Size(), safeArea); }
  Signal<>& Resized() { return _resized; }

  // Whether the next frame would look different from the last one drawn.
  bool HasChanged() const { return _hasChanged; }
  void MarkChanged() { _hasChanged = _needsLayout = true; }

  // Assigns a visible property and marks the scene as changed. Returns false when it already had that value.
  template <class Value>
  bool Change(Value& part, std::type_identity_t<Value> value) {
    if (part == value) return false;
    part = std::move(value);
    MarkChanged();
    return true;
  }

  // A window's frames leave slow pictures to workers; the scene changes again when one is ready.
  enum class Decoding { InFrame, OnWorkers };
  void Draw(DrawList& list, float pixelScale, Decoding decoding = Decoding::InFrame);
  float PixelScale() const { return _pixelScale; }  // of the last frame drawn; pixels to a canvas unit

 private:
  friend class SceneObject;

  void LayOut();
  void Sweep();

  Loop& _loop;
  DrawResources& _resources;
  std::unique_ptr<SceneObject> _root;
  Rect _safeArea;
  Signal<> _resized;
  Engine::Pointer _pointer;
  float _pixelScale = 1;
  bool _hasChanged = true;
  bool _needsLayout = true;
  std::vector<SceneObject*> _destroyed;
  std::vector<Connection> _connections;
};

}  // namespace Engine
