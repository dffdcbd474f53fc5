/*
 * Turns what happens on the books' screens into analytics events. Showings and clicks go to the UI
 * sender, built from shared helpers so that the events of one screen carry the same name and
 * placement, while the coins from the library go to the item sender.
 */
#include "Features/Meta/Books/BooksAnalyticsSender.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

using namespace BooksAnalyticsConstants;

namespace {

// Shared by the showing and the collect action, which analytics can match only while both have the
// same name and placement.
ScreenEvent CollectPopupEvent() { return {.name = WinMeta, .placement = AnalyticsConstants::Win}; }

// The parameters are optional: the book amount goes with a showing, the book's id with a click,
// and nothing with the prize.
ScreenEvent LibraryEvent(AnalyticsParams parameters = {}) {
  return {.name = Library,
          .placement = AnalyticsConstants::MainKey,
          .additionalParameters = std::move(parameters)};
}

}  // namespace

void BooksAnalyticsSender::SendWinMetaScreenShow() { _screens.SendScreenShowEvent(CollectPopupEvent()); }

void BooksAnalyticsSender::SendWinMetaCollect() {
  _screens.SendScreenActionEvent(CollectPopupEvent(), ActionCollect);
}

void BooksAnalyticsSender::SendLibraryScreenShow(int bookAmount) {
  _screens.SendScreenShowEvent(LibraryEvent({{BookAmountKey, bookAmount}}));
}

void BooksAnalyticsSender::SendLibraryBookClick(const std::string& bookId) {
  _screens.SendScreenActionEvent(LibraryEvent({{BookName, bookId}}), ActionBookClick);
}

// Here the library is the placement and not the name, since a book is opened from there.
void BooksAnalyticsSender::SendBookScreenShow(const std::string& bookId) {
  _screens.SendScreenShowEvent(
      {.name = BookScreen, .placement = Library, .additionalParameters = {{BookName, bookId}}});
}

void BooksAnalyticsSender::SendLibraryGetPrize() {
  _screens.SendScreenActionEvent(LibraryEvent(), ActionGetPrize);
}

// Reads the balance at the time of the call. With 100 coins before and a reward of 50, a call
// after the coins were added reports a current count of 150 and an added count of 50.
void BooksAnalyticsSender::SendLibraryRewardCollected(int rewardAmount) {
  _items.SendGetBooster({.isFree = true,
                         .collectedType = Library,
                         .currentCount = _user.UserData().currencyData.balance.BalanceFree(),
                         .addedCount = rewardAmount,
                         .levelNum = _user.GetLevelNumberByType(LevelType::Default),
                         .placement = LibraryPrize,
                         .itemName = AnalyticsConstants::Coins});
}

}  // namespace Tilvane
