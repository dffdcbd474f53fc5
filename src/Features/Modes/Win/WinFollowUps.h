#pragma once

#include <functional>
#include <string>

#include "Engine/Async/Task.h"

namespace Engine {
class Loop;
}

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
  Engine::Loop& loop;
  std::string beforeWinAdsPlacement;

  std::function<bool()> haveFlightsEnded;

  // False while the player is busy on the screen: leaving it, watching a video or reading a popup.
  std::function<bool()> isScreenFree;

  bool isFullBookShown = false, isStreakShown = false;
  bool leadsToMenu = false;  // which shows the chest quest's popups itself
};

// Runs what follows a win on the win screen, one step after the other; see the table in WinFollowUps.cpp. A
// step that fails is logged and the next one runs.
Engine::Task<> RunWinFollowUps(Velmora::IFactory& factory, ShownWin& win);

// For a player who doesn't wait for these: shows at once what they have earned and not seen yet. Without
// anything to show, it ends before it returns.
Engine::Task<> ShowUnseenEarnings(Velmora::IFactory& factory, ShownWin& win);

}  // namespace Tilvane
