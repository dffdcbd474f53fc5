#pragma once

#include <functional>
#include <string>

#include "Engine/Async/Task.h"

namespace Velmora {
class IFactory;
}

namespace Tilvane {

class WinRace;
class WinScreenView;
struct CoreStatePayload;
struct WinReport;

// A win as its follow-ups see it.
struct ShownWin {
  WinScreenView& screen;
  const CoreStatePayload& level;
  const WinReport& report;
  WinRace& race;
  std::string beforeWinAdsPlacement;

  std::function<Engine::Task<>()> untilFlightsEnd;

  // Waits while the player is busy on the screen: leaving it, watching a video or reading a popup.
  std::function<Engine::Task<>()> untilScreenIsFree;
};

// Runs what follows a win on the win screen, one step after the other; see the table in WinFollowUps.cpp. A
// step that fails is logged and the next one runs.
Engine::Task<> RunWinFollowUps(Velmora::IFactory& factory, ShownWin win);

}  // namespace Tilvane
