/*
 * Shows a solved board in a popup whose layout is picked from the level's type and size, and
 * blocks the currency overlay while the popup runs.
 */
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelPopupPresenter.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ViewCompletedLevel/ViewCompletedLevelPopupView.h"

namespace Tilvane {

std::string ViewCompletedLevelPopupPresenter::GetPopupKey(const ViewCompletedLevelData& data) {
  // The type is tested first, so a picture level gets the picture layout whatever its size flag
  // says.
  if (data.levelType == LevelType::Picture) return "ViewCompletedLevelPopupPicture";
  return data.isDefaultLevelSize ? "ViewCompletedLevelPopup6x4" : "ViewCompletedLevelPopup7x5";
}

Engine::Task<> ViewCompletedLevelPopupPresenter::ShowPreviewPopupAsync(
    ViewCompletedLevelData data, ViewCompletedLevelAnalyticContext context) {
  ICurrencyOverlayService& overlay = _currency.OverlayService();
  overlay.VisibilityBlocker.Block(this);
  overlay.InteractivityBlocker.Block(this);
  // The guard releases both blocks when the coroutine ends, also by an exception or cancellation.
  // Block and Unblock must be given the same key, here this.
  const Velmora::Disposable unblock([&] {
    overlay.VisibilityBlocker.Unblock(this);
    overlay.InteractivityBlocker.Unblock(this);
  });
  co_await _popups.Show<ViewCompletedLevelPopupView>(
      {.address = GetPopupKey(data),
       .haptics = HapticsType::LightImpact,
       .analytics = {.name = "level_complete_view",
                     .placement = context.placement,
                     .type = "click",
                     .levelType = context.analyticsLevelType,
                     .levelNum = context.levelNum}},
      [&](ViewCompletedLevelPopupView& popup) { popup.Setup(data); });
}

}  // namespace Tilvane
