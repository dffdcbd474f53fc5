#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Level/LevelInfo.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Common/Screens/ScreenHandle.h"
#include "Features/Modes/Win/WinScreenData.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Di/Factory.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane {

class IScreenService;
class WinRace;
class WinScreenView;
struct ShownWin;
struct WinChestQuest;
struct WinReport;

// The state after a won level of any type. WinCounter has counted and saved the win by now; this shows its
// report, sends the analytics events, answers the screen's buttons and runs the sequence of WinFollowUps.cpp.
// A derived state fills the screen and starts the next level; WinGameState is the example.
class WinStateBase : public Velmora::StateBase<WinStatePayload>, public Velmora::IStateUI {
 public:
  ~WinStateBase() override;

  Engine::Task<> OnEnter(WinStatePayload payload) final;
  Engine::Task<> OnExit() final;

  Tilvane::UIScreen* UIScreen() const final;
  Velmora::UIStateAnimationType AnimationType() const override {
    return Velmora::UIStateAnimationType::CircleMask;
  }

 protected:
  // Where interstitials are tried.
  struct AdsPlacements {
    std::string beforeWin;  // in the sequence that follows the win
    std::string win;        // when the player leaves the screen
  };
  WinStateBase(Velmora::IFactory& factory, AdsPlacements adsPlacements);

  // Calls one of the screen's Initialize functions.
  virtual Engine::Task<> InitWinScreen(WinScreenView& screen) = 0;

  // The screen is up, and the level's finish event has been sent.
  virtual void InitInInheritedView() {}

  // The next button, once the player has seen what the win has earned. It works again afterwards if no level
  // was started.
  virtual Engine::Task<> OnNextLevelButtonClick() = 0;

  // The main-menu button, also once that has been seen; the default requests the main menu and tries the
  // interstitial.
  virtual void ToMainMenuButtonClick();

  const WinStatePayload& Payload() const { return _payload; }
  const WinReport& Report() const;

  // For InitWinScreen, once: it sends the event of the percentage that it puts in.
  WinScreenClassicData GetWinScreenData(std::string levelCompletedLabel, PlayButtonSetupContainer nextButton);

  // "Level 48 complete!"; the number is left out for a random level.
  static std::string GetLevelCompletedLabel(int level, bool isRandomLevel);

  // A new level of this type, whose start event says that it was started from here.
  CoreStatePayload GetNextLevelPayload(int levelNumber, const LevelInfo& level) const;

  // Starts the interstitial for leaving. It outlives this state.
  void TryShowWinInterstitial();

  // What that interstitial reports. Modes in which the next level isn't known yet name the won one.
  virtual std::string NextLevelId() const;

  // Waits until the next level can be played; false when the player would rather not.
  Engine::Task<bool> WaitUntilAvailable(int nextLevel);

  // True, with a popup that says so, when the player is past the last level and newer ones can't be fetched.
  bool CheckContentEnd();

 private:
  struct Services;

  LevelType WonLevelType() const { return _payload.coreStatePayload.levelType; }
  void SendWinAnalytics();
  void SubscribeToWinScreen();
  Engine::Task<> LeaveForNextLevel();
  Engine::Task<> LeaveForMainMenu();
  Engine::Task<> FinishFollowUps();
  void OfferPurchases();
  void OfferChestQuest();
  Engine::Task<> ShowNoAdsSpecialOffer();
  void ShowLeague();
  void StartStarFlight();
  void OnWinDoubled();
  void StartCoinFlight();
  Engine::Task<> FlyCoins(int coins);
  void SkipFlights();
  void StartFollowUps();
  Engine::Task<> ForceToNextLevel();
  bool IsScreenFree() const;
  Engine::Task<> OpenViewCompleteLevelPopupAsync();
  int GetLevelNum() const;

  Velmora::IFactory& _factory;
  std::unique_ptr<Services> _services;
  std::unique_ptr<WinChestQuest> _chestQuest;
  std::unique_ptr<IScreenService> _screenService;
  std::unique_ptr<WinRace> _race;
  AdsPlacements _adsPlacements;
  WinStatePayload _payload;
  ScreenHandle<WinScreenView> _screen;
  std::unique_ptr<ShownWin> _shownWin;
  int _flyingCoins = 0;  // not in the counter yet
  Velmora::Disposable _counterPermission;
  std::vector<Engine::Connection> _connections;
  Engine::TaskScope _flights, _popup, _notice, _launch, _followUps;
};

}  // namespace Tilvane
