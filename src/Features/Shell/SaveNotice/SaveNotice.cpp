#include "Features/Shell/SaveNotice/SaveNotice.h"

#include "Features/Common/Popups/GenericPopup.h"

namespace Tilvane {

void SaveNotice::Initialize() {
  _failing = _storage.SavingKeepsFailing.Subscribe([this] {
    if (!std::exchange(_wasShown, true)) _work.Start(Show());
  });
}

Engine::Task<> SaveNotice::Show() {
  // Saving also fails before there is a canvas, and while the game is being destroyed.
  co_await _loop.NextFrame();
  co_await _loop.Until([this] { return _canvas.Instance() != nullptr; });
  // On the top layer, where no tutorial or other popup hides it.
  co_await _popups.Show<GenericPopup>(
      {.address = "SaveNoticePopup", .location = ScreenLocation::LoadingContainer});
}

}  // namespace Tilvane
