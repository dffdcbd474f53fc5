/*
 * Leads the player through the pages of a tutorial popup and keeps the demo, the dots and the
 * button text in step. Initialize gives the demo its example before it shows page 1, because
 * ShowPage starts a scene immediately. After that the "next" button drives TurnPage, which moves
 * on by one page or, on the last, answers the popup with Continue.
 */
#include "Features/Puzzle/Tutorials/TutorialScreen.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void TutorialScreen::PostAwake() {
  OnClick("next", [this] { TurnPage(); });
}

void TutorialScreen::Initialize(TutorialDemo::Example example, const std::string& levelSize) {
  // The label is optional. Its key ends in the level size, as in "TutorialStep1_6x4".
  if (auto* text = Object().FindBelow("first-step")) {
    LocalizeText(*text->Find<Engine::Label>(), "TutorialStep1_" + levelSize);
  }
  Object().Get<TutorialDemo>("demo").Initialize(std::move(example));
  ShowPage(1);
}

void TutorialScreen::ShowSample(Velmora::IFactory&) {
  if (Object().Name().starts_with("TutorialPictureLevel")) {
    return Initialize({.words = {"Owl", "Pear", "Duck", "Swan", "Penguin", "Flamingo", "Parrot"},
                       .colors = GetExtraCategoryData(),
                       .showsPictures = true},
                      "6x4");
  }
  Initialize({.words = {"Oak", "Harp", "Elm", "Birch", "Pine", "Willow", "Maple"},
              .category = "Trees",
              .colors = GetExtraCategoryData(),
              .cipher = "Prah",
              .merging = {"Apple", "Pear", "Cherry", "Plum", "Banana", "Lemon"},
              .merged = "FRUIT",
              .mergingColors = GetExtraCategoryData()},
             "6x4");
}

void TutorialScreen::TurnPage() {
  if (_page < std::ssize(Object().Get("pages").Children())) {
    NextButtonClick();
    ShowPage(_page + 1);
  } else {
    ContinueButtonClick();
    SetAnswer(PlayerClickType::Continue);
  }
}

void TutorialScreen::ShowPage(int page) {
  _page = page;
  const auto& pages = Object().Get("pages").Children();
  for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) + 1 == page);
  Object().Get<TutorialDemo>("demo").Play(pages[page - 1]->Name());
  int dot = 0;
  for (const auto& child : Object().Get("dots").Children()) {
    // With a single page the && never reaches ++dot, so all dots are hidden. With 3 pages and 5
    // dots the first three show, and on page 2 the second is opaque.
    child->SetActive(pages.size() > 1 && ++dot <= std::ssize(pages));
    child->SetAlpha(dot == page ? 1 : 0.3f);
  }
  const bool isLast = page == static_cast<int>(pages.size());
  LocalizeText(Object().Get<Engine::Label>("next-text"), isLast ? "Continue" : "Next");
}

}  // namespace Tilvane
