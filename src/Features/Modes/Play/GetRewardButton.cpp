/*
 * Swaps a button's resting and waiting icons for the lifetime of a handle, and turns a loading
 * icon a little on each update.
 */
#include "Features/Modes/Play/GetRewardButton.h"

#include <cmath>

#include "Engine/Scene/Scene.h"

namespace Tilvane {

namespace {

void SetLoadingItems(const Engine::SceneObject& button, bool isLoading) {
  button.Get("getIconDefault").SetActive(!isLoading);
  button.Get("getIconLoading").SetActive(isLoading);
}

}  // namespace

Velmora::Disposable GetRewardButton::ShowWaiting() {
  SetLoadingItems(Object(), true);
  // A weak reference, because the button may be destroyed before the handle is released.
  return Velmora::Disposable([button = Object().Weak()] {
    if (const auto alive = button.lock()) SetLoadingItems(*alive, false);
  });
}

void LoadingIconAnimation::Update() {
  const auto step = static_cast<float>(_speed * GetScene().GetLoop().DeltaTime());
  // fmod keeps the turn within one circle: 350 plus a step of 20 gives 10.
  Object().SetTurn(std::fmod(Object().Place().turn + step, 360.0f));
}

}  // namespace Tilvane
