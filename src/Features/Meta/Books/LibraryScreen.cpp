/*
 * Builds the library's shelves from templates and passes taps on as signals, leaving all decisions
 * to the subscriber. Init sets the total and shelves the books one by one; each is created as a
 * LibraryBookItemView, whose click is forwarded through BookClicked.
 */
#include "Features/Meta/Books/LibraryScreen.h"

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Meta/Books/LibraryDataProvider.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

namespace {

constexpr int SecondRowStartBookNumber = 3;
// The third book opens the second row, so a shelf holds two.
constexpr int BooksPerShelf = SecondRowStartBookNumber - 1;
constexpr std::string_view TotalReplaceString = "{X}";

std::string TotalLabel(int total) {
  std::string text = GetLocalizedString("Total_with_count");
  // Replaces each placeholder: with a total of 12, "{X} of {X}" becomes "12 of 12". The digits put
  // in can't contain the placeholder, so the loop ends.
  for (std::size_t at = 0; (at = text.find(TotalReplaceString, at)) != text.npos;) {
    text.replace(at, TotalReplaceString.size(), std::to_string(total));
  }
  return text;
}

}  // namespace

void LibraryBookItemView::Init(const BookInfo& book) {
  LocalizeText(Object().Get<Engine::Label>("title"), book.TitleId());
  Object().Get<Engine::Image>("cover").SetAddress(book.Cover());
  // The closure keeps its own copy of the id, as the book passed in may not outlive this call.
  _click = Object().Find<Engine::Button>()->Clicked.Subscribe([this, id = book.id] { Clicked(id); });
}

void LibraryScreen::PostAwake() {
  Object().SetAlpha(0);
  OnClick("exit", [this] { ExitClicked(); });
  OnClick("prize", [this] { RewardClicked(); });
}

void LibraryScreen::Init(const std::vector<BookInfo>& books, int total) {
  Object().Get<Engine::Label>("total").SetText(TotalLabel(total));
  for (const BookInfo& book : books) Shelve(book);
  // The newest books are on the last shelf.
  Object().Get<Engine::Scroll>("scroll").SetPosition(total < SecondRowStartBookNumber ? 0 : 1);
  Object().SetAlpha(1);
}

void LibraryScreen::Shelve(const BookInfo& book) {
  Engine::SceneObject& shelves = Object().Get("shelves");
  // The number of subscriptions is also the number of books shelved so far. A new shelf is made at
  // 0, 2, 4 and so on, so five books take three shelves. It must come first, as the item goes onto
  // the last shelf.
  if (_bookClicks.size() % BooksPerShelf == 0) _templates.Create("LibraryShelf", shelves);
  Engine::SceneObject& object = _templates.Create("LibraryBookItem", shelves.Children().back()->Get("books"));
  // CoverOf finds the book by this name.
  object.Rename(book.id);
  auto& item = *object.Find<LibraryBookItemView>();
  item.Init(book);
  _bookClicks.push_back(item.Clicked.Subscribe([this](const std::string& id) { BookClicked(id); }));
}

void LibraryScreen::SetRewardButtonState(bool isVisible, bool isRewardAvailable, int currentBooksCount) {
  auto& button = Object().Get<Engine::Button>("prize");
  button.Object().SetActive(isVisible);
  // A hidden button keeps its former label and marks.
  if (!isVisible) return;
  button.SetInteractable(isRewardAvailable);
  Object().Get("prize-due").SetActive(isRewardAvailable);
  Object()
      .Get<Engine::Label>("prize-progress")
      .SetText(Engine::Fill("{0}/{1}", currentBooksCount, LibraryDataProvider::RewardBooksRequired));
}

void LibraryScreen::ShowSample(Velmora::IFactory& factory) {
  const std::vector<BookInfo> books = factory.Create<BooksDatabase>()->Books();
  Init(books, static_cast<int>(books.size()));
  SetRewardButtonState(true, true, LibraryDataProvider::RewardBooksRequired);
}

}  // namespace Tilvane
