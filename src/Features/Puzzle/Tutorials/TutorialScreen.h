#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"
#include "Features/Puzzle/Tutorials/TutorialDemo.h"

namespace Tilvane {

// Tells something in a few pages, each with a little show. A page is an object below "pages" in the template,
// called like its scene.
class TutorialScreen : public UIPopupScreen {
 public:
  // Ends with the last page.
  Engine::Task<> ShowAndWaitToClose(TutorialDemo::Example example, const std::string& levelSize);

  int CurrentPage() const { return _page; }  // from 1
  Engine::Signal<> NextButtonClick;          // before the page changes
  Engine::Signal<> ContinueButtonClick;

 private:
  void ShowPage(int page);
  int _page = 1;
};

}  // namespace Tilvane
