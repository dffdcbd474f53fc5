#pragma once

#include <set>
#include <stop_token>
#include <string>

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

enum class GenericPopupButton { Close, Yes, No };

// A message with the texts "headerText", "descriptionText" and "buttonText", and any of the buttons
// "closeButton", "yesButton" and "noButton". Open it with PopupService or through IGenericPopupController.
class GenericPopup : public PopupView<GenericPopupButton> {
 public:
  GenericPopup() { _showTime = 0.3f; }

  void SetHeaderText(std::string text);  // shown unchanged
  void SetDescriptionText(std::string key);
  void SetButtonText(std::string key);

  // A show or hide that still runs when the next one starts ends with Engine::Cancelled.
  void Show() override { Object().Work().Start(ShowAsync()); }
  Engine::Task<> ShowAsync();
  Engine::Task<> Hide();
  void ForceHide();

  // Every click since the last show counts, also one made before the wait began.
  Engine::Task<> WaitUntilCloseButtonClicked() { return WaitUntilClicked(Answer::Close); }
  Engine::Task<> WaitUntilYesButtonClicked() { return WaitUntilClicked(Answer::Yes); }
  Engine::Task<> WaitUntilNoButtonClicked() { return WaitUntilClicked(Answer::No); }

  Engine::Signal<> CloseButtonClick, YesButtonClick, NoButtonClick;

 private:
  void PostAwake() override;
  void Bind(std::string_view name, Answer button, Engine::Signal<>& event);
  Engine::Task<> WaitUntilClicked(Answer button);
  std::stop_token CancelRunningFade();  // returns the token for the next fade

  std::set<Answer> _clicked;
  std::stop_source _fade;
};

}  // namespace Tilvane
