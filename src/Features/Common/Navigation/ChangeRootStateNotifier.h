#pragma once

#include "Engine/Core/Signal.h"

namespace Tilvane {

// How a root state asks for the next one, without knowing any other: notifier.RequestCoreGame().
struct ChangeRootStateNotifier {
  Engine::Signal<> RequestMainMenu;
  Engine::Signal<> RequestCoreGame;
};
using IChangeRootStateNotifier = ChangeRootStateNotifier;

}  // namespace Tilvane
