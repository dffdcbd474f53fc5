/*
 * Connects the chest quest to the win screen: its button, the popups that are due and the click on
 * the button. Both popup paths end in Run.
 */
#pragma once

#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Modes/Win/WinScreenView.h"

namespace Tilvane {

// The chest quest on the win screen of an ordinary level.
struct WinChestQuest {
  ChestQuestService& service;
  ChestQuestPresenter& presenter;

  void ShowButton(WinScreenView& screen) const { screen.InitializeChestQuestButton(service.WidgetData()); }

  Engine::Task<> ShowDuePopups(WinScreenView& screen) const {
    return Run(screen, presenter.TryShowChestQuestPopups(screen));
  }
  Engine::Task<> OnButtonClick(WinScreenView& screen) const {
    return Run(screen, presenter.OpenFromWidget(screen));
  }

 private:
  // The button is set up again after the popups, as they may have changed the quest. A wish to
  // play then takes the same path as a click on the next level button.
  Engine::Task<> Run(WinScreenView& screen, Engine::Task<bool> popups) const {
    const bool wantsToPlay = co_await std::move(popups);
    ShowButton(screen);
    if (wantsToPlay) screen.NextLevelButtonClick();
  }
};

}  // namespace Tilvane
