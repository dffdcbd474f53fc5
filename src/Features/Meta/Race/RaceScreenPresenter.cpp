/*
 * Runs the race screen from loading to closing. Each opening takes one snapshot of the race into a
 * Run, which the steps share: show the screen, run the tutorial if it is still due, settle a
 * finished race, then wait for the close button. Button handlers only set a flag or start the info
 * pages, and the main flow waits for these. The snapshot keeps the result and the prizes readable
 * after FinishRace has cleared the saved race.
 */
#include "Features/Meta/Race/RaceScreenPresenter.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceScreenView.h"
#include "Features/Meta/Race/RaceWinScreenView.h"

namespace Tilvane {

using namespace RaceConstants;
using Engine::Task;

// What one run owns.
struct RaceScreenPresenter::Run {
  RaceFlowContext context;
  RaceDataContainerRemake race;
  ScreenHandle<RaceScreenView> view;
  Engine::Connection closeClicked, infoClicked;
  bool isCloseButtonClicked = false;
  // Declared last and so destroyed first: its task was given a span of rewards that lives in race
  // above.
  Engine::TaskScope info;

  // Drops taps after the first close and while the info pages are open, so they send no events
  // either.
  bool TakesClicks() const { return !isCloseButtonClicked && info.IsIdle(); }
};

Task<> RaceScreenPresenter::OpenRacePopupAsync(RaceFlowContext context) {
  try {
    // Fetching the snapshot also updates the race state. A race that ends while the screen is open
    // is shown as finished on the next opening.
    Run run{.context = std::move(context), .race = _race->GetCurrentRaceDataContainer()};
    if (run.race.HasStarted()) co_await RunScreen(run);
  } catch (const Engine::Cancelled&) {
    co_return;
  } catch (...) {
    Logger().Error(std::current_exception(), "Error while showing race screen");
    _coins.OverlayService().UpdateState();  // with a prize that has not flown
  }
}

Task<> RaceScreenPresenter::RunScreen(Run& run) {
  ICurrencyOverlayService& counter = _coins.OverlayService();
  counter.VisibilityBlocker.Block(this);
  counter.InteractivityBlocker.Block(this);
  // Undoes both blocks on whichever way the coroutine ends, including a thrown error and a
  // destroyed task.
  const Velmora::Disposable releaseCounter([&] {
    counter.VisibilityBlocker.Unblock(this);
    counter.InteractivityBlocker.Unblock(this);
  });

  co_await ShowRaceScreenAsync(run);
  co_await RunRaceTutorialFlowAsync(run);
  if (run.race.raceState == RaceState::Finished) co_await RunRaceFinishFlowAsync(run);
  // The buttons of a finished race have been hidden since setup, so that the screen can't be
  // closed before the prize was shown.
  run.view->SetButtonsEnabled(true);
  co_await _loop.Until([&] { return run.isCloseButtonClicked; });
  co_await run.view->PlayHideAnimationAsync();
}

Task<> RaceScreenPresenter::ShowRaceScreenAsync(Run& run) {
  run.view = co_await _screens->LoadScreenAssetAsync<RaceScreenView>(RaceScreenKey,
                                                                     ScreenLocation::SecondLayerContainer);
  if (!run.view) throw std::runtime_error("The race screen can't be loaded.");
  run.view->SetupRaceScreen(run.race);

  const RaceFlowContext& context = run.context;
  _tracker.SendScreenShowEvent(context.placement);
  _tracker.SendPopupShowEvent(RaceScreenName, context.placement, context.isAutoOpen, context.levelNum,
                              context.analyticsLevelType);
  // Subscribed before the entry animation, so a running race can be closed or its info opened
  // while the planes still fly.
  ListenToButtons(run);
  const auto result = run.race.isPlayerWinner ? SfxPresetId::WinScreenOpened : SfxPresetId::LoseScreenOpened;
  _sounds.Play(run.race.raceState == RaceState::Finished ? result : SfxPresetId::PopupOpened);
  co_await run.view->PlayShowRaceScreenAnimationAsync(run.race);
}

void RaceScreenPresenter::ListenToButtons(Run& run) {
  // The handlers hold a reference to run. Their connections are members of it, so they can't
  // outlive it.
  run.closeClicked = run.view->CloseButtonClicked.Subscribe([this, &run] {
    if (!run.TakesClicks()) return;
    _tracker.SendScreenActionEvent(PlayerClickType::Close);
    run.isCloseButtonClicked = true;
  });
  run.infoClicked = run.view->InfoButtonClicked.Subscribe([this, &run] {
    if (!run.TakesClicks()) return;
    _tracker.SendScreenActionEvent(PlayerClickType::Info);
    run.info.Start(OpenInfo(run, false));
  });
}

Task<> RaceScreenPresenter::OpenInfo(Run& run, bool isAutoOpen) {
  return _tutorial->OpenInfoPopupAsync(run.race.RewardsOf(1), isAutoOpen, run.context.levelNum,
                                       run.context.analyticsLevelType);
}

Task<> RaceScreenPresenter::RunRaceTutorialFlowAsync(Run& run) {
  if (run.race.isTutorialShown) co_return;
  // The player may have opened the same pages while the planes were flying in.
  if (run.info.IsIdle()) run.info.Start(OpenInfo(run, true));
  co_await _loop.Until([&] { return run.info.IsIdle(); });
  // Saved after the pages have closed. A run that is cut short earlier shows the tutorial again
  // next time.
  _race->SetRaceTutorialShown();
}

Task<> RaceScreenPresenter::RunRaceFinishFlowAsync(Run& run) {
  const RaceMemberContainer* player = run.race.Player();
  if (!player) co_return Logger().Error("Finish flow didn't find Player data!");
  const int position = player->positionNumber;
  // Pays the prize and clears the saved race before anything is shown, so an interrupted popup
  // costs the player the animation, not the reward.
  _race->FinishRace(run.race, position, run.context.levelType);
  if (run.race.isPlayerWinner && run.race.rewardContainers.contains(position))
    co_await ShowPrize(run, position);
}

Task<> RaceScreenPresenter::ShowPrize(Run& run, int position) {
  ICurrencyOverlayService& counter = _coins.OverlayService();
  const auto rewards = run.race.RewardsOf(position);
  // Lifts the visibility block alone: the counter shows the coins arriving but still takes no
  // taps.
  counter.VisibilityBlocker.Unblock(this);

  const auto popup = co_await _screens->LoadScreenAssetAsync<RaceWinScreenView>(
      RaceWinPopupKey, ScreenLocation::PopupContainer);
  if (!popup) throw std::runtime_error("The race's prize popup can't be loaded.");
  co_await popup->PlayShowAnimationAsync(position, rewards);
  // The chest goes once the popup has appeared, so that it seems to have moved there.
  run.view->DisableChestByPosition(position);
  co_await popup->PlayWinPopupAnimationAsync(position);
  const auto coins = std::ranges::find(rewards, RewardType::GameCurrency, &RewardData::rewardType);
  // The coins fly over the screen the flow was started from, not over the race screen.
  if (coins != rewards.end()) co_await counter.AnimateFlyOverScreen(run.context.screen, coins->rewardAmount);
  co_await popup->PlayHideAnimationAsync();
  counter.VisibilityBlocker.Block(this);
}

}  // namespace Tilvane
