#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Navigation/StatePayloads.h"

namespace Tilvane {

// How a root state asks for the next one without knowing it: notifier.RequestMainMenu(). The root controller
// subscribes to these and decides whether a transition follows.
struct ChangeRootStateNotifier {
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

  // Set by the root controller during a transition. Requests are dropped and input is blocked meanwhile.
  bool isChangingState = false;
};

}  // namespace Tilvane
