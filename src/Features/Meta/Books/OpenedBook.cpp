/*
 * Fills a book's popup and fits its panel to the texts, then can fly the cover in from the shelf.
 * Init sets texts and picture before it measures them. ZoomFrom relies on that result and moves a
 * separate picture while both real covers are hidden.
 */
#include "Features/Meta/Books/OpenedBook.h"

#include <algorithm>

#include "Engine/Widgets/Image.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/PictureZoom.h"
#include "Features/Meta/Books/BooksDatabase.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

namespace {

constexpr float MaxTextsHeight = 758;  // keeps the panel within 1610
// Added to the width of the section's name: a name 200 wide gives a pennant of 312.
constexpr float PennantMargins = 44 + 68;

}  // namespace

void OpenedBook::PostAwake() {
  AnswerOnClick("claim", BookAnswer::Collect);
  AnswerOnClick("back", BookAnswer::Back);
}

void OpenedBook::Init(const BookInfo& book, bool isClaiming) {
  const std::pair<const char*, std::string> texts[] = {
      {"title", book.TitleId()},
      {"author", book.AuthorId()},
      {"desc", book.DescId()},
      {"why", book.WhyId()},
      {"section", BookExtensions::ToLocalizedSection(book.section)}};
  for (const auto& [label, key] : texts) LocalizeText(Object().Get<Engine::Label>(label), key);
  Object().Get<Engine::Image>("cover").SetAddress(book.Cover());
  // Just one of the two buttons shows, so the popup offers either Collect or Back.
  Object().Get("claim").SetActive(isClaiming);
  Object().Get("back").SetActive(!isClaiming);
  FitToTexts();
}

void OpenedBook::FitToTexts() {
  // The texts have just changed, so their sizes are valid only after a layout.
  Object().LayOutNow();
  Engine::SceneObject& pennant = Object().Get("section-pennant");
  pennant.SetSize({Object().Get("section").PreferredSize().x + PennantMargins, pennant.Size().y});

  const Engine::Vec2 texts = Object().Get("text-column").Size();
  // A column 900 high is cut to 758 and gets the gradient that hints at more text; one of 500
  // keeps its height and has none.
  Object().Get("texts").SetSize({texts.x, std::min(texts.y, MaxTextsHeight)});
  Object().Get("bottom-gradient").SetActive(texts.y > MaxTextsHeight);
  Object().LayOutNow();  // gives the panel its height; the next layout places its parts
}

void OpenedBook::InitSample(Velmora::IFactory& factory, bool isClaiming) {
  // Throws std::out_of_range if the list of books is empty.
  Init(factory.Create<BooksDatabase>()->Books().at(0), isClaiming);
}

Engine::Task<> LibrarySingleBookViewScreen::ZoomFrom(Engine::SceneObject& shelvedCover) {
  auto& zoom = Object().Get<PictureZoom>("zoom");
  auto& cover = Object().Get<Engine::Image>("cover");
  auto& flying = Object().Get<Engine::Image>("zoomed");
  const auto setFlying = [&](bool isFlying) {
    flying.Object().SetActive(isFlying);
    // Made transparent and not inactive, so that both covers keep their places in the layout;
    // their rectangles are read right after this.
    for (Engine::SceneObject* place : {&shelvedCover, &cover.Object()}) place->SetAlpha(isFlying ? 0 : 1);
    isFlying ? InteractivityBlocker.Block(this) : InteractivityBlocker.Unblock(this);
  };
  flying.SetAddress(cover.Address());
  // Places the parts in the panel that Init has resized; the flight would otherwise aim at an
  // outdated place.
  Object().LayOutNow();
  setFlying(true);
  co_await zoom.ZoomIn(shelvedCover.CanvasRect(), cover.Object().CanvasRect());
  setFlying(false);
}

}  // namespace Tilvane
