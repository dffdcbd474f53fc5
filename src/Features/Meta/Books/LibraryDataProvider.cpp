/*
 * Works out the library's contents and the prize from the completed ids in the player's record,
 * looking up the details in BooksDatabase.
 */
#include "Features/Meta/Books/LibraryDataProvider.h"

#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

int LibraryDataProvider::UnlockedBooksCount() const {
  return static_cast<int>(_user.UserData().booksData.completedBooks.size());
}

std::vector<BookInfo> LibraryDataProvider::GetUnlockedBooks() const {
  std::vector<BookInfo> books;
  for (const std::string& id : _user.UserData().booksData.completedBooks) {
    // Ids without a book are skipped, so the list can be shorter than UnlockedBooksCount.
    if (const BookInfo* book = _database.TryGetBookInfo(id)) books.push_back(*book);
  }
  return books;
}

const BookInfo* LibraryDataProvider::TryGetUnlockedBook(const std::string& bookId) const {
  const bool isCompleted = std::ranges::count(_user.UserData().booksData.completedBooks, bookId) > 0;
  return isCompleted ? _database.TryGetBookInfo(bookId) : nullptr;
}

int LibraryDataProvider::RewardProgress() const {
  const int unlocked = UnlockedBooksCount();
  // The clamp keeps the result from 0 to unlocked: 5 completed and 3 claimed give 2, while 5 and a
  // stored 9 give 0.
  return unlocked - std::clamp(_user.UserData().booksData.rewardClaimedBooksCount, 0, unlocked);
}

void LibraryDataProvider::MarkRewardClaimed() {
  _user.UserData().booksData.rewardClaimedBooksCount = UnlockedBooksCount();
  _user.Save();
}

}  // namespace Tilvane
