/*
 * Runs the splash in two fades: the makers' group goes after a pause that starts on waking, and
 * the loading group goes when HideLoader is called, after which the whole object is switched off.
 * Both fades run in the object's own work scope. ShowFailure instead keeps the splash up until a
 * tap.
 */
#include "Features/Shell/Loading/Preloader.h"

#include "Engine/Core/Console.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"

namespace Tilvane {

void Preloader::ReadTemplate(const Engine::Attributes& attributes) {
  _switchTime = attributes.Number("switchTime", _switchTime);
  _hideTime = attributes.Number("hideTime", _hideTime);
}

void Preloader::Awake() { Object().Work().Start(FadeMakersGroup()); }

void Preloader::HideLoader() { Object().Work().Start(FadeLoadingGroup()); }

Engine::Task<> Preloader::FadeMakersGroup() {
  co_await Engine::Pause(Object(), _switchTime);
  co_await Engine::FadeTo(Object().Get("velmoraGroup"), 0, _hideTime, Engine::Eases::Linear);
}

Engine::Task<> Preloader::FadeLoadingGroup() {
  co_await Engine::FadeTo(Object().Get("loadingGroup"), 0, _hideTime, Engine::Eases::Linear);
  Object().SetActive(false);
  // Stops a makers' fade that is still waiting: with the default times, a HideLoader at 0.2 s ends
  // at 0.7 s, before the pause of 1 s is over. It comes last, as this coroutine runs in the same
  // scope.
  Object().Work().Cancel();
}

Engine::Task<> Preloader::ShowFailure() {
  Engine::SceneObject& failure = Object().Get("startFailure");
  bool isTapped = false;
  // Declared after the flag, so the connection goes first and its handler can't write to a dead
  // local.
  const Engine::Connection click =
      failure.Get<Engine::Button>("tryAgain").Clicked.Subscribe([&] { isTapped = true; });
  failure.SetActive(true);
  co_await GetScene().GetLoop().Until([&] { return isTapped; });
  failure.SetActive(false);
}

Engine::Task<> AskToTryAgain(Velmora::IInstanceContainer<Preloader>& splash, std::string reason) {
  // Without a splash there is no button to wait for, so the reason travels on as an exception.
  if (!splash.Instance()) throw std::runtime_error(reason);
  Engine::Console::Write(Engine::ConsoleLevel::Error, reason);
  co_await splash.Instance()->ShowFailure();
}

}  // namespace Tilvane
