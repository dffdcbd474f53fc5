#pragma once

#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Features/Meta/Books/BookViewArgs.h"

namespace Tilvane {

class BookCollectPresenter;
class BooksAnalyticsSender;
class BooksDatabase;
class BooksDataConfigProvider;
class UserDataProvider;
namespace Record {
struct BooksData;
}

// One book at a time is active and fills with won levels. While the feature is switched off there is no
// active book, and the record keeps its values. Every change saves the player's record.
class BooksService {
 public:
  BooksService(BooksDataConfigProvider& config, UserDataProvider& user, const BooksDatabase& database,
               BookCollectPresenter& presenter, BooksAnalyticsSender& analytics)
      : _config(config), _user(user), _database(database), _presenter(presenter), _analytics(analytics) {}

  bool IsEnabled() const;
  bool IsBookActive() const { return !ActiveBookId().empty(); }
  std::string ActiveBookId() const;
  int ActiveBookPrice() const;  // in won levels; it rises with the number of completed books
  int ActiveBookProgress() const;
  BookCoverViewArgs ActiveBook() const { return {ActiveBookId(), ActiveBookProgress(), ActiveBookPrice()}; }
  bool IsActiveBookReadyToBeComplete() const;
  bool IsStartPopupAvailable() const;
  bool HasNewBooksInLibrary() const;
  bool HasEarnedBookProgress() const;
  const BooksDatabase& Database() const { return _database; }

  // The book after the active one or, when none is active, the first that isn't completed.
  std::optional<std::string> IsNextBooksAvailable() const;

  void SetStartPopupShown();
  void IncrementProgress();
  bool TryActivateBook(const std::string& id);
  bool TryCompleteActiveBook();  // and activates the next

  // Ends when the popup has closed or has failed.
  Engine::Task<> ShowBookViewScreenAndWait(BookViewArgs args);

 private:
  Record::BooksData& Data() const;
  void SetActiveBook(std::string id);

  BooksDataConfigProvider& _config;
  UserDataProvider& _user;
  const BooksDatabase& _database;
  BookCollectPresenter& _presenter;
  BooksAnalyticsSender& _analytics;
};

}  // namespace Tilvane
