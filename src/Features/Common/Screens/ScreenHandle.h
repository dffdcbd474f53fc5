#pragma once

#include <memory>
#include <utility>

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// Owns a screen on the canvas and unloads it when it is destroyed or assigned to. False when the screen could
// not be loaded, or has been destroyed by somebody else.
template <class View>
class [[nodiscard]] ScreenHandle {
 public:
  ScreenHandle() = default;
  explicit ScreenHandle(View& view) : _view(&view), _object(view.Object().Weak()) {}
  ScreenHandle(ScreenHandle&&) noexcept = default;
  ScreenHandle& operator=(ScreenHandle&& other) noexcept {
    if (this == &other) return *this;
    Unload();
    _view = other._view;
    _object = std::move(other._object);
    return *this;
  }
  ~ScreenHandle() { Unload(); }

  explicit operator bool() const { return !_object.expired(); }
  View& operator*() const { return *_view; }
  View* operator->() const { return _view; }

  void Unload() {
    if (const auto object = _object.lock()) object->Destroy();
  }

  // Leaves the screen on the canvas, for one that destroys itself.
  void Release() { _object.reset(); }

 private:
  View* _view = nullptr;
  std::weak_ptr<Engine::SceneObject> _object;
};

}  // namespace Tilvane
