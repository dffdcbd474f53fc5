#pragma once

#include <string>

#include "Engine/Async/Task.h"
#include "Engine/Scene/Component.h"
#include "Engine/Templates/Attributes.h"
#include "Features/Meta/Books/BookViewArgs.h"

namespace Tilvane {

class BooksDatabase;

// A book's cover, title and progress, in the menu and on the win screen. The template gives the layout, with
// the parts "book-cover", "book-title", "book-bar" and "book-pages".
class BookCoverView : public Engine::Component {
 public:
  explicit BookCoverView(const BooksDatabase& database) : _database(database) {}

  // pageText="Book_PageOf" shows that text with both numbers, in place of "7/12".
  void ReadTemplate(const Engine::Attributes& attributes) { _pageText = attributes.Text("pageText"); }

  // Stays invisible, and returns false, when the content has no such book. With prepareForAnimation it shows
  // one level less until AnimateIncrementation.
  bool Init(const BookCoverViewArgs& args, bool prepareForAnimation);

  Engine::Task<> AnimateIncrementation();
  Engine::Task<> AnimateGlare();  // needs the parts "glare" and "book-sparkles"
  Engine::Task<> AnimateCoverOut();
  Engine::Task<> AnimateCoverIn();

 private:
  void ShowPages(int progress);
  float FillOf(int progress) const { return static_cast<float>(progress) / static_cast<float>(_args.price); }

  const BooksDatabase& _database;
  BookCoverViewArgs _args;
  std::string _pageText;
};

}  // namespace Tilvane
