/*
 * Joins BooksService, which changes the player's record, with LibraryDataProvider, which is only
 * read here. It keeps no state, so both objects must outlive it.
 */
#pragma once

#include "Features/Meta/Books/BooksService.h"
#include "Features/Meta/Books/LibraryDataProvider.h"

namespace Tilvane {

// What the main menu needs of the books.
class BooksFacade {
 public:
  BooksFacade(BooksService& books, const LibraryDataProvider& library) : _books(books), _library(library) {}

  bool IsBookActive() const { return _books.IsBookActive(); }
  bool HasActiveBookProgress() const { return _books.HasEarnedBookProgress(); }
  BookCoverViewArgs ActiveBook() const { return _books.ActiveBook(); }
  bool IsStartPopupAvailable() const { return _books.IsStartPopupAvailable(); }
  // Needs both checks, since LibraryDataProvider ignores the feature's switch.
  bool IsLibraryAvailable() const { return _library.HasUnlockedBooks() && _books.IsEnabled(); }
  bool IsRewardAvailable() const { return _library.IsRewardAvailable(); }

  void SetStartPopupShown() { _books.SetStartPopupShown(); }

  void TryActivateNextBook() {
    // Without this, the following book would replace the active one and its progress would be
    // lost.
    if (IsBookActive()) return;
    if (const auto next = _books.IsNextBooksAvailable()) _books.TryActivateBook(*next);
  }

 private:
  BooksService& _books;
  const LibraryDataProvider& _library;
};

}  // namespace Tilvane
