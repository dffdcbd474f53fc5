#pragma once

#include "Features/Meta/Books/BookCoverView.h"

namespace Tilvane {

// The book on the main menu's card.
class MainMenuBooksView : public BookCoverView {
 public:
  using BookCoverView::BookCoverView;

  bool Init(const BookCoverViewArgs& args) { return BookCoverView::Init(args, false); }
};

}  // namespace Tilvane
