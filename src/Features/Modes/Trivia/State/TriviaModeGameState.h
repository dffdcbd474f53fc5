/*
 * Holds what one trivia round needs and ties its lifetime to the state. The observer, the timer
 * and the resource service exist before the controller, which OnEnter builds from them, and the
 * order of the fields makes destruction run the other way round. The pause popup has a task scope
 * apart from the other flows, and IsTableFree joins that scope, the round and the resource service
 * into one test.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Meta/RateUs/BaseRateUsSystem.h"
#include "Features/Modes/Trivia/State/TriviaAds.h"
#include "Features/Modes/Trivia/State/TriviaCoreGameplayController.h"
#include "Features/Modes/Trivia/State/TriviaGameplayContextBuilder.h"
#include "Features/Modes/Trivia/State/TriviaResourceService.h"
#include "Features/Modes/Trivia/State/TriviaTimerController.h"
#include "Features/Modes/Trivia/State/TriviaTutorialPresenter.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/StateMachine/State.h"
#include "Modules/StateMachine/StateUI.h"

namespace Tilvane::Trivia {

// The root state of one trivia level. It starts the round and answers what the round reports: tutorial,
// pause, loss, win and ads. A restart and the next level are new states.
class TriviaModeGameState : public Velmora::StateBase<>,
                            public Velmora::IStateUI,
                            private Velmora::IApplicationEventsListener {
 public:
  // Holds references only. The objects behind them, and this struct itself, must outlive the
  // state, which keeps a reference to it.
  struct Services {
    ChangeRootStateNotifier& notifier;
    TriviaProgressDataProvider& progress;
    Velmora::IApplicationEventsListenerCollector& applicationEvents;
    const TriviaAds& ads;
    RewardAdsController& videos;
    BaseRateUsSystem& rateUs;
    const TriviaAnalyticsTracker& tracker;
    const TriviaTutorialPresenter& tutorial;
    IHapticsService& haptics;
    ISfxPlayer& sounds;
    Engine::Loop& loop;
  };

  TriviaModeGameState(Services& services, std::unique_ptr<TriviaAssetsLoader> loader,
                      std::unique_ptr<TriviaGameplayContextBuilder> contextBuilder,
                      std::unique_ptr<TriviaResourceService> resources);

  // Throws when there is no level or one of its screens can't be loaded.
  Engine::Task<> OnEnter() override;
  Engine::Task<> OnExit() override;

  // Null until OnEnter has loaded the content.
  Tilvane::UIScreen* UIScreen() const override {
    return _content.gameplayScreen ? &*_content.gameplayScreen : nullptr;
  }

 private:
  Engine::Task<> OnPause(bool isPause) override;
  // Losing the focus is treated as a pause: OnFocus(false) calls OnPause(true), which saves the
  // round.
  Engine::Task<> OnFocus(bool isFocus) override { return OnPause(!isFocus); }

  void Subscribe();
  void OnGameCommunicationStateChanged(GameCommunicationStates state);

  Engine::Task<> OpenPausePopup();
  void ClosePausePopup();
  Engine::Task<> RunLoseFlowAsync();
  Engine::Task<> RunWinFlowAsync();

  void GiveUp(const std::string& result, const std::string& reason);
  void Restart(const std::string& result, const std::string& reason);
  Engine::Task<> Leave(std::string placement, Engine::Signal<>& request);

  // Needs the controller that OnEnter creates; before that the optional is empty and must not be
  // dereferenced.
  TriviaRound& Round() { return _controller->Round(); }
  // A round in play is not enough: with the shop open, IsPlaying() may be true, but IsBusy() makes
  // the answer false.
  bool IsTableFree() { return Round().IsPlaying() && _pause.IsIdle() && !_resources->IsBusy(); }

  Services& _services;
  std::unique_ptr<TriviaAssetsLoader> _loader;
  std::unique_ptr<TriviaGameplayContextBuilder> _contextBuilder;
  TriviaContentResult _content;
  std::unique_ptr<TriviaResourceService> _resources;
  // This and _timer are handed to the controller's context, so they must stay declared before
  // _controller to outlive it.
  IRootGameEventObserver _observer;
  TriviaTimerController _timer;
  std::optional<TriviaCoreGameplayController> _controller;
  // Declared after _content and _controller, so it is destroyed before them and its removal
  // callback still finds both.
  Velmora::Disposable _ticking;
  std::vector<Engine::Connection> _connections;
  // _work has to hold several tasks at once: the loss flow runs in it and starts Leave there too.
  Engine::TaskScope _pause, _work;
};

}  // namespace Tilvane::Trivia
