#pragma once

#include "Features/Common/Popups/PopupView.h"
#include "Features/Puzzle/Tutorials/TutorialDemo.h"

namespace Tilvane {

// A tutorial of a few pages, each with an animation. A page is a child of "pages" in the template, named
// after its scene.
class TutorialScreen : public PopupView<> {
 public:
  void Initialize(TutorialDemo::Example example, const std::string& levelSize);
  void ShowSample(Velmora::IFactory&) override;

  int CurrentPage() const { return _page; }  // from 1
  Engine::Signal<> NextButtonClick;          // before the page changes
  Engine::Signal<> ContinueButtonClick;

 private:
  void PostAwake() override;
  void TurnPage();
  void ShowPage(int page);
  int _page = 1;
};

}  // namespace Tilvane
