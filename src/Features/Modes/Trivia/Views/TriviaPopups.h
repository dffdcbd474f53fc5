#pragma once

#include <string>

#include "Engine/Async/Completion.h"
#include "Features/Common/Screens/UIPopupScreen.h"

namespace Tilvane::Trivia {

enum class TriviaPopupActionType { None, WatchAd, Restart, Continue };

// A popup that is loaded with the level, and stays hidden until it is shown.
class TriviaPopup : public UIPopupScreen {
 public:
  void Show() override { Object().Work().Start(AnimateShow()); }
  Engine::Task<> PlayHideAnimation() { return AnimateHide(false); }

  void ShowSample(Velmora::IFactory&) override { Object().Work().Start(AnimateShow(true)); }

 protected:
  void PostAwake() override { Object().Work().Start(AnimateHide(true)); }
};

class TriviaWinPopup : public TriviaPopup {
 public:
  // Celebrates and fades out again, but goes on keeping touches from the finished level.
  Engine::Task<> PlayShowWinPopupAnimation(std::string winLabel);

  void ShowSample(Velmora::IFactory& factory) override;
};

class TriviaLostPopup : public TriviaPopup {
 public:
  // The first button pressed from now on. Presses while nobody waits are ignored.
  Engine::Task<TriviaPopupActionType> WaitForResultAsync();

 private:
  void PostAwake() override;

  Engine::Completion<TriviaPopupActionType> _answer;
};

// How to play, and in one of its two templates a second page about hints.
class TriviaTutorialPopup : public TriviaPopup {
 public:
  void Show() override;
  bool HasHintStep() const { return _hintPage != nullptr; }
  void ShowHintStep() { ShowPage(_hintPage); }

  // None until the player leaves the current page.
  TriviaPopupActionType ActionType() const { return _actionType; }

 private:
  void PostAwake() override;
  void ShowPage(const Engine::SceneObject* page);

  Engine::SceneObject* _mainPage = nullptr;
  Engine::SceneObject* _hintPage = nullptr;
  TriviaPopupActionType _actionType = TriviaPopupActionType::None;
};

}  // namespace Tilvane::Trivia
