/*
 * Brings the game to its first screen and then turns navigation requests into transitions of the
 * root state machine. Initialize subscribes to the notifier, shows the splash, loads the main
 * canvas and starts the machine, whose first state runs the start-up and then requests
 * OpenFirstScreen. Transitions go through ChangeState, which blocks input until they end. The
 * tasks live in _work and the subscriptions in _connections.
 */
#include "App/RootGameController.h"

#include "App/AppInitializationState.h"
#include "App/FirstScreen.h"
#include "Engine/Core/Console.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using Engine::Task;

namespace {
constexpr const char* MainCanvasAssetKey = "MainCanvas";
constexpr const char* PreloaderAssetKey = "Preloader";
}  // namespace

RootGameController::RootGameController(Stage& stage, ChangeRootStateNotifier& notifier,
                                       FirstScreen& firstScreen, EventsService& events,
                                       Velmora::IFactory& factory)
    : _stage(stage),
      _notifier(notifier),
      _firstScreen(firstScreen),
      _events(events),
      _loggerHook(factory.Create<Velmora::LoggerStateMachineHook>()),
      _transitionHook(factory.Create<StateTransitionerStateMachineHook>()),
      _loadingHook(factory.Create<LoadingStateMachineHook>()),
      _stateMachine(factory.Create<RootStateMachine>()) {
  // The transitions and hooks are in place before InitializeAsync starts the machine, so they
  // already apply to the first state.
  ConfigureRootTransitions(*_stateMachine);
  _stateMachine->SetOrder(Velmora::StateMachineOrder::CreateFirst);
  _stateMachine->AddHook(*_loggerHook);
  _stateMachine->AddHook(*_transitionHook);
}

void RootGameController::Initialize() { _work.Start(InitializeAsync()); }

// The order matters. Subscribing comes first so that no request of the first state is missed, the
// splash comes before the canvas so that it covers the loading, and the machine starts only when
// the canvas is there.
Task<> RootGameController::InitializeAsync() {
  SubscribeToRequests();
  co_await ShowSplash();
  co_await LoadMainCanvas();
  co_await _loadingHook->Initialize();
  co_await ChangeState(_stateMachine->Start());
}

// The short way for Game::StartWithoutState: no splash, no subscriptions and no state, so the
// sequence is run here and not by AppInitializationState.
Task<> RootGameController::StartUpToCanvas(StartUpSequence& sequence) {
  co_await LoadMainCanvas();
  co_await sequence.Run();
}

// Returns null when the template is missing or damaged, which is logged.
template <class View>
Task<View*> RootGameController::LoadAtRoot(std::string address) {
  try {
    const auto loaded = co_await _stage.assets.LoadAssetAsync<Engine::Template>(
        Velmora::AddressAssetReference(address), _stage.memory.MemoryContext());
    // An asset that did not load falls through to the null below. Find can return null too, so
    // callers have to check the result in either case.
    if (loaded) co_return loaded.Asset().Instantiate(_stage.scene.Root()).template Find<View>();
  } catch (...) {
    Engine::Console::WriteException(address + " can't be created", std::current_exception());
  }
  co_return nullptr;
}

Task<> RootGameController::ShowSplash() {
  Preloader* splash = co_await LoadAtRoot<Preloader>(PreloaderAssetKey);
  // The splash is optional: without it the game goes on starting, unlike the canvas, which is
  // asked for until it loads.
  if (!splash) co_return;
  _splash = _stage.splash.Attach(*splash);
  // AppInitializationState has no screen of its own, so the splash stays during it and goes with
  // the first other state.
  _connections.push_back(_stateMachine->StateChanged.Subscribe([this](Velmora::IState& state) {
    if (!dynamic_cast<AppInitializationState*>(&state)) HideSplash();
  }));
}

void RootGameController::HideSplash() {
  // Later state changes come here as well, when the splash has long been given up; hence the check
  // for null.
  if (Preloader* splash = _stage.splash.Instance()) splash->HideLoader();
  _splash = {};
}

