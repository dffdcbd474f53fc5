/*
 * Declares the state that owns a visit's screen, subscriptions and running tasks, while the
 * services are shared and only referred to. Work is split over two task scopes, so that opening a
 * book and claiming the prize don't hold each other up.
 */
#pragma once

#include <memory>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BooksAnalyticsSender.h"
#include "Features/Meta/Books/LibraryDataProvider.h"
#include "Features/Meta/Books/LibraryScreen.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

// One visit to the library: shows the completed books, opens one at a time and pays the prize.
class LibraryState : public Velmora::StateBase<>, public Velmora::IStateUI {
 public:
  // Bundles the shared objects. The state keeps a reference to the bundle itself, which must
  // therefore outlive it.
  struct Services {
    LibraryDataProvider& library;
    CurrencyService& coins;
    PopupService& popups;
    BooksAnalyticsSender& analytics;
    ChangeRootStateNotifier& notifier;
  };

  LibraryState(Services& services, std::unique_ptr<IScreenService> screenService)
      : _services(services), _screenService(std::move(screenService)) {}

  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override;

  // Null before the screen has loaded, after a failed load and after OnExit.
  Tilvane::UIScreen* UIScreen() const override { return _screen ? &*_screen : nullptr; }

 private:
  void Subscribe();
  int Prize() const;
  void RefreshRewardButton();
  Engine::Task<> ClaimReward();
  Engine::Task<> OpenBook(std::string bookId);
  Engine::Task<> ReturnToMenu();

  Services& _services;
  std::unique_ptr<IScreenService> _screenService;
  ScreenHandle<LibraryScreen> _screen;
  std::vector<Engine::Connection> _connections;
  // _openBook holds just the popup's task, so its IsIdle tells whether a book is open; _work holds
  // the claim and the return to the menu.
  Engine::TaskScope _openBook, _work;
};

}  // namespace Tilvane
