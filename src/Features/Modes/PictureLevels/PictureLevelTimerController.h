#pragma once

#include <memory>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"

namespace Tilvane {

class GameFieldHandler;
class PictureLevelOutOfTimePopup;
class PictureLevelTimer;

// Runs the countdown of one picture level, and offers a way on when it ends. Created per level; the board and
// the screen must outlive it.
class PictureLevelTimerController {
 public:
  // The ways to pay for unlimited time.
  struct Payment {
    CurrencyService& currency;
    RewardAdsController& videos;
    IShopService& shop;
  };

  PictureLevelTimerController(PictureLevelServiceProxy& pictureLevels, Payment& payment, PopupService& popups,
                              IHapticsService& haptics, Engine::Templates& templates, Engine::Loop& loop)
      : _pictureLevels(pictureLevels),
        _payment(payment),
        _popups(popups),
        _haptics(haptics),
        _templates(templates),
        _loop(loop) {}
  ~PictureLevelTimerController();

  // Does nothing unless this is a picture level with a limit and the timer is switched on. A resumed level's
  // countdown runs at once, a new one's from the first drag or hint.
  void InitializePictureLevelTimer(const LevelInfo& level, bool hasLevelProgress,
                                   Engine::SceneObject& container, GameFieldHandler& field);

  // Time is up and the player chose to restart. The board stays blocked.
  Engine::Signal<> RestartButtonClick;

 private:
  void Subscribe();
  void OnFirstMove();
  Engine::Task<> ShowPictureLevelOutOfTimePopup();
  Engine::Task<> OfferUnlimitedTime(PictureLevelOutOfTimePopup& popup);
  Engine::Task<bool> PayForUnlimitedTime();

  PictureLevelServiceProxy& _pictureLevels;
  Payment& _payment;
  PopupService& _popups;
  IHapticsService& _haptics;
  Engine::Templates& _templates;
  Engine::Loop& _loop;

  GameFieldHandler* _field = nullptr;
  PictureLevelTimer* _timer = nullptr;
  std::shared_ptr<void> _pause, _inputBlock;  // while the time is up
  std::vector<Engine::Connection> _connections, _firstMove;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
