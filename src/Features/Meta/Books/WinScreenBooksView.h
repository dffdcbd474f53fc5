#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Features/Meta/Books/BookCoverView.h"

namespace Tilvane {

// The card that takes the trophy's place on the win screen while a book is being filled.
class WinScreenBooksView : public Engine::Component {
 public:
  // False when there is no such book to show.
  bool Init(const BookCoverViewArgs& args) {
    Object().Get("page-won").SetActive(args.progress > 0);
    return Cover().Init(args, true);
  }

  void SetCompleteLevelVisible(bool isVisible) { Object().Get("book-level-completed").SetActive(isVisible); }
  Engine::Task<> AnimateIncrement() { return Cover().AnimateIncrementation(); }
  Engine::Task<> AnimateGlare() { return Cover().AnimateGlare(); }
  Engine::Task<> AnimateCoverOut() { return Cover().AnimateCoverOut(); }
  Engine::Task<> AnimateCoverIn() { return Cover().AnimateCoverIn(); }

 private:
  BookCoverView& Cover() const { return Object().Get<BookCoverView>("book"); }
};

}  // namespace Tilvane
