#pragma once

#include <memory>

#include "Features/Meta/Race/RaceService.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

class RaceControllerRemake;
struct MenuVisit;

// The race during one visit to the menu: its widget, and the popups that it opens.
class MenuRace {
 public:
  MenuRace(RaceServiceProxy& race, Velmora::IFactory& factory, UserDataProvider& user);
  ~MenuRace();

  // Creates, refreshes or removes the widget.
  void UpdateRaceButtonState(MenuVisit& visit);

  Engine::Task<> OnRaceButtonClicked(MenuVisit& visit);

  // Offers a new race or shows the end of the last. An active chest quest holds back the offer.
  Engine::Task<> TryShowRacePopupFlowAsync(MenuVisit& visit);

  // Race and chest quest take turns: the quest's popups wait while there is a race, and on the visit on which
  // one has ended.
  bool HoldsBackChestQuest() const {
    return _hasShownFlow || _race->CurrentRaceState() != RaceState::Disabled;
  }

  bool HasReportedNoConnection() const;

 private:
  RaceFlowContext ContextOf(MenuVisit& visit, bool isAutoOpen) const;

  RaceServiceProxy& _race;
  std::unique_ptr<RaceControllerRemake> _controller;
  UserDataProvider& _user;
  bool _hasShownFlow = false;
};

}  // namespace Tilvane
