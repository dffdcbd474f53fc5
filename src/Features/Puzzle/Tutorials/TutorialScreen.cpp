#include "Features/Puzzle/Tutorials/TutorialScreen.h"

#include "Engine/Async/Completion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

Engine::Task<> TutorialScreen::ShowAndWaitToClose(TutorialDemo::Example example,
                                                  const std::string& levelSize) {
  if (auto* text = Object().FindBelow("first-step")) {
    LocalizeText(*text->Find<Engine::Label>(), "TutorialStep1_" + levelSize);
  }
  Object().Get<TutorialDemo>("demo").Initialize(std::move(example));
  ShowPage(1);

  const int last = static_cast<int>(Object().Get("pages").Children().size());
  Engine::Completion<> read;
  const Engine::Connection next = Object().Get<Engine::Button>("next").Clicked.Subscribe([&] {
    if (_page < last) {
      NextButtonClick();
      ShowPage(_page + 1);
    } else {
      ContinueButtonClick();
      read.Set();
    }
  });
  Object().Work().Start(AnimateShow());
  co_await read.Wait();
}

void TutorialScreen::ShowPage(int page) {
  _page = page;
  const auto& pages = Object().Get("pages").Children();
  for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) + 1 == page);
  Object().Get<TutorialDemo>("demo").Play(pages[page - 1]->Name());
  int dot = 0;
  for (const auto& child : Object().Get("dots").Children()) {
    child->SetActive(pages.size() > 1 && ++dot <= std::ssize(pages));
    child->SetAlpha(dot == page ? 1 : 0.3f);
  }
  const bool isLast = page == static_cast<int>(pages.size());
  LocalizeText(Object().Get<Engine::Label>("next-text"), isLast ? "Continue" : "Next");
}

}  // namespace Tilvane
