/*
 * Shows a picture of a hand that follows the pointer and shrinks while it is pressed. The key
 * fires one signal shared by the whole process, and each hand subscribes to it in Awake and flips
 * its own visibility. Raw input then moves and scales the hand, with _isHeld marking a press that
 * began while it was visible.
 */
#include "Features/Shell/Developer/HandForCreative.h"

#include "Engine/Scene/RawInput.h"
#include "Engine/Widgets/Image.h"

namespace Tilvane {

using Engine::Vec2;

namespace {

constexpr Vec2 HandSize{240, 240};
constexpr Vec2 Fingertip{0.42f, 0.06f};  // within the picture
constexpr float PressedScale = 0.85f, AnimationTime = 0.1f;

Engine::Signal<>& OnHandStateChange() {
  static Engine::Signal<> signal;
  return signal;
}

}  // namespace

void HandForCreative::ChangeState() { OnHandStateChange()(); }

void HandForCreative::Awake() {
  _hand = &Object().AddChild("marketingHand");
  // The pivot is the fingertip, so positions refer to it and it stays under the finger while the
  // hand shrinks.
  _hand->SetPlace({.pivot = Fingertip, .size = HandSize});
  _hand->Add<Engine::Image>().SetAddress("art/hand");
  _hand->SetActive(false);

  Engine::RawInput& input = Engine::RawInput::Get();
  _connections.push_back(OnHandStateChange().Subscribe([this] { Toggle(); }));
  _connections.push_back(input.Pressed.Subscribe([this](Vec2 position) { Press(position); }));
  _connections.push_back(input.Released.Subscribe([this] { Release(); }));
  _connections.push_back(input.Moved.Subscribe([this](Vec2 position) {
    if (_isHeld) _hand->SetCanvasPosition(position);
  }));
}

void HandForCreative::Toggle() {
  // Ends a press in progress first: Moved checks only _isHeld, and would go on placing a hand that
  // has been hidden.
  Release();
  _hand->SetActive(!_hand->IsActive());
  Object().SetSiblingIndex(Object().Parent()->Children().size());
}

void HandForCreative::Press(Vec2 position) {
  if (!_hand->IsActive()) return;
  _isHeld = true;
  _hand->SetCanvasPosition(position);
  _animation.Start(Engine::ScaleTo(*_hand, PressedScale, AnimationTime));
}

void HandForCreative::Release() {
  // The exchange clears the flag and tells whether a press was under way, so a release without one
  // starts no animation.
  if (std::exchange(_isHeld, false)) _animation.Start(Engine::ScaleTo(*_hand, 1, AnimationTime));
}

void HandForCreativeKey::Initialize() {
  auto object = _scene.MakeObject("HandForCreative");
  object->Add<HandForCreative>();
  _scene.Root().AddChild(std::move(object));
  _keys = Engine::RawInput::Get().KeyPressed.Subscribe([](std::string_view key) {
    if (key == Key) HandForCreative::ChangeState();
  });
}

}  // namespace Tilvane
