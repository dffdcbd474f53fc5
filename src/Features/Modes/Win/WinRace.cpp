/*
 * Runs the race's button and popups on a win screen. Initialize stores the context that the popups
 * are opened with, then adds the button if a race is running. After a popup the button is brought
 * up to date or removed, since the race may have changed meanwhile. The button is optional:
 * without one, the popups still work.
 */
#include "Features/Modes/Win/WinRace.h"

#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Meta/Race/RaceButtonView.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceController.h"

namespace Tilvane {

using Engine::Task;

WinRace::WinRace(RaceServiceProxy& race, Velmora::IFactory& factory, Velmora::IAssetsLoaderService& assets,
                 Velmora::IMemoryContextRoot& memory, Engine::Loop& loop)
    : _race(race),
      _controller(factory.Create<RaceControllerRemake>()),
      _assets(assets),
      _memoryContext(memory.MemoryContext().CreateChildContextSource()),
      _loop(loop) {}

// Defined here because the header only declares the controller's type, and its unique_ptr needs
// the full type to delete it.
WinRace::~WinRace() = default;

Task<> WinRace::Initialize(UIScreen& screen, int levelNum, LevelType levelType) {
  _context = {.screen = &screen,
              .placement = RaceConstants::RacePlacementWin,
              .levelNum = levelNum,
              .analyticsLevelType = ToAnalytics(levelType),
              .levelType = levelType};
  return InitializeRaceWidgetButton(_race->GetWidgetRaceDataContainer());
}

Task<> WinRace::InitializeRaceWidgetButton(RaceDataContainerRemake raceData) {
  if (raceData.raceState != RaceState::Running) co_return;
  const auto loaded = co_await _assets.LoadAssetAsync<Engine::Template>(
      Velmora::AddressAssetReference(RaceConstants::RaceWinButtonKey), _memoryContext);
  if (!loaded) co_return;
  _button = loaded.Asset().Instantiate(_context.screen->Object().Get("widgets")).Find<RaceButtonView>();
  if (!_button) co_return;
  _button->SetupButton(raceData);
  _click = _button->ButtonClick.Subscribe([this] { RaceButtonClick(); });
}

void WinRace::UpdateButton() {
  if (!_button) return;
  const RaceDataContainerRemake raceData = _race->GetWidgetRaceDataContainer();
  if (raceData.HasStarted()) return _button->SetupButton(raceData);
  // The pointer is cleared before the button goes, so a later update finds none and returns.
  std::exchange(_button, nullptr)->HideAndDestroy();
}

Task<> WinRace::ShowRacePopup() {
  if (_race->CurrentRaceState() == RaceState::Disabled) co_return;
  co_await _controller->OpenRacePopupWithInternetCheckAsync(_context);
  UpdateButton();
}

Task<> WinRace::TryShowRacePopupFlowAsync(std::function<bool()> isScreenFree) {
  constexpr double PauseInSeconds = 1;
  if (_controller->IsHeldBackByChestQuest()) co_return;
  co_await _loop.GameTime().Delay(PauseInSeconds);
  co_await _loop.Until(std::move(isScreenFree));
  // A copy, so that only this run counts as opened automatically; ShowRacePopup goes on using the
  // stored context.
  RaceFlowContext context = _context;
  context.isAutoOpen = true;
  if (co_await _controller->TryRunInitializeRaceFlowAsync(std::move(context))) UpdateButton();
}

}  // namespace Tilvane
