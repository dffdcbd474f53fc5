#pragma once

#include <string>

#include "Engine/Async/Task.h"

namespace Tilvane {

class ChestQuestAnalytics;
class ChestQuestService;
class CurrencyService;
class ISfxPlayer;
class LevelLoaderProvider;
class PlayButtonFactory;
class PopupService;
class UIScreen;
class UserDataProvider;
struct ChestQuestPopupArgs;

// Shows the quest's popups over the main menu or the win screen. Afterwards the caller refreshes its widget,
// and starts the next level if the answer is true.
class ChestQuestPresenter {
 public:
  ChestQuestPresenter(ChestQuestService& quest, ChestQuestAnalytics& analytics, PopupService& popups,
                      CurrencyService& coins, ISfxPlayer& sounds, UserDataProvider& user,
                      const LevelLoaderProvider& loader, const PlayButtonFactory& playButtons)
      : _quest(quest),
        _analytics(analytics),
        _popups(popups),
        _coins(coins),
        _sounds(sounds),
        _user(user),
        _loader(loader),
        _playButtons(playButtons) {}

  // Shows what is due: the previous quest's result, then the start of the new one. Banks the keys.
  Engine::Task<bool> TryShowChestQuestPopups(UIScreen& screen);

  // The tap on the widget.
  Engine::Task<bool> OpenFromWidget(UIScreen& screen);

 private:
  enum class Opening { ByTap, AtStart, PreviousResult };

  Engine::Task<> ShowNotice(UIScreen& screen, std::string address, std::string popupName);
  Engine::Task<bool> ShowChestQuestPopup(UIScreen& screen, Opening opening);
  ChestQuestPopupArgs GetPopupArgs(bool isPreviousResult) const;
  Engine::Task<> OpenChest(bool isPreviousResult, int& paidCoins);

  ChestQuestService& _quest;
  ChestQuestAnalytics& _analytics;
  PopupService& _popups;
  CurrencyService& _coins;
  ISfxPlayer& _sounds;
  UserDataProvider& _user;
  const LevelLoaderProvider& _loader;
  const PlayButtonFactory& _playButtons;
};

}  // namespace Tilvane
