/*
 * Plays the farewell of a collected key. KeyCollected moves it out of its tile and starts the
 * animation as work of the key's own object.
 */
#include "Features/Puzzle/Keys/ChestQuestKeyView.h"

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"

namespace Tilvane {

namespace {
constexpr float LiftHeight = 170, LiftTime = 0.45f, FadeTime = 0.35f, Growth = 1.7f;
}

void ChestQuestKeyView::KeyCollected(Engine::SceneObject& animationContainer) {
  Object().SetParent(animationContainer, Engine::SceneObject::Keep::PlaceOnScreen);
  Object().Get("label").SetActive(true);
  Object().Work().Start(AnimateCollection());
}

Engine::Task<> ChestQuestKeyView::AnimateCollection() {
  // Read after the change of parent, since the rise and growth start from the placement within the
  // container.
  const Engine::Placement place = Object().Place();
  co_await Engine::AllOf(Engine::MoveTo(Object(), place.position - Engine::Vec2{0, LiftHeight}, LiftTime),
                         Engine::ScaleTo(Object(), place.scale.x * Growth, LiftTime));
  co_await Engine::FadeTo(Object(), 0, FadeTime);
  // Comes last, because this coroutine runs as the object's own work.
  Object().Destroy();
}

}  // namespace Tilvane
