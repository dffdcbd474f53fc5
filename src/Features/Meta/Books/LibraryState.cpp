/*
 * Connects the library screen with the data, the coins and the popups. OnEnter loads and fills the
 * screen and subscribes to it last; taps then start tasks in _work or _openBook, and OnExit undoes
 * it all. Without a screen the state sends the player back to the main menu.
 */
#include "Features/Meta/Books/LibraryState.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/Books/OpenedBook.h"

namespace Tilvane {

using Engine::Task;

Task<> LibraryState::OnEnter() {
  const LibraryDataProvider& library = _services.library;
  if (library.HasUnlockedBooks()) {
    _screen = co_await _screenService->LoadScreenAssetAsync<LibraryScreen>("LibraryScreen",
                                                                           ScreenLocation::MainContainer);
  } else {
    Logger().Error("LibraryState entered without unlocked books.");
  }
  // Covers both an empty library and a failed load. The return is started and not awaited, so that
  // OnEnter can finish before the transition ends.
  if (!_screen) co_return _work.Start(ReturnToMenu());

  _screen->Init(library.GetUnlockedBooks(), library.UnlockedBooksCount());
  RefreshRewardButton();
  _services.analytics.SendLibraryScreenShow(library.UnlockedBooksCount());
  Subscribe();
}

Task<> LibraryState::OnExit() {
  // The order matters: without subscriptions no tap can start a new task, and the tasks use the
  // screen, so they are cancelled before it is unloaded.
  _connections.clear();
  _openBook.Cancel();
  _work.Cancel();
  _screen.Unload();
  co_return;
}

// A request during the transition would be dropped.
Task<> LibraryState::ReturnToMenu() {
  co_await _services.notifier.EndOfTransition();
  _services.notifier.RequestMainMenu();
}

void LibraryState::Subscribe() {
  _connections.push_back(_screen->ExitClicked.Subscribe([this] { _services.notifier.RequestMainMenu(); }));
  _connections.push_back(_screen->RewardClicked.Subscribe([this] {
    _services.analytics.SendLibraryGetPrize();
    _work.Start(ClaimReward());
  }));
  _connections.push_back(_screen->BookClicked.Subscribe([this](const std::string& bookId) {
    _services.analytics.SendLibraryBookClick(bookId);
    // Further taps are reported but open nothing until the current popup has ended.
    if (_openBook.IsIdle()) _openBook.Start(OpenBook(bookId));
  }));
}

int LibraryState::Prize() const { return _services.coins.Core().GetNumberFor(CurrencySourcePreset::Library); }

void LibraryState::RefreshRewardButton() {
  const LibraryDataProvider& library = _services.library;
  _screen->SetRewardButtonState(Prize() > 0 && _services.coins.IsEnabled(), library.IsRewardAvailable(),
                                library.RewardProgressDisplay());
}

// Marked and paid in one frame, and so in one save. The flight blocks the screen while it lasts.
Task<> LibraryState::ClaimReward() {
  // Checked again at the time of the claim, so a second tap after the marking pays nothing.
  if (!_services.library.IsRewardAvailable()) co_return;
  // Read once, so that the report and the flight show the same amount.
  const int amount = Prize();
  // If the coins aren't added, nothing is marked and the prize stays available.
  if (_services.coins.Core().Add(CurrencySourcePreset::Library)) {
    _services.library.MarkRewardClaimed();
    _services.analytics.SendLibraryRewardCollected(amount);
    co_await _services.coins.OverlayService().AnimateFlyOverScreen(&*_screen, amount);
  }
  RefreshRewardButton();
}

// Takes the id by value, because the coroutine still uses it after the signal's argument may be
// gone.
Task<> LibraryState::OpenBook(std::string bookId) {
  const BookInfo* book = _services.library.TryGetUnlockedBook(bookId);
  if (!book) co_return Logger().Error("Book doesn't exist: {0}", bookId);

  // NOLINTNEXTLINE(*-capturing-lambda-coroutines): the closure lives in this frame until it has ended
  const auto reportWhenShown = [&](LibrarySingleBookViewScreen& popup) -> Task<> {
    co_await popup.ZoomFrom(_screen->CoverOf(bookId));
    _services.analytics.SendBookScreenShow(bookId);
  };
  co_await _services.popups.Show<LibrarySingleBookViewScreen>(
      {.address = "LibraryBookViewScreen", .sound = std::nullopt}, [&](LibrarySingleBookViewScreen& popup) {
        // Init comes first, since the zoom copies the cover's address and measures its place in
        // the filled panel.
        popup.Init(*book);
        return reportWhenShown(popup);
      });
}

}  // namespace Tilvane
