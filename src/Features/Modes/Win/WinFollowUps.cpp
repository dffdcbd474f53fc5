/*
 * Plays what follows a win as an ordered list of steps: book, chest quest, race, rating or
 * advertisement, streak and banner. RunWinFollowUps goes through the whole list and waits for a
 * free screen before each step. ShowUnseenEarnings goes through the same list but runs only the
 * earned steps, without that wait. Steps share the ShownWin, whose flags keep a full book and a
 * streak from being shown twice, so it must outlive both runs. A step that throws is logged and
 * the next one still runs.
 */
#include "Features/Modes/Win/WinFollowUps.h"

#include "Engine/Loop/Loop.h"
#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"
#include "Features/Meta/Books/BooksService.h"
#include "Features/Meta/Books/WinScreenBooksView.h"
#include "Features/Meta/RateUs/BaseRateUsSystem.h"
#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Modes/Win/WinAds.h"
#include "Features/Modes/Win/WinChestQuest.h"
#include "Features/Modes/Win/WinRace.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Features/Modes/WinCount/WinReport.h"
#include "Features/Modes/WinCount/WinStep.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

using Engine::Task;

namespace {

// The book gains its page. One that is full gleams.
struct HandleBooksAnimation {
  static Task<> Run(ShownWin& win) {
    WinScreenBooksView& view = win.screen.BooksView();
    if (!view.Object().IsActive()) co_return;
    // An unfinished book animates in the view's own scope, and the list goes on at once. Only a
    // full book holds up the steps behind it.
    if (!win.report.isBookCompleted) co_return view.Object().Work().Start(view.AnimateIncrement());

    co_await view.AnimateIncrement();
    // The gleam comes after the flights, so that the two don't overlap.
    co_await win.loop.Until(win.haveFlightsEnded);
    co_await view.AnimateGlare();
  }
};

// A full book opens and makes room for the next.
struct ShowFullBook {
  BooksService& books;
  CurrencyService& coins;

  Task<> Run(ShownWin& win) const {
    WinScreenBooksView& view = win.screen.BooksView();
    if (!win.report.isBookCompleted || !view.Object().IsActive()) co_return;
    // The flag is set before the first wait. If the player leaves while the book is open,
    // ShowUnseenEarnings finds it set and doesn't open the book again.
    if (std::exchange(win.isFullBookShown, true)) co_return;
    // Both blocks last until the coroutine ends, also when a step inside throws, so the screen
    // can't stay locked.
    const auto blocked = Velmora::ScopedBlock(win.screen.InteractivityBlocker, this);
    const auto hiddenCounter = Velmora::ScopedBlock(coins.OverlayService().VisibilityBlocker, this);
    view.Object().Work().Start(view.AnimateCoverOut());
    co_await books.ShowBookViewScreenAndWait({.id = win.report.book.id, .isClaiming = true});
    // The report names the book that was filled, while ActiveBook gives the one to fill next. The
    // cover comes in only after the view has been given that book.
    win.screen.InitBooks(books.ActiveBook());
    view.Object().Work().Start(view.AnimateCoverIn());
  }
};

// These popups can end in a press of the next level button, so they are left out when the win
// leads to the menu.
struct ShowChestQuestPopups {
  WinChestQuest& chestQuest;

  Task<> Run(ShownWin& win) const {
    if (!win.leadsToMenu) co_await chestQuest.ShowDuePopups(win.screen);
  }
};

// Holds back the later steps when the book's step hasn't waited itself, as with an unfinished book
// or a hidden view.
struct WaitForFlights {
  static Task<> Run(ShownWin& win) { co_await win.loop.Until(win.haveFlightsEnded); }
};

struct ShowRace {
  static Task<> Run(ShownWin& win) { return win.race.TryShowRacePopupFlowAsync(win.isScreenFree); }
};

// At most one request to the player per win.
struct AskForRatingOrAdvertise {
  BaseRateUsSystem& rateUs;
  ISpecialOfferService& offers;
  WinAds& ads;
  UserDataProvider& user;

