#pragma once

#include "Engine/Core/Holds.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Meta/Books/BookViewArgs.h"

namespace Tilvane {

class BookCollectView;
class BooksAnalyticsSender;
class BooksDatabase;

// Opens a completed book through a growing circle.
class BookCollectPresenter {
 public:
  struct Reveal {
    Velmora::IAssetsLoaderService& assets;
    Velmora::IMemoryContextRoot& memory;
    ISfxPlayer& sounds;
    IHapticsService& haptics;
  };

  BookCollectPresenter(PopupService& popups, BooksAnalyticsSender& analytics, Reveal& reveal)
      : _popups(popups), _analytics(analytics), _reveal(reveal) {}

  bool IsOpen() const { return _open.IsAny(); }

  // Ends when the popup has closed or has failed; destroying the task closes it. Ends at once while another
  // is open, and for a book that the content lacks.
  Engine::Task<> Open(BookViewArgs args, const BooksDatabase& database);

 private:
  Engine::Task<> RevealThroughCircle(BookCollectView& view);

  PopupService& _popups;
  BooksAnalyticsSender& _analytics;
  Reveal& _reveal;
  Engine::Holds _open;
};

}  // namespace Tilvane
