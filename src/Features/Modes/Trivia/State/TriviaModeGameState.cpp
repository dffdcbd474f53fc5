/*
 * Runs one trivia round from loading to the request for the next root state. OnEnter loads the
 * content, builds the controller, hooks it to the ticks and subscribes; after that the round's
 * reports arrive in OnGameCommunicationStateChanged, which starts the tutorial, loss, win and ad
 * flows as tasks in _work. The pause popup runs alone in _pause, so _pause.IsIdle() tells whether
 * it is open. Quitting, restarting and winning all end in Leave, which stops the ticks, shows an
 * ad and fires the navigation signal it was given. OnExit cancels both scopes before it takes the
 * rest apart.
 */
#include "Features/Modes/Trivia/State/TriviaModeGameState.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Modes/Trivia/TriviaModeConstants.h"

namespace Tilvane::Trivia {

namespace Words = AnalyticsConstants;

TriviaModeGameState::TriviaModeGameState(Services& services, std::unique_ptr<TriviaAssetsLoader> loader,
                                         std::unique_ptr<TriviaGameplayContextBuilder> contextBuilder,
                                         std::unique_ptr<TriviaResourceService> resources)
    : _services(services),
      _loader(std::move(loader)),
      _contextBuilder(std::move(contextBuilder)),
      _resources(std::move(resources)),
      _timer(services.loop.GameTime()) {}

// --- Entering and exiting ---

Engine::Task<> TriviaModeGameState::OnEnter() {
  _services.ads.facade.ShowBanner();
  // If loading throws, nothing below runs: _controller stays empty and no handler is subscribed.
  _content = co_await _loader->LoadAsync();
  _controller.emplace(_contextBuilder->Create(_content, _observer, _timer, *_resources));
  // Started after loading, so the loading time is not part of ElapsedTime.
  _timer.ActivateTimer();
  _services.ads.facade.UpdateLevelStartTime();
  _content.tickSystemManager->AddUpdateSystem(*_controller);
  // The manager is looked up when the removal runs, not now, and the removal is skipped if it is
  // gone by then.
  _ticking = Velmora::Disposable([this] {
    if (_content.tickSystemManager) _content.tickSystemManager->RemoveUpdateSystem(*_controller);
  });
  _resources->Initialize(*_content.gameplayScreen);
  _services.haptics.Play(HapticsType::Warning);
  _services.sounds.Play(SfxPresetId::LevelStart);
  // Comes last, because the handlers use the screen, the controller and the resources set up
  // above.
  Subscribe();
}

// Connections are collected in _connections, so OnExit can drop them with one clear(). IsTableFree
// is not an event but a question put to this state, so it is assigned directly.
void TriviaModeGameState::Subscribe() {
  const auto on = [this](auto& event, auto handler) { _connections.push_back(event.Subscribe(handler)); };
  on(_content.gameplayScreen->ResourceButtonPanel().OnPauseButtonClicked, [this] {
    // A click while the popup is open, or when the round is not being played, does nothing.
    if (_pause.IsIdle() && Round().IsPlaying()) _pause.Start(OpenPausePopup());
  });
  on(_resources->OnCurrencyBalanceChanged, [this] { _observer.OnResourceUpdate(); });
  on(_observer.OnGameStateChange,
     std::bind_front(&TriviaModeGameState::OnGameCommunicationStateChanged, this));
  _observer.IsTableFree = std::bind_front(&TriviaModeGameState::IsTableFree, this);
  _connections.push_back(
      _services.applicationEvents.AddListener(*this, Velmora::ListenerPriorityLevel::High));
}

Engine::Task<> TriviaModeGameState::OnExit() {
  // Tasks go first, so that no flow resumes while the things it uses are taken down. Leave and the
  // win flow may have done some of these steps already; Stop returns early the second time.
  _pause.Cancel();
  _work.Cancel();
  _connections.clear();
  _ticking = {};
  _resources->Stop();
  co_return;
}

Engine::Task<> TriviaModeGameState::OnPause(bool isPause) {
  if (isPause) Round().SaveTriviaGameState();
  co_return;
}

// The flows are started in _work and not awaited, so the handler returns to the round without
// waiting for a popup or an ad.
void TriviaModeGameState::OnGameCommunicationStateChanged(GameCommunicationStates state) {
  using enum GameCommunicationStates;
  switch (state) {
    case OnGameInitialized:
      if (_content.tutorialPopup) _work.Start(_services.tutorial.PresentAsync(*_content.tutorialPopup));
      break;
    case OnGameLost: _work.Start(RunLoseFlowAsync()); break;
    case OnGameWon: _work.Start(RunWinFlowAsync()); break;
    case OnGameAdRequested:
      // Only the break is announced here; the interstitial waits for OnGameAdBreakFinished.
      if (_services.ads.IsAdBreakDue() && IsTableFree()) _observer.OnAdBreakRequested();
      break;
    case OnGameAdBreakFinished:
      // Asked a second time, since the pause popup, the shop or a video may have opened during the
      // break.
      if (IsTableFree())
        _work.Start(_services.ads.ShowTriviaGameplayInterstitialAd(TriviaAds::OnTriviaScreen));
      break;
    case OnGameRvRequested: _resources->RequestRewardedVideo(); break;
    case OnGameShopRequested: _resources->OnShopOpenRequest(); break;
    case OnGameHintPurchaseSuccess:
    case OnGameHintSpendSuccess: break;  // the rules have changed the stock together with the payment
  }
}

// --- Pause, loss and win ---

Engine::Task<> TriviaModeGameState::OpenPausePopup() {
  PauseScreen& pause = *_content.pauseScreen;
  Round().SaveTriviaGameState();
  _services.sounds.Play(SfxPresetId::PopupOpened);
  _services.haptics.Play(HapticsType::LightImpact);
  // Show runs in the screen's own scope and is not awaited, so the wait for a result begins
  // without waiting for it to finish.
  pause.Object().Work().Start(pause.Show(LevelType::Trivia));
  _services.tracker.SendPausePopupShow();

  const PauseActionType action = co_await pause.WaitForResultAsync();
  if (action == PauseActionType::MainMenu) {
    _services.tracker.SendPausePopupAction(Words::QuitKey);
    GiveUp(Words::QuitKey, Words::QuitKey);
    _work.Start(Leave("OnMainMenu", _services.notifier.RequestMainMenu));
  } else if (action == PauseActionType::Restart) {
    _services.tracker.SendPausePopupAction(Words::RestartKey);
    Restart(Words::RestartKey, Words::RestartKey);
  }
  // The win flow calls ClosePausePopup itself, so only the other actions hide the screen here. An
  // action with no branch above just hides it, and the round goes on.
  if (action == PauseActionType::WinCheat) {
    _work.Start(RunWinFlowAsync());
  } else {
    co_await pause.ForceHide();
  }
}

// A word that was dropped just before the pause is still judged, and may end the round.
void TriviaModeGameState::ClosePausePopup() {
  if (_pause.IsIdle()) return;
  // The cancelled task no longer reaches its own ForceHide, so the screen is hidden by a task in
  // _work instead.
  _pause.Cancel();
  _work.Start(_content.pauseScreen->ForceHide());
}

Engine::Task<> TriviaModeGameState::RunLoseFlowAsync() {
  TriviaLostPopup& popup = *_content.lostPopup;
  ClosePausePopup();
  popup.Show();
  _services.tracker.SendLosePopupShow();
  _services.haptics.Play(HapticsType::Failure);
  _services.sounds.Play(SfxPresetId::LoseScreenOpened);

  // Repeats until a video is earned or the player restarts. An unearned video reports
  // OnHealthAdd(false) and leaves the popup waiting for another choice. A restart skips
  // OnHealthAdd, and the popup then hides while Leave already runs beside this flow.
  for (bool isEarned = false; !isEarned;) {
    if (co_await popup.WaitForResultAsync() == TriviaPopupActionType::Restart) {
      _services.tracker.SendLosePopupAction(Words::RestartKey);
      Restart(Words::FailKey, Words::OutOfLivesKey);
      break;
    }
    _services.tracker.SendLosePopupAction(Words::AddLive);
    isEarned = co_await _services.videos.ShowRewardAd(AdsAnalyticPlacements::OutOfLivesRewarded,
                                                      AnalyticsLevelType::trivia);
    _observer.OnHealthAdd(isEarned);
  }
  co_await popup.PlayHideAnimation();
}

// The round has counted its win with the last word, so the label is made from the context.
Engine::Task<> TriviaModeGameState::RunWinFlowAsync() {
  const TriviaLogicContext& context = _controller->LogicContext();
  const int levelNum = context.UserData.TotalLevelsCompleted;
  const std::string number = context.LevelData.IsRandomLevel ? "" : std::to_string(levelNum);
  Round().CountWin();  // for the developers' "win" button
  ClosePausePopup();
  _resources->Stop();
  _services.haptics.Play(HapticsType::Success);
  _services.sounds.Play(SfxPresetId::WinScreenOpened);
  co_await _content.winPopup->PlayShowWinPopupAnimation(
      GetLocalizedString(TriviaModeConstants::LevelCompleted, number));

  // With 7 levels completed, the dialog gets 8 as its first number; the second is 7 on a random
  // level and 0 on any other.
  const int randomLevelNum = _services.progress.IsRandomLevel() ? levelNum : 0;
  if (co_await _services.rateUs.TryToDisplayDialog(levelNum + 1, randomLevelNum,
                                                   AnalyticsLevelType::trivia)) {
    _services.ads.facade.ShowBanner();
  }
  co_await Leave("AfterWinScreen", _services.notifier.RequestTriviaMode);
}

// --- Leaving ---

void TriviaModeGameState::GiveUp(const std::string& result, const std::string& reason) {
  _services.tracker.SendLevelFinishEvent(result, reason, _timer);
  _services.progress.SetLevelContinueStatus(true);
  Round().Close();
}

// The round is dropped before the ad, so a kill during the ad doesn't bring it back.
void TriviaModeGameState::Restart(const std::string& result, const std::string& reason) {
  GiveUp(result, reason);
  _services.progress.IncrementLevelAttemptsAndSave();
  _services.progress.ClearSavedProgressAndSave();
  _work.Start(Leave("OnRestart", _services.notifier.RequestTriviaMode));
}

// The placement is taken by value: the callers pass literals, and a reference to the temporary
// string would dangle once the coroutine is suspended. The signal is a reference into the
// notifier, which outlives the state.
Engine::Task<> TriviaModeGameState::Leave(std::string placement, Engine::Signal<>& request) {
  ChangeRootStateNotifier& notifier = _services.notifier;
  // Ticks and input stop before the first wait, so the round can't move on while the shop, a video
  // or the ad is open.
  _ticking = {};
  _content.gameplayScreen->InteractivityBlocker.Block(this);
  // The shop or a video for coins may have been opened while the last word was flying.
  co_await _services.loop.Until([this] { return !_resources->IsBusy(); });
  co_await _services.ads.ShowTriviaInterstitialAd(std::move(placement));
  request();
  // Exiting cancels this wait, so it ends only when the next level could not be entered.
  co_await notifier.EndOfTransition();
  notifier.RequestMainMenu();
}

}  // namespace Tilvane::Trivia
