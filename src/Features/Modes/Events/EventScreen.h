#pragma once

#include <string>
#include <vector>

#include "Features/Common/Screens/UIScreen.h"
#include "Features/Modes/Events/EventScreenGrid.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

class PagedScroll;

struct EventScreenData {
  std::string title;
  Velmora::DateTime end;
  std::vector<EventGridData> grids;  // one for each part
};

// The pictures of an event side by side, and a button that plays the selected level or leads to the picture
// in progress. The screen is transparent until the transition reveals it.
class EventScreen : public UIScreen {
 public:
  explicit EventScreen(Engine::Templates& templates) : _templates(templates) {}

  void Init(EventScreenData data);  // once

  Engine::Signal<> TutorialClicked, BackClicked;
  Engine::Signal<int> PlayButtonClicked;  // with the level's index

  void ShowSample(Velmora::IFactory& factory) override;

 private:
  void PostAwake() override;
  PagedScroll& Carousel() const;
  int ActualGridIndex() const;
  Engine::Task<> ScrollToActual();
  void SelectGrid(int index);
  void UpdateGreenButton();
  void OnGreenButtonClick();

  Engine::Templates& _templates;
  std::vector<EventGridData> _grids;
  EventScreenGrid* _currentGrid = nullptr;
  Engine::Connection _pageChanged, _cellSelected;
};

}  // namespace Tilvane
