/*
 * Shows and hides the restart question, with its own wording for daily levels.
 */
#include "Features/Puzzle/Pause/RestartScreen.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

Engine::Task<> RestartScreen::Show(LevelType levelType) {
  Object().SetActive(true);
  LocalizeText(Object().Get<Engine::Label>("restartText"),
               levelType == LevelType::Daily ? "DC_Restart" : "RestartSure");
  _sounds.Play(SfxPresetId::PopupOpened);
  co_await AnimateShow();
}

Engine::Task<> RestartScreen::Hide(bool skipAnimation) {
  co_await AnimateHide(skipAnimation);
  // Waits for the animation, or the object would vanish before it had faded.
  Object().SetActive(false);
}

}  // namespace Tilvane
