/*
 * Loads the gallery's screen on entry, fills it, connects its buttons and takes it down again on
 * exit. The tutorial popup runs as a task of its own, so entering doesn't wait for the player to
 * finish it.
 */
#include "Features/Meta/Gallery/GalleryState.h"

#include "Features/Common/Popups/SingleButtonPopup.h"

namespace Tilvane {

namespace {

constexpr const char* GalleryScreenAssetKey = "GalleryScreen";
constexpr const char* GalleryTutorialPopupAssetKey = "GalleryTutorialPopup";

}  // namespace

Engine::Task<> GalleryState::OnEnter() {
  _screen = co_await _screenService->LoadScreenAssetAsync<GalleryScreen>(GalleryScreenAssetKey,
                                                                         ScreenLocation::MainContainer);
  if (!_screen) throw std::runtime_error("The gallery's screen can't be loaded.");
  _screen->Init(_gallery->GetAcquiredRewards());
  if (!_gallery->IsIntroShown()) StartTutorial();
  _connections.push_back(_screen->BackClicked.Subscribe([this] { _notifier.RequestMainMenu(); }));
  _connections.push_back(_screen->TutorialClicked.Subscribe([this] { StartTutorial(); }));
  // A failed load throws before this point and so leaves the rewards marked as new.
  _gallery->ClearNewRewards();
}

Engine::Task<> GalleryState::OnExit() {
  // The connections go first, so a click can't restart the tutorial once it is cancelled.
  _connections.clear();
  _tutorial.Cancel();
  _screen.Unload();
  co_return;
}

void GalleryState::StartTutorial() {
  // A request that comes while the popup's task is running is dropped, so two tutorials can't
  // overlap.
  if (_tutorial.IsIdle()) _tutorial.Start(ShowTutorial());
}

Engine::Task<> GalleryState::ShowTutorial() {
  co_await _popups.Show<SingleButtonPopup>(
      {.address = GalleryTutorialPopupAssetKey},
      [this](SingleButtonPopup&) { _gallery->MarkIntroductionAsShown(true); });
}

}  // namespace Tilvane