  Task<> Run(ShownWin& win) const {
    const LevelType type = win.level.levelType;
    // A rating dialog that was shown ends the step, so neither the offer nor the interstitial
    // follows.
    if (co_await rateUs.TryToDisplayDialog(user.GetLevelNumberByType(type), user.RandomLevelNum(),
                                           ToAnalytics(type))) {
      co_return;
    }
    const OfferResult offer = co_await offers.TryShowSpecialOfferPopup(OfferType::NoAdsPack, type);
    if (offer == OfferResult::Bought) win.screen.UpdateNoAdsButtonState(false);
    // An offer that was shown but declined also ends the step. The interstitial is left for the
    // case where neither request appeared.
    if (offer != OfferResult::NotShown) co_return;
    co_await ads.TryShowInterstitial(win.beforeWinAdsPlacement, win.level);
  }
};

struct ShowStreak {
  StreakFacade& streak;

  Task<> Run(ShownWin& win) const {
    // The order of the checks matters: without a streak the flag stays untouched, and past this
    // line the report's streak can be read.
    if (!win.report.streak || std::exchange(win.isStreakShown, true)) co_return;
    const auto blocked = Velmora::ScopedBlock(win.screen.InteractivityBlocker, this);
    co_await streak.ShowAfterWinAsync(*win.report.streak);
  }
};

struct ShowBanner {
  IAdsServiceFacade& ads;

  Task<> Run(ShownWin&) const {
    ads.ShowBanner();
    co_return;
  }
};

using Step = WinStep<ShownWin, Task<>>;

struct FollowUp {
  Step step;
  bool isEarned = false;  // shown even to a player who doesn't wait for the rest; must show itself only once
};

// What follows a win, in order. A feature adds a step above and its row here. The player may leave at any
// moment, so a step only shows: whatever the win earns is counted in WinCounter.cpp.
std::vector<FollowUp> FollowUps() {
  return {
      {.step = Step::Of<HandleBooksAnimation>({LevelType::Default})},
      {.step = Step::Of<ShowFullBook>({LevelType::Default}), .isEarned = true},
      {.step = Step::Of<WaitForFlights>({LevelType::Default})},
      {.step = Step::Of<ShowChestQuestPopups>({LevelType::Default}), .isEarned = true},
      {.step = Step::Of<ShowRace>()},
      {.step = Step::Of<AskForRatingOrAdvertise>()},
      {.step = Step::Of<ShowStreak>({LevelType::Default}), .isEarned = true},
      {.step = Step::Of<ShowBanner>()},
  };
}

// Catches everything, so one broken feature doesn't cost the player the steps after it.
Task<> Run(const Step& step, Velmora::IFactory& factory, ShownWin& win) {
  try {
    co_await step.run(factory, win);
  } catch (...) {
    Logger().Error(std::current_exception(), "{0} failed after a win", step.name);
  }
}

}  // namespace

Task<> RunWinFollowUps(Velmora::IFactory& factory, ShownWin& win) {
  // The loop keeps the returned list alive until it ends, so the references to its rows stay valid
  // across the waits.
  for (const auto& [step, isEarned] : FollowUps()) {
    if (!step.AppliesTo(win.level.levelType)) continue;
    // Asked again before each step, because the one before may have left something open. Steps for
    // other level types are passed over without waiting.
    co_await win.loop.Until(win.isScreenFree);
    co_await Run(step, factory, win);
  }
}

// May run after part of the list has already played, so it relies on each earned step to know
// whether it was shown. On a default level it tries the full book, the chest quest and the streak,
// in that order.
Task<> ShowUnseenEarnings(Velmora::IFactory& factory, ShownWin& win) {
  for (const auto& [step, isEarned] : FollowUps()) {
    if (isEarned && step.AppliesTo(win.level.levelType)) co_await Run(step, factory, win);
  }
}

}  // namespace Tilvane
