/*
 * Turns one won level into changes of progress, race, book, league, streak and coins. Count clears
 * the last report, bundles it with the level and board in a Win, and runs the rows of Changes()
 * that apply to the level's type, top to bottom. Steps hand results on through the report, so a
 * step that reads a field must stand below the one that fills it. DoubleLastWin later pays from
 * the same stored report.
 */
#include "Features/Modes/WinCount/WinCounter.h"

#include <algorithm>
#include <utility>

#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BooksService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Meta/Race/RaceService.h"
#include "Features/Meta/Streak/StreakAnalyticsTracker.h"
#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Modes/WinCount/WinStatsService.h"
#include "Features/Modes/WinCount/WinStep.h"
#include "Features/Puzzle/Board/BoardModel.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

namespace {

struct Win {
  const CoreStatePayload& level;
  const BoardModel& board;
  WinReport& report;
};

struct CollectKeys {
  IChestQuestService& chestQuest;

  void Run(Win& win) const {
    // One collected key is enough: the amount comes from the service, not from how many keys the
    // board has marked.
    if (std::ranges::any_of(win.board.Specials().keys, &ChestQuestKey::collected)) {
      chestQuest.LevelCompleted(chestQuest.KeysAmountForLevel());
    }
  }
};

struct AdvanceDefaultLevel {
  UserDataProvider& user;

  void Run(Win&) const { user.UpdateLevelId(); }
};

struct AdvanceDailyStage {
  DailyChallengeManager& daily;

  void Run(Win& win) const { daily.UpdateProgressByDate(win.level.dailyDate, win.level.stage); }
};

struct AdvancePictureLevel {
  PictureLevelServiceProxy& pictureLevels;

  void Run(Win&) const { pictureLevels->IncrementLevel(); }
};

struct AdvanceEventLevel {
  EventsService& events;

  void Run(Win& win) const {
    events.Persistent.IncrementStage(win.level.levelNumber,
                                     events.LevelContainer.GetLoadedLevel().StagesNum());
    win.report.completedEventPart = events.EventRewardProcessor.TrySettleCurrentPart();
  }
};

struct CountTowardsSegmentUpdate {
  UserDataProvider& user;

  void Run(Win&) const { user.IncrementLevelsCompletedTillSegmentUpdate(); }
};

struct AdvanceRace {
  RaceServiceProxy& race;

  void Run(Win&) const {
    race->IncreaseRaceLevelCompleted();
    race->IncreaseRaceLevelCompletedForStart();
  }
};

struct FillBook {
  BooksService& books;

  void Run(Win& win) const {
    books.IncrementProgress();
    // Read after this win's progress and before the book can be completed, so that the report
    // holds the book this level filled.
    win.report.book = books.ActiveBook();
    win.report.isBookCompleted = books.IsActiveBookReadyToBeComplete() && books.TryCompleteActiveBook();
  }
};

struct EarnLeagueStars {
  LeagueService& league;

  void Run(Win&) const { league.IncreaseWinCounter(); }
};

struct FeedStreak {
  StreakFacade& streak;
  const StreakAnalyticsTracker& analytics;

  void Run(Win& win) const {
    // Taken before CountWin, or the finish event would describe a streak that already includes
    // this win.
    win.report.streakBeforeWin = analytics.Describe();
    win.report.streak = streak.CountWin();
  }
};

struct DrawWinStats {
  WinStatsService& winStats;

  void Run(Win& win) const { win.report.stats = winStats.GenerateWinStats(); }
};

void Pay(CurrencyService& currency, WinReport& report) {
  // Assigned, not added: after DoubleLastWin has paid a second time, the report still holds the
  // amount of one payment.
  report.coins = currency.Levels().GetCurrencyForTier(report.stats.tierIndex);
  currency.Core().AddFromLevel(report.coins);
}

struct PayCoins {
  CurrencyService& currency;

  void Run(Win& win) const { Pay(currency, win.report); }
};

using Change = WinStep<Win, void>;

// What a win changes, in order. A feature adds a step above, its row here, and to WinReport what the win
// screen shows of it.
std::vector<Change> Changes() {
  // PayCoins must stay below DrawWinStats: above it, the tier would still be the cleared report's
  // 0 for every win.
  return {
      Change::Of<CollectKeys>({LevelType::Default}),
      Change::Of<AdvanceDefaultLevel>({LevelType::Default}),
      Change::Of<AdvanceDailyStage>({LevelType::Daily}),
      Change::Of<AdvancePictureLevel>({LevelType::Picture}),
      Change::Of<AdvanceEventLevel>({LevelType::Events}),
      Change::Of<CountTowardsSegmentUpdate>({LevelType::Default, LevelType::Daily, LevelType::Events}),
      Change::Of<AdvanceRace>(),
      Change::Of<FillBook>({LevelType::Default}),
      Change::Of<EarnLeagueStars>(),
      Change::Of<DrawWinStats>(),
      Change::Of<PayCoins>(),
      Change::Of<FeedStreak>({LevelType::Default}),
  };
}

}  // namespace

const WinReport& WinCounter::Count(const CoreStatePayload& level, const BoardModel& board) {
  // Resets isDoubled too, so the new win can be doubled. A reference returned for the previous win
  // now shows this one.
  _lastWin = {};
  Win win{level, board, _lastWin};
  for (const Change& change : Changes()) {
    if (!change.AppliesTo(level.levelType)) continue;
    // What a step did before it threw stays done. If DrawWinStats throws, PayCoins still runs and
    // pays tier 0.
    try {
      change.run(_factory, win);
    } catch (...) {
      // The player still gets the rest.
      Logger().Error(std::current_exception(), "{0} failed to count a win", change.name);
    }
  }
  _user.Save();
  return _lastWin;
}

void WinCounter::DoubleLastWin() {
  // The flag is set before anything is paid, so a second call leaves here even if the first one
  // threw midway.
  if (std::exchange(_lastWin.isDoubled, true)) return;
  _league.IncreaseRewardedLevelCounter();
  Pay(_currency, _lastWin);
}

}  // namespace Tilvane
