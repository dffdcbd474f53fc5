/*
 * Keeps the race widget in step with the race state and opens the race popups, either on a click
 * or as a step of the popup chain. Popups go through the controller, while state and timer come
 * from the race service. The chain's step also records whether a flow was shown, which later
 * decides if the chest quest must wait.
 */
#include "Features/Shell/Menu/MenuRace.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Race/RaceButtonView.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceController.h"
#include "Features/Shell/Menu/MenuVisit.h"

namespace Tilvane {

using Engine::Task;

namespace {

// Takes the race data by value because the coroutine can suspend while the widget loads, after the
// caller's temporary is gone.
Task<> InitializeRaceButton(MainMenuScreen& screen, RaceDataContainerRemake race) {
  if (!race.HasStarted()) {
    screen.HideWidget(MenuWidget::Race);
    co_return;
  }
  WidgetButton* widget = co_await screen.ShowWidget(MenuWidget::Race, RaceConstants::RaceWidgetButtonKey);
  // The cast yields null for a widget of another type, which then stays without race data.
  if (auto* button = dynamic_cast<RaceButtonView*>(widget)) button->SetupButton(race);
}

}  // namespace

MenuRace::MenuRace(RaceServiceProxy& race, Velmora::IFactory& factory, UserDataProvider& user)
    : _race(race), _controller(factory.Create<RaceControllerRemake>()), _user(user) {}

// Defined here because the header only forward-declares the controller, and unique_ptr needs the
// complete type to delete it.
MenuRace::~MenuRace() = default;

bool MenuRace::HasReportedNoConnection() const { return _controller->HasReportedNoConnection(); }

RaceFlowContext MenuRace::ContextOf(MenuVisit& visit, bool isAutoOpen) const {
  return {.screen = &visit.screen,
          .isAutoOpen = isAutoOpen,
          .placement = RaceConstants::RacePlacementMain,
          .levelNum = _user.LevelNum()};
}

void MenuRace::UpdateRaceButtonState(MenuVisit& visit) {
  visit.screen.Object().Work().Start(InitializeRaceButton(visit.screen, _race->GetWidgetRaceDataContainer()));
}

Task<> MenuRace::OnRaceButtonClicked(MenuVisit& visit) {
  if (_race->CurrentRaceState() == RaceState::Disabled) co_return;
  UpdateRaceButtonState(visit);
  co_await _controller->OpenRacePopupWithInternetCheckAsync(ContextOf(visit, false));
  // Refreshed a second time since the race may have changed while the popup was open.
  UpdateRaceButtonState(visit);
}

Task<> MenuRace::TryShowRacePopupFlowAsync(MenuVisit& visit) {
  if (_controller->IsHeldBackByChestQuest()) co_return;
  // Remembered because the race can be over, and its state Disabled, by the time the chest quest
  // step asks.
  _hasShownFlow = co_await _controller->TryRunInitializeRaceFlowAsync(ContextOf(visit, true));
  UpdateRaceButtonState(visit);
  // Runs beside the chain, which moves on without waiting for the timer. The callback keeps a
  // reference to the visit, so the visit must outlive these flows.
  visit.flows.Start(_race->RunRaceTimerDelayAsync([this, &visit] { UpdateRaceButtonState(visit); }));
}

}  // namespace Tilvane
