/*
 * Turns a tap on one of the two buttons into one answer. The tap stores it, raises RateUs and
 * starts the closing, while WaitForDestroy sees the stored value in the loop and returns it.
 */
#include "Features/Meta/RateUs/RateUsDialog.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Features/Common/Audio/SfxPlayer.h"

namespace Tilvane {

Engine::Task<> RateUsDialog::ShowPopup() {
  _sounds.Play(SfxPresetId::PopupOpened);
  co_await AnimateShow();
}

Engine::Task<bool> RateUsDialog::WaitForDestroy() {
  std::optional<bool> answer;
  const auto answerOnClick = [&](std::string_view button, bool rate) {
    return Object().Get<Engine::Button>(button).Clicked.Subscribe([&, rate] {
      // A second tap on either button finds an answer and changes nothing, so RateUs is raised
      // once per wait.
      if (answer) return;
      answer = rate;
      RateUs(rate);
      Object().Work().Start(ClosePopup());
    });
  };
  const Engine::Connection yes = answerOnClick("yesButton", true), no = answerOnClick("noButton", false);
  co_await GetScene().GetLoop().Until([&] { return answer.has_value(); });
  co_return *answer;
}

}  // namespace Tilvane
