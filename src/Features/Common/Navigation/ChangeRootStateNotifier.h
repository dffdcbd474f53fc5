#pragma once

#include "Engine/Core/Holds.h"
#include "Engine/Core/Signal.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Navigation/StatePayloads.h"

namespace Tilvane {

// How a root state asks for the next one without knowing it: notifier.RequestMainMenu(). The root controller
// subscribes to these and decides whether a transition follows.
class ChangeRootStateNotifier {
 public:
  explicit ChangeRootStateNotifier(Engine::Loop& loop) : _loop(loop) {}

  Engine::Signal<> RequestInitializationCompleted;
  Engine::Signal<> RequestMainMenu;
  Engine::Signal<const WinStatePayload&> RequestWinLevel;
  Engine::Signal<> RequestUserDeletion;
  Engine::Signal<const CoreStatePayload&> RequestCoreGame;
  Engine::Signal<> RequestDaily;
  Engine::Signal<const EventStatePayload&> RequestEvents;
  Engine::Signal<> RequestReloadMainMenu;
  Engine::Signal<> RequestRewardsGallery;
  Engine::Signal<> RequestLibrary;
  Engine::Signal<> RequestTriviaMode;
  Engine::Signal<const CoreStatePayload&> RequestPictureLevelGame;

  // During a transition requests are dropped and input is blocked.
  bool IsChangingState() const { return _transitions.IsAny(); }

  // co_await notifier.EndOfTransition(): resumes when no transition runs, possibly at once. A state that is
  // left cancels its work, so there it resumes only if the state was not left.
  auto EndOfTransition() const {
    return _loop.Until([this] { return !IsChangingState(); });
  }

 private:
  friend class RootGameController;  // which runs the transitions

  Engine::Loop& _loop;
  Engine::Holds _transitions;
};

}  // namespace Tilvane
