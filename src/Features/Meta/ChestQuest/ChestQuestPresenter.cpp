/*
 * Shows the quest's popups one after another as coroutines, with the screen below blocked
 * meanwhile. What to show is decided by the marks in the quest's record, and each mark is cleared
 * through the service. The quest popup first banks the keys, then takes its content from the
 * record, and pays the chest while it opens. Its coins fly over the screen once the popup has been
 * answered.
 */
#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Popups/SingleButtonPopup.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ChestQuest/ChestQuestAnalytics.h"
#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/ChestQuest/ChestQuestViews.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

namespace Tilvane {

using Engine::Task;

namespace {

// A popup that fades out lets touches through, and the next may follow it.
Velmora::Disposable Block(UIScreen& screen, const void* source) {
  screen.InteractivityBlocker.Block(source);
  // The screen may be gone by the time an awaited popup ends, so the weak handle is checked before
  // the reference is used. `source` is only a key, and both callers pass the address of an object
  // in their own coroutine frame.
  return Velmora::Disposable([&screen, source, alive = screen.Object().Weak()] {
    if (!alive.expired()) screen.InteractivityBlocker.Unblock(source);
  });
}

const char* PlayActionOf(const ChestQuestPopupArgs& args) {
  if (args.isCompleted) return AnalyticsConstants::ActionClose;
  return args.isLevelInProgress ? AnalyticsConstants::ActionContinue : AnalyticsConstants::ActionPlay;
}

}  // namespace

Task<bool> ChestQuestPresenter::TryShowChestQuestPopups(UIScreen& screen) {
  if (!_quest.IsEnabled()) co_return false;
  if (_quest.Data().requiredQuestLosePopup) {
    // Cleared before the wait, so that another call made while the popup is open doesn't show it
    // again.
    _quest.MarkLosePopupShown();
    co_await ShowNotice(screen, "ChestQuestLosePopup", ChestQuestAnalyticsConstants::LosePopup);
  }
  // Due even when no quest is running now. The mark is cleared by OpenChest and not here, so it
  // stays set if the popup fails to load.
  if (_quest.Data().requiredQuestWinPopup) co_await ShowChestQuestPopup(screen, Opening::PreviousResult);

  // Asked only now, since the quest may have ended while the popups above were open.
  if (!_quest.IsQuestAvailable()) co_return false;
  // Before the return below, so that the keys are banked even when no popup is due.
  _quest.SaveKeys();
  if (!_quest.Data().requiredQuestStartPopup) co_return false;
  _quest.MarkStartPopupShown();
  co_await ShowNotice(screen, "ChestQuestStartPopup", ChestQuestAnalyticsConstants::StartPopup);
  co_return co_await ShowChestQuestPopup(screen, Opening::AtStart);
}

Task<bool> ChestQuestPresenter::OpenFromWidget(UIScreen& screen) {
  // The quest may have ended since the widget was drawn.
  if (!_quest.IsQuestAvailable()) co_return false;
  // No level has keys before the quest is announced, and a race may have held that back.
  if (_quest.Data().requiredQuestStartPopup) co_return co_await TryShowChestQuestPopups(screen);
  co_return co_await ShowChestQuestPopup(screen, Opening::ByTap);
}

Task<> ChestQuestPresenter::ShowNotice(UIScreen& screen, std::string address, std::string popupName) {
  const Velmora::Disposable blocked = Block(screen, &address);
  co_await _popups.Show<SingleButtonPopup>({.address = address,
                                            .haptics = HapticsType::LightImpact,
                                            .analytics = _analytics.PopupEventOf(std::move(popupName), true),
                                            .actions = {{"mainButton", AnalyticsConstants::ActionClose}}});
}

Task<bool> ChestQuestPresenter::ShowChestQuestPopup(UIScreen& screen, Opening opening) {
  const bool isPreviousResult = opening == Opening::PreviousResult;
  // Before the arguments are built: with a goal of 10, 8 saved and 2 collected keys would
  // otherwise show as 8, and the quest as unfinished.
  _quest.SaveKeys();
  const ChestQuestPopupArgs args = GetPopupArgs(isPreviousResult);
  const Velmora::Disposable blocked = Block(screen, &args);

  // Lives in this frame, because OpenChest writes it by reference while the popup is awaited. It
  // stays 0 if the chest was already opened or holds no coins.
  int paidCoins = 0;
  const auto answer = co_await _popups.Show<ChestQuestPopup>(
      {.address = "ChestQuestPopup",
       .haptics = HapticsType::LightImpact,
       .analytics =
           _analytics.PopupEventOf(ChestQuestAnalyticsConstants::QuestPopup, opening != Opening::ByTap),
       .actions = {{"closeButton", AnalyticsConstants::ActionClose}, {"playButton", PlayActionOf(args)}}},
      [&](ChestQuestPopup& popup) {
        // The content is set before the payment. `args` was built earlier still, so it shows the
        // chest as it was before opening.
        popup.Initialize(args);
        return OpenChest(isPreviousResult, paidCoins);
      });
  co_await _coins.OverlayService().AnimateFlyOverScreen(&screen, paidCoins);
  co_return answer == PlayerClickType::Continue;
}

ChestQuestPopupArgs ChestQuestPresenter::GetPopupArgs(bool isPreviousResult) const {
  const Record::ChestQuestData& data = _quest.Data();
  const Record::LevelData& level = *_user.UserData().defaultLevelData;
  // A level that was opened but has no completed category yet counts as a new one.
  const bool isInProgress = _loader.HasLevelProgressDefault() && level.CompletedTotalCategoryCount() > 0 &&
                            !level.IsLevelComplete();
  const auto [hints, coins] = _quest.ChestOf(isPreviousResult);
  // A previous result has no end date, and is always complete: the date and the saved keys in the
  // record may already belong to the next quest.
  return {.playLabel = _playButtons.CreatePlayButtonSetupContainer(isInProgress).playLevelText,
          .isLevelInProgress = isInProgress,
          .goalKeys = data.averageKeysCount,
          .savedKeys = data.savedKeysCount,
          .endDate = isPreviousResult ? Velmora::DateTime() : data.EndDate(),
          .isCompleted = isPreviousResult || data.IsQuestCompleted(),
          .hints = hints,
          .coins = coins};
}

// A task, so that the payment follows the popup's show event and a popup that can't be loaded pays nothing.
Task<> ChestQuestPresenter::OpenChest(bool isPreviousResult, int& paidCoins) {
  const auto paid = _quest.OpenChest(isPreviousResult);
  // The chest is not due or was paid before, so the popup opens without a payment or a sound.
  if (!paid) co_return;
  paidCoins = paid->coins;
  _sounds.Play(SfxPresetId::WinScreenOpened);
}

}  // namespace Tilvane
