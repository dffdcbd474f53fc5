/*
 * Runs the cycle of the active book: it is activated with no progress, gains one point per
 * IncrementProgress, and is completed, which activates the next. The state lives in the player's
 * record behind Data(), and the service itself caches nothing. With the feature off the getters
 * report no active book, so the methods that change progress need to test only IsBookActive.
 */
#include "Features/Meta/Books/BooksService.h"

#include <algorithm>
#include <climits>
#include <cstdint>

#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Books/BookCollectPresenter.h"
#include "Features/Meta/Books/BooksAnalyticsSender.h"
#include "Features/Meta/Books/BooksDataConfigProvider.h"
#include "Features/Meta/Books/BooksDatabase.h"

namespace Tilvane {

namespace {

constexpr int BasePriceDefault = 5;
constexpr int BookPriceThreshold1 = 20, BookPriceMultiplier2 = 2;
constexpr int BookPriceThreshold2 = 110, BookPriceMultiplier3 = 3;

// The factor by which the price grows: 1 for 0 to 19 completed books, 2 for 20 to 109, and 3 from
// 110 on.
int PriceMultiplier(std::size_t completedBooks) {
  if (completedBooks < BookPriceThreshold1) return 1;
  return completedBooks < BookPriceThreshold2 ? BookPriceMultiplier2 : BookPriceMultiplier3;
}

}  // namespace

Record::BooksData& BooksService::Data() const { return _user.UserData().booksData; }

bool BooksService::IsEnabled() const { return _config.IsEnabled(); }
std::string BooksService::ActiveBookId() const { return IsEnabled() ? Data().activeBookId : ""; }
int BooksService::ActiveBookProgress() const { return IsEnabled() ? Data().activeBookProgress : 0; }
bool BooksService::HasNewBooksInLibrary() const { return IsEnabled() && Data().hasNewBooksInLibrary; }
bool BooksService::HasEarnedBookProgress() const { return IsEnabled() && Data().hasEarnedBookProgress; }

int BooksService::ActiveBookPrice() const {
  // No progress can pay for a book while the feature is off.
  if (!IsEnabled()) return INT_MAX;
  // A configured price below 1 gives way to the default, as a book must cost at least one level.
  // The 64-bit type lets the product pass INT_MAX before it is cut down. With a price of 5 and 25
  // completed books the result is 5 * 2 = 10.
  const std::int64_t base = _config.Config().price >= 1 ? _config.Config().price : BasePriceDefault;
  return static_cast<int>(
      std::min<std::int64_t>(base * PriceMultiplier(Data().completedBooks.size()), INT_MAX));
}

bool BooksService::IsActiveBookReadyToBeComplete() const {
  return IsBookActive() && ActiveBookProgress() >= ActiveBookPrice();
}

bool BooksService::IsStartPopupAvailable() const {
  return IsEnabled() && !Data().isStartPopupShown && !Data().completedBooks.empty();
}

std::optional<std::string> BooksService::IsNextBooksAvailable() const {
  if (!IsEnabled()) return {};
  const std::vector<BookInfo>& books = _database.Books();
  const auto isOpen = [this](const BookInfo& book) {
    return std::ranges::count(Data().completedBooks, book.id) == 0;
  };
  // With books A, B and C and B active, this gives C even if A isn't completed; A gets its turn
  // once no book is active. When the active book is missing from the content, find gives the end,
  // next stays there, and the result is empty.
  const auto next =
      IsBookActive()
          ? std::ranges::next(std::ranges::find(books, ActiveBookId(), &BookInfo::id), 1, books.end())
          : std::ranges::find_if(books, isOpen);
  if (next == books.end()) return {};
  return next->id;
}

void BooksService::SetStartPopupShown() {
  Data().isStartPopupShown = true;
  _user.Save();
}

void BooksService::IncrementProgress() {
  if (!IsBookActive()) return;
  Data().hasEarnedBookProgress = true;
  // Stops at INT_MAX, because a signed overflow is undefined.
  if (Data().activeBookProgress < INT_MAX) ++Data().activeBookProgress;
  _user.Save();
  Logger().Debug("BooksService IncrementProgress {0}-{1}", ActiveBookId(), ActiveBookProgress());
}

// Switching discards the progress of the book that was active. A completed book isn't refused
// here; choosing an open one is the caller's part.
bool BooksService::TryActivateBook(const std::string& id) {
  if (!IsEnabled()) return false;
  if (id == ActiveBookId()) {
    Logger().Error("BooksService tried to activate already activated book {0}", id);
    return false;
  }
  if (!_database.Contains(id)) {
    Logger().Error("BooksService couldn't find specified book in the content {0}", id);
    return false;
  }
  SetActiveBook(id);
  Logger().Debug("BooksService ActivateBook {0}", id);
  return true;
}

bool BooksService::TryCompleteActiveBook() {
  if (!IsBookActive()) return false;
  // Copied before the book joins completedBooks, since the price depends on their number: with a
  // base of 5, the 20th book costs 5, but right after the push the price would read 10.
  const auto [id, progress, price] = ActiveBook();
  // A mismatch is only logged, and the book is completed all the same.
  if (progress > price) {
    Logger().Error("BooksService completes active book, but the progress exceeds the price: {0}>{1}",
                   progress, price);
  } else if (progress < price) {
    Logger().Error("BooksService completes active book, but the progress is below the price: {0}<{1}",
                   progress, price);
  }
  Data().completedBooks.push_back(id);
  Data().hasNewBooksInLibrary = true;

  // The finished book is still the active one here, so the search starts right after it. Both
  // branches lead to SetActiveBook, whose save also stores the completed book.
  if (const auto next = IsNextBooksAvailable()) {
    Logger().Debug("BooksService CompleteActiveBook {0} with next book {1}", progress, *next);
    TryActivateBook(*next);
  } else {
    Logger().Debug("BooksService CompleteActiveBook {0} with no next book", progress);
    SetActiveBook("");
  }
  return true;
}

void BooksService::SetActiveBook(std::string id) {
  Data().activeBookId = std::move(id);
  Data().activeBookProgress = 0;
  _user.Save();
}

Engine::Task<> BooksService::ShowBookViewScreenAndWait(BookViewArgs args) {
  if (!IsEnabled()) co_return;
  _analytics.SendWinMetaScreenShow();
  co_await _presenter.Open(std::move(args), _database);
}

}  // namespace Tilvane