Task<> RootGameController::LoadMainCanvas() {
  MainCanvas* canvas = nullptr;
  // Nothing can be shown without the canvas, so this leaves the loop only with one that is not
  // null. Each further try waits for the player's answer.
  while (!(canvas = co_await LoadAtRoot<MainCanvas>(MainCanvasAssetKey))) {
    co_await AskToTryAgain(_stage.splash, "The game's canvas is missing.");
  }
  canvas->Object().SetSiblingIndex(0);  // below the splash
  _mainCanvas = _stage.canvas.Attach(*canvas);
}

void RootGameController::SubscribeToRequests() {
  // Works for requests with and without a payload, as whatever arrives is passed on to Fire. The
  // trigger is captured by value because the handler outlives this call.
  const auto follow = [this](auto& request, RootStateMachineTrigger trigger) {
    _connections.push_back(request.Subscribe([=, this](const auto&... payload) {
      _work.Start(ChangeState(_stateMachine->Fire(trigger, payload...)));
    }));
  };
  using enum RootStateMachineTrigger;
  follow(_notifier.RequestMainMenu, MainMenu);
  follow(_notifier.RequestCoreGame, Game);
  follow(_notifier.RequestTriviaMode, TriviaMode);
  follow(_notifier.RequestPictureLevelGame, PictureLevels);
  follow(_notifier.RequestWinLevel, WinScreen);
  follow(_notifier.RequestUserDeletion, UserDeletion);
  follow(_notifier.RequestDaily, DailyChallenges);
  follow(_notifier.RequestRewardsGallery, RewardsGallery);
  follow(_notifier.RequestLibrary, Library);
  follow(_notifier.RequestReloadMainMenu, ReloadMyMenu);
  // Not done with follow, because an event may have ended by the time it is requested.
  _connections.push_back(
      _notifier.RequestEvents.Subscribe([this](const auto& payload) { GoToEvents(payload); }));
  _connections.push_back(
      _notifier.RequestInitializationCompleted.Subscribe([this] { _work.Start(OpenFirstScreen()); }));
}

void RootGameController::GoToEvents(const EventStatePayload& payload) {
  // If the check fails, no transition starts: the player stays on the current screen and the log
  // gets the event's id.
  if (_events.Activator.IsEventActiveAndTimeValid()) {
    return _work.Start(ChangeState(_stateMachine->Fire(RootStateMachineTrigger::Events, payload)));
  }
  Logger().Error("Tried to open event screen, but there's no active event / time invalid, CurrentEventId={0}",
                 _events.Persistent.CurrentEventId());
}

// Input is blocked meanwhile, because a request made by a tap would be dropped.
Task<> RootGameController::ChangeState(Task<> transition) {
  // Both locals last until the transition ends, also when it throws. A failed attempt therefore
  // leaves neither of them behind for the next one.
  const auto changing = _notifier._transitions.Take();
  const auto block = _stage.scene.Pointer().BlockInput();
  co_await std::move(transition);
}

// Turns an exception into false and logs it, so that OpenFirstScreen can choose another way or try
// again.
Task<bool> RootGameController::TryChangeState(Task<> transition) {
  try {
    co_await ChangeState(std::move(transition));
    co_return true;
  } catch (...) {
    Engine::Console::WriteException("The first screen can't be opened", std::current_exception());
  }
  co_return false;
}

Task<> RootGameController::OpenFirstScreen() {
  using enum RootStateMachineTrigger;
  try {
    // What fails here, such as the banner, must not keep the player out, so the error is logged
    // and a screen opens anyway.
    _firstScreen.Prepare();
  } catch (...) {
    Engine::Console::WriteException("The first screen can't be prepared", std::current_exception());
  }
  const auto level = _firstScreen.FirstLevel();
  // The level gets a single try. If there is none or it fails to open, the menu below takes its
  // place.
  if (level && co_await TryChangeState(_stateMachine->Fire(Game, *level))) co_return;
  // Fires anew on each round, since the task of the failed attempt is used up. It ends only when
  // the menu is open.
  while (!co_await TryChangeState(_stateMachine->Fire(MainMenu))) {
    co_await AskToTryAgain(_stage.splash, "The main menu can't be opened.");
  }
}

}  // namespace Tilvane
