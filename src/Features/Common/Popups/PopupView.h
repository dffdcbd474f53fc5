#pragma once

#include <optional>
#include <string_view>

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Common/Widgets/PlayerClickType.h"

namespace Tilvane {

// The part of PopupView that doesn't depend on the type of the answer.
class PopupViewBase : public UIPopupScreen {
 public:
  void Show() override { Object().Work().Start(AnimateShow()); }

  virtual bool HasAnswer() const = 0;
  // For a task that goes on before the popup closes. A popup that is destroyed first never answers.
  Engine::Task<> UntilAnswered() const;
  Engine::Signal<> Answered;
};

// The base of the popups that PopupService opens. The view only gives the answer; the service closes it.
template <class TAnswer = PlayerClickType>
class PopupView : public PopupViewBase {
 public:
  using Answer = TAnswer;

  bool HasAnswer() const final { return _answer.has_value(); }
  const std::optional<Answer>& GetAnswer() const { return _answer; }

  // The first answer counts.
  void SetAnswer(Answer answer) {
    if (_answer) return;
    _answer = std::move(answer);
    Answered();
  }

 protected:
  // For PostAwake: a click on the button of this name gives the answer.
  void AnswerOnClick(std::string_view button, Answer answer) {
    OnClick(button, [this, answer] { SetAnswer(answer); });
  }

 private:
  std::optional<Answer> _answer;
};

}  // namespace Tilvane
