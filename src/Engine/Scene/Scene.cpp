/*
 * Ties the object tree to the loop's phases: objects update, then the layout settles, then
 * destroyed objects are deleted at the end of the frame. A change raises flags, which LayOut and
 * Draw take down again; Draw is called from outside these phases.
 */
#include "Engine/Scene/Scene.h"

#include <algorithm>
#include <utility>

#include "Engine/Scene/ScenePainter.h"

namespace Engine {

Scene::Scene(Loop& loop, DrawResources& resources, Vec2 size)
    : _loop(loop), _resources(resources), _pointer(*this) {
  _root = MakeObject("Scene");
  // The root never passes through AddChild, so it is made awake and enabled by hand.
  _root->_isAwake = _root->_isEnabled = true;
  _root->_place.pivot = {0, 0};
  SetSize(size, {{0, 0}, size});
  _connections.push_back(_loop.During(Phase::Update).Subscribe([this] { _root->UpdateTree(); }));
  _connections.push_back(_loop.During(Phase::LateUpdate).Subscribe([this] { LayOut(); }));
  _connections.push_back(_loop.During(Phase::EndOfFrame).Subscribe([this] { Sweep(); }));
  _connections.push_back(_resources.pictures.Decoded.Subscribe([this] { MarkChanged(); }));
}

// The root goes first because the objects' destructors still access _destroyed, which as a later
// member would otherwise be gone before it.
Scene::~Scene() { _root.reset(); }

void Scene::Clear() {
  while (!_root->_children.empty()) {
    _root->_children.back()->Destroy();
    Sweep();
  }
}

void Scene::SetSize(Vec2 size, const Rect& safeArea) {
  if (size == Size() && safeArea == _safeArea) return;
  _safeArea = safeArea;
  _root->SetSize(size);
  MarkChanged();
  _resized();
}

void Scene::LayOut() {
  // A layout group can change its ancestors' layout, so repeat, up to a limit.
  for (int pass = 0; pass < 3 && std::exchange(_needsLayout, false); ++pass) _root->LayOutNow();
  // Whatever the last pass still asked for is dropped, so an unsettled layout does not carry over
  // to the next frame.
  _needsLayout = false;
}

void Scene::Draw(DrawList& list, float pixelScale, Decoding decoding) {
  _pixelScale = pixelScale;
  _resources.atlas.Trim();
  _resources.pictures.BeginFrame(decoding == Decoding::OnWorkers ? &_loop : nullptr);
  const Vec2 pixels = Size() * pixelScale;
  ScenePainter painter(_resources, list, pixelScale, {{0, 0}, {std::round(pixels.x), std::round(pixels.y)}});
  _root->DrawTree(painter);
  _resources.pictures.EndFrame();
  _hasChanged = false;
}

void Scene::Sweep() {
  while (!_destroyed.empty()) {
    SceneObject* object = _destroyed.back();
    // Taken off before the deletion; the destructor also removes queued descendants, so the list
    // keeps no pointers to deleted objects.
    _destroyed.pop_back();
    auto& siblings = object->_parent->_children;
    const auto self = std::ranges::find(siblings, object, &std::unique_ptr<SceneObject>::get);
    const std::unique_ptr<SceneObject> owned = std::move(*self);
    siblings.erase(self);
  }
}

}  // namespace Engine
