#pragma once

#include <string>
#include <vector>

#include "Engine/Templates/Templates.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Meta/Books/BooksDatabase.h"

namespace Tilvane {

// A book on its shelf.
class LibraryBookItemView : public Engine::Component {
 public:
  void Init(const BookInfo& book);

  Engine::Signal<const std::string&> Clicked;  // with the book's id

 private:
  Engine::Connection _click;
};

// The completed books on their shelves, and the prize button. It is transparent until Init.
class LibraryScreen : public UIScreen {
 public:
  explicit LibraryScreen(Engine::Templates& templates) : _templates(templates) {}

  // Call it once. The total includes books that the content no longer has.
  void Init(const std::vector<BookInfo>& books, int total);
  void SetRewardButtonState(bool isVisible, bool isRewardAvailable, int currentBooksCount);
  Engine::SceneObject& CoverOf(const std::string& bookId) const { return Object().Get(bookId).Get("cover"); }

  Engine::Signal<> ExitClicked, RewardClicked;
  Engine::Signal<const std::string&> BookClicked;

  void ShowSample(Velmora::IFactory& factory) override;

 private:
  void PostAwake() override;
  void Shelve(const BookInfo& book);

  Engine::Templates& _templates;
  std::vector<Engine::Connection> _bookClicks;
};

}  // namespace Tilvane
