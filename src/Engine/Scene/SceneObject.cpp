/*
 * Implements the nodes of the scene tree: ownership, waking, enabling, placement and the recursive
 * walks of each frame. Parents own their children, and a subtree wakes from the bottom up, then is
 * enabled from the top down. Destroy only disables and queues an object; the scene deletes it
 * later. Setters store a value and mark the scene as changed, while sizes and transforms are
 * computed from the placements up to the root whenever they are asked for.
 */
#include "Engine/Scene/SceneObject.h"

#include <algorithm>
#include <numbers>

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/ScenePainter.h"
#include "Engine/Widgets/CircleMask.h"

namespace Engine {

Scene& Component::GetScene() const { return _object->GetScene(); }

// _self owns nothing, as its deleter is empty; the parent's list owns the object. It exists so
// that weak references expire when it is reset.
SceneObject::SceneObject(Scene& scene, std::string name)
    : _scene(scene), _name(std::move(name)), _self(this, [](SceneObject*) {}) {}

SceneObject::~SceneObject() {
  std::erase(_scene._destroyed, this);
  // Weak references expire and tasks are cancelled first, while the components and children that
  // they may use still exist.
  _self.reset();
  _work.Cancel();
  while (!_children.empty()) _children.pop_back();
  while (!_components.empty()) _components.pop_back();
}

// --- The tree ---

SceneObject& SceneObject::AddChild(std::string name) { return AddChild(_scene.MakeObject(std::move(name))); }

SceneObject& SceneObject::AddChild(std::unique_ptr<SceneObject> child) {
  SceneObject& added = *child;
  added._parent = this;
  _children.push_back(std::move(child));
  try {
    if (_isAwake) added.WakeTree();
  } catch (...) {
    const auto failed = std::ranges::find(_children, &added, &std::unique_ptr<SceneObject>::get);
    const std::unique_ptr<SceneObject> owned = std::move(*failed);
    _children.erase(failed);
    throw;
  }
  added.RefreshEnabled();
  MarkChanged();
  return added;
}

void SceneObject::SetParent(SceneObject& parent, Keep keep) {
  const Affine onScreen = ToCanvas();
  const Vec2 size = Size();  // now, because an object that fills its parent would take the new one's size
  auto& siblings = _parent->_children;
  const auto self = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
  std::unique_ptr<SceneObject> owned = std::move(*self);
  siblings.erase(self);
  parent.AddChild(std::move(owned));
  if (keep == Keep::Placement) return;
  const Affine local = parent.ToCanvas().Inverted() * onScreen;
  // With both anchors on one point, the size no longer depends on the new parent. If that parent
  // is scaled by 2 and the object appeared at scale 1, its own scale becomes 0.5.
  _place.anchorMin = _place.anchorMax = {0.5f, 0.5f};
  _place.size = size;
  _place.scale = {local.xAxis.Length(), local.yAxis.Length()};
  _place.turn = std::atan2(local.xAxis.y, local.xAxis.x) * 180 / std::numbers::pi_v<float>;
  // Comes last, as it corrects the position by the difference from where the other values put the
  // object.
  SetCanvasPosition(onScreen.origin);
}

std::size_t SceneObject::SiblingIndex() const {
  const auto& siblings = _parent->_children;
  return static_cast<std::size_t>(std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) -
                                  siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index) {
  auto& siblings = _parent->_children;
  const std::size_t from = SiblingIndex(), to = std::min(index, siblings.size() - 1);
  if (from == to) return;
  const auto at = [&](std::size_t i) { return siblings.begin() + static_cast<std::ptrdiff_t>(i); };
  // For A B C D, moving 0 to 2 gives B C A D, and moving 3 to 1 gives A D B C.
  from < to ? std::rotate(at(from), at(from + 1), at(to + 1)) : std::rotate(at(to), at(from), at(from + 1));
  MarkChanged();
}

void SceneObject::SetActive(bool isActive) {
  if (_isActive == isActive || _isDestroyed) return;
  _isActive = isActive;
  RefreshEnabled();
  MarkChanged();
}

void SceneObject::Destroy() {
  if (_isDestroyed) return;
  // Must precede the flag, since SetActive ignores destroyed objects. OnDisable thus runs while
  // weak references are still valid.
  SetActive(false);
  _isDestroyed = true;
  _self.reset();
  _scene._destroyed.push_back(this);
}

std::shared_ptr<void> SceneObject::DestroyWithHandle() {
  // A shared pointer calls its deleter even for null, so the handle works though it points to
  // nothing and tests as false.
  return {nullptr, [weak = Weak()](void*) {
            if (const auto object = weak.lock()) object->Destroy();
          }};
}

void SceneObject::AddComponent(std::unique_ptr<Component> component) {
  component->_object = this;
  Component& added = *component;
  _components.push_back(std::move(component));
  try {
    if (_isAwake) added.Awake();
  } catch (...) {
    std::erase_if(_components, [&](const auto& other) { return other.get() == &added; });
    throw;
  }
  if (_isEnabled) added.OnEnable();
  MarkChanged();
}

void SceneObject::WakeTree() {
  if (_isAwake) return;
  for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->WakeTree();
  // The children are complete by now. The flag is set before the components' Awake, so that
  // children added there are woken by AddChild.
  _isAwake = true;
  for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->Awake();
}

void SceneObject::RefreshEnabled() {
  const bool isEnabled = _isAwake && _isActive && (!_parent || _parent->_isEnabled);
  if (_isEnabled == isEnabled) return;
  _isEnabled = isEnabled;
  for (std::size_t i = 0; i < _components.size(); ++i) {
    isEnabled ? _components[i]->OnEnable() : _components[i]->OnDisable();
    if (_isEnabled != isEnabled)
      return;  // a callback changed the state again, and that call has notified everyone
  }
  for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->RefreshEnabled();
}

SceneObject* SceneObject::FindBelow(std::string_view name) const {
  // Direct children are compared before any subtree is entered. After that, each child's subtree
  // is searched whole before the next sibling's.
  for (const auto& child : _children) {
    if (child->_name == name) return child.get();
  }
  for (const auto& child : _children) {
    if (SceneObject* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

SceneObject& SceneObject::Get(std::string_view name) const {
  if (SceneObject* found = FindBelow(name)) return *found;
  throw std::runtime_error("\"" + _name + "\" has nothing named \"" + std::string(name) + "\".");
}

// --- The rectangle ---

void SceneObject::MarkChanged() { _scene.MarkChanged(); }

void SceneObject::SetPlace(const Placement& place) { _scene.Change(_place, place); }
void SceneObject::SetPosition(Vec2 position) { _scene.Change(_place.position, position); }
void SceneObject::SetSize(Vec2 size) { _scene.Change(_place.size, size); }
void SceneObject::SetScale(Vec2 scale) { _scene.Change(_place.scale, scale); }
void SceneObject::SetTurn(float degrees) { _scene.Change(_place.turn, degrees); }

Vec2 SceneObject::Size() const {
  if (!_parent || _place.anchorMin == _place.anchorMax) return _place.size;
  // Anchors 0 and 1 with a size of -20 in a parent 300 wide give 280.
  return _place.size + _parent->Size() * (_place.anchorMax - _place.anchorMin);
}

Rect SceneObject::LocalRect() const {
  const Vec2 size = Size();
  const Vec2 corner = size * _place.pivot * -1;
  return {corner, corner + size};
}

Affine SceneObject::ToParent() const {
  Affine affine{{_place.scale.x, 0}, {0, _place.scale.y}, _place.position};
  if (_place.turn != 0) {
    const float angle = _place.turn * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    affine.xAxis = Vec2{cosine, sine} * _place.scale.x;
    affine.yAxis = Vec2{-sine, cosine} * _place.scale.y;
  }
  if (_parent) {
    const Rect area = _parent->LocalRect();
    // The pivot picks the point within the anchored part: anchors 0.2 and 0.6 with pivot 0.5 give
    // 0.4, so 200 units from the left edge of a parent 500 wide.
    const Vec2 anchor = _place.anchorMin + (_place.anchorMax - _place.anchorMin) * _place.pivot;
    affine.origin = affine.origin + area.min + area.Size() * anchor + _parent->_contentShift;
  }
  return affine;
}

Affine SceneObject::ToCanvas() const { return _parent ? _parent->ToCanvas() * ToParent() : ToParent(); }

void SceneObject::SetCanvasPosition(Vec2 position) {
  const Affine parent = _parent->ToCanvas();
  // Converted as a vector, so that only the parent's scale and turn count: under a scale of 2, 10
  // canvas units become 5.
  const Vec2 away = parent.Inverted().ApplyToVector(position - CanvasPosition());
  SetPosition(_place.position + away);
}

Rect SceneObject::CanvasRect() const { return ToCanvas().BoundsOf(LocalRect()); }

void SceneObject::SetGroup(const Group& group) { _scene.Change(_group, group); }
void SceneObject::SetAlpha(float alpha) { _scene.Change(_group.alpha, alpha); }
void SceneObject::SetContentShift(Vec2 shift) { _scene.Change(_contentShift, shift); }
void SceneObject::SetClips(bool clips) { _scene.Change(_clips, clips); }

// --- The frame ---

void SceneObject::LayOutNow() {
  if (!_isActive) return;
  for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->LayOutNow();
  for (const auto& component : _components) component->Arrange();
}

Vec2 SceneObject::PreferredSize() const {
  for (const auto& component : _components) {
    if (const auto size = component->PreferredSize()) return *size;
  }
  return Size();
}

void SceneObject::UpdateTree() {
  if (!_isEnabled) return;
  // Indices, because an Update may add to these lists, and a check each turn, because it may
  // disable the object.
  for (std::size_t i = 0; i < _components.size() && _isEnabled; ++i) _components[i]->Update();
  for (std::size_t i = 0; i < _children.size() && _isEnabled; ++i) _children[i]->UpdateTree();
}

void SceneObject::DrawTree(Painter& painter) {
  if (!_isEnabled || _group.alpha <= 0 || _place.scale.x == 0 || _place.scale.y == 0) return;
  // The painter is shared by the whole tree, so its state is put back at the end for the next
  // sibling.
  const Affine place = painter.place;
  const float alpha = painter.alpha;
  const Rect clip = painter.clip;
  painter.place = place * ToParent();
  painter.alpha = alpha * _group.alpha;
  if (_clips) {
    const Rect rect = LocalRect();
    const Vec2 min = painter.place.Apply(rect.min), max = painter.place.Apply(rect.max);
    painter.clip =
        Intersect(clip, {{std::round(min.x), std::round(min.y)}, {std::round(max.x), std::round(max.y)}});
  }
  DrawList& list = static_cast<ScenePainter&>(painter).list;
  // Quads from this index on belong to this subtree: with 40 in the list so far, the mask is given
  // 40.
  const std::size_t firstQuad = list.quads.size();
  for (const auto& component : _components) component->Draw(painter);
  for (const auto& child : _children) child->DrawTree(painter);
  if (const auto* mask = _clips ? Find<CircleMask>() : nullptr) {
    mask->Cut(painter, list, firstQuad);
    // The ring is drawn under the outer clip, so this object's rectangle does not cut it.
    painter.clip = clip;
    mask->DrawRing(painter, list);
  }
  painter.place = place;
  painter.alpha = alpha;
  painter.clip = clip;
}

}  // namespace Engine
