#pragma once

#include <algorithm>
#include <vector>

#include "Features/Meta/Books/BooksDatabase.h"

namespace Tilvane {

class UserDataProvider;

// The completed books and the prize for them. A completed book that the content no longer has still counts.
class LibraryDataProvider {
 public:
  static constexpr int RewardBooksRequired = 3;

  LibraryDataProvider(UserDataProvider& user, const BooksDatabase& database)
      : _user(user), _database(database) {}

  int UnlockedBooksCount() const;
  bool HasUnlockedBooks() const { return UnlockedBooksCount() > 0; }
  std::vector<BookInfo> GetUnlockedBooks() const;  // in the order of completion
  const BookInfo* TryGetUnlockedBook(const std::string& bookId) const;

  int RewardProgress() const;  // books completed since the last prize
  int RewardProgressDisplay() const { return std::min(RewardProgress(), RewardBooksRequired); }
  bool IsRewardAvailable() const { return RewardProgress() >= RewardBooksRequired; }
  void MarkRewardClaimed();  // for all waiting books, however many

 private:
  UserDataProvider& _user;
  const BooksDatabase& _database;
};

}  // namespace Tilvane
