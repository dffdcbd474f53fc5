/*
 * Records each button click as a remembered entry, an answer and a signal, and fades the message
 * in and out. Showing and hiding share one stop source, so starting either stops the fade before
 * it. The waits poll the remembered clicks, which are cleared when a new show starts.
 */
#include "Features/Common/Popups/GenericPopup.h"

#include "Engine/Async/Combine.h"
#include "Engine/Scene/Scene.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void GenericPopup::PostAwake() {
  Bind("closeButton", Answer::Close, CloseButtonClick);
  Bind("yesButton", Answer::Yes, YesButtonClick);
  Bind("noButton", Answer::No, NoButtonClick);
}

void GenericPopup::Bind(std::string_view name, Answer button, Engine::Signal<>& event) {
  // A template may lack some of the buttons; a missing one just gets no handler.
  if (!Object().FindBelow(name)) return;
  OnClick(name, [this, button, &event] {
    // Kept apart from the answer, which takes only the first click, so that a wait for another
    // button can still end.
    _clicked.insert(button);
    SetAnswer(button);
    event();
  });
}

void GenericPopup::SetHeaderText(std::string text) {
  Object().Get<Engine::Label>("headerText").SetText(std::move(text));
}

void GenericPopup::SetDescriptionText(std::string key) {
  LocalizeText(Object().Get<Engine::Label>("descriptionText"), std::move(key));
}

void GenericPopup::SetButtonText(std::string key) {
  LocalizeText(Object().Get<Engine::Label>("buttonText"), std::move(key));
}

std::stop_token GenericPopup::CancelRunningFade() {
  // The exchange leaves a fresh source in _fade before the old one is stopped. With the old source
  // still there, the next fade would begin already stopped.
  std::exchange(_fade, {}).request_stop();
  return _fade.get_token();
}

Engine::Task<> GenericPopup::ShowAsync() {
  const std::stop_token token = CancelRunningFade();
  _clicked.clear();
  Object().SetActive(true);
  Object().SetAlpha(0);
  const auto alive = Object().Weak();
  co_await Engine::WithStop(token, AnimateShow());
  if (alive.expired()) throw Engine::Cancelled();
}

Engine::Task<> GenericPopup::Hide() {
  const std::stop_token token = CancelRunningFade();
  const Engine::Pointer::Block block(GetScene().Pointer());  // no touch reaches the screen below meanwhile
  Object().SetAlpha(1);
  const auto alive = Object().Weak();
  co_await Engine::WithStop(token, AnimateHide(false));
  // The popup may have been destroyed during the fade, so the local weak handle is tested before
  // any member is touched.
  if (alive.expired()) throw Engine::Cancelled();
  Object().SetActive(false);
}

void GenericPopup::ForceHide() {
  Object().SetActive(false);
  Object().SetAlpha(0);
}

Engine::Task<> GenericPopup::WaitUntilClicked(Answer button) {
  Engine::Loop& loop = GetScene().GetLoop();
  const auto alive = Object().Weak();
  // Waits a frame before the first test, so even a click already recorded doesn't let the caller
  // continue at once.
  do {
    co_await loop.NextFrame();
    if (alive.expired()) throw Engine::Cancelled();
  } while (!_clicked.contains(button));
}

}  // namespace Tilvane
