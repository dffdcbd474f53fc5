#pragma once

#include "Features/Shell/Menu/MainMenuScreen.h"
#include "Features/Shell/Menu/MenuFlows.h"
#include "Features/Shell/Menu/MenuRace.h"
#include "Features/Shell/Menu/MenuUpdateCheck.h"
#include "Features/Shell/Settings/ISettingsController.h"

namespace Tilvane {

class MenuActions;

// What the state shares with its actions and its popup chain.
struct MenuVisit {
  MainMenuScreen& screen;
  MenuFlows& flows;
  MenuActions& actions;
  MenuUpdateCheck& updates;
  ISettingsController& settings;
  MenuRace& race;
  std::function<void()> setupMenuState;  // checks for updates again and refills the screen
};

// What outlives a visit.
class MenuSession {
 public:
  MenuSession() = default;  // not an aggregate, which the container would fill with services

  bool isFirstEnterDuringSession = true;
};

}  // namespace Tilvane
