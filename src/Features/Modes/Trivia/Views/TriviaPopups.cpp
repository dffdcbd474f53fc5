/*
 * Runs the win, lost and tutorial popups of a trivia level. The win popup plays through by itself,
 * the lost popup hands its button press to a waiting coroutine, and the tutorial popup stores the
 * press in a field for others to poll. The overrides of PostAwake call the base first, which
 * starts the popup hidden.
 */
#include "Features/Modes/Trivia/Views/TriviaPopups.h"

#include "Engine/Async/Combine.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane::Trivia {

using Engine::SceneObject;

namespace {

constexpr float PopInTime = 0.45f, RibbonDelay = 0.1f, CelebrationTime = 1.4f;

Engine::Task<> PopIn(SceneObject& object, float delay) {
  // Shrunk before the pause, so that the object doesn't show at full size while it waits.
  object.SetScale(0);
  co_await Engine::Pause(object, delay);
  co_await Engine::ScaleTo(object, 1, PopInTime, Engine::Eases::OutBack);
}

}  // namespace

Engine::Task<> TriviaWinPopup::PlayShowWinPopupAnimation(std::string winLabel) {
  SceneObject& popup = Object();
  popup.Get<Engine::Label>("winScreenLabel").SetText(std::move(winLabel));
  popup.Get<Engine::Particles>("confetti").Play();
  // The three run side by side and the slowest decides when to go on; the ribbon needs 0.1 + 0.45
  // = 0.55 seconds.
  co_await Engine::AllOf(AnimateShow(), PopIn(popup.Get("prize"), 0),
                         PopIn(popup.Get("ribbon"), RibbonDelay));
  co_await Engine::Pause(popup, CelebrationTime);
  co_await Engine::FadeTo(popup, 0, HideTime());
}

void TriviaWinPopup::ShowSample(Velmora::IFactory& factory) {
  LocalizeText(Object().Get<Engine::Label>("winScreenLabel"), "LevelCompletedN", 12);
  TriviaPopup::ShowSample(factory);
}

void TriviaLostPopup::PostAwake() {
  TriviaPopup::PostAwake();
  // Set on a copy, since whoever is resumed may replace the member by waiting again.
  OnClick("watchAdButton", [this] { auto(_answer).Set(TriviaPopupActionType::WatchAd); });
  OnClick("restartButton", [this] { auto(_answer).Set(TriviaPopupActionType::Restart); });
}

Engine::Task<TriviaPopupActionType> TriviaLostPopup::WaitForResultAsync() {
  // A fresh completion for each wait, so that an answer from an earlier round can't end this one.
  _answer = {};
  co_return co_await _answer.Wait();
}

void TriviaTutorialPopup::PostAwake() {
  TriviaPopup::PostAwake();
  _mainPage = &Object().Get("mainPage");
  // May be null, as not every template has this page; later uses check for it.
  _hintPage = Object().FindBelow("hintPage");
  const auto leavePage = [this] { _actionType = TriviaPopupActionType::Continue; };
  OnClick("continueButton", leavePage);
  if (_hintPage) OnClick("hintContinueButton", leavePage);
}

void TriviaTutorialPopup::Show() {
  // The page is chosen before the popup appears, which also brings a reopened tutorial back to its
  // first page.
  ShowPage(_mainPage);
  TriviaPopup::Show();
}

void TriviaTutorialPopup::ShowPage(const SceneObject* page) {
  // Forgets the press that closed the previous page, or it would count for this one as well.
  // ShowHintStep needs HasHintStep to be true: with a null page the main page is hidden and
  // nothing replaces it.
  _actionType = TriviaPopupActionType::None;
  _mainPage->SetActive(page == _mainPage);
  if (_hintPage) _hintPage->SetActive(page == _hintPage);
}

}  // namespace Tilvane::Trivia
