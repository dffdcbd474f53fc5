#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Engine/Motion/Ease.h"
#include "Engine/Templates/Attributes.h"
#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Widgets/PageDots.h"

namespace Tilvane {

// Pages side by side, of which one comes to rest in the middle. The arrows and the dots are optional.
//
//   <Object view="PagedScroll" pageStep="956">
//     <Scroll name="pages" direction="horizontal" fill="both"><Object/></Scroll>
//     <Button name="previousPage"/> <Button name="nextPage"/> <Row name="pageDots" spacing="16"/>
//   </Object>
//
// A swipe turns one page, however far it goes; with swipe="nearest" it ends on the nearest page. dotColor and
// currentDotColor suit the table unless they are given. With farPages="drop", pages that are more than two
// away are destroyed, and filled again when they come near.
class PagedScroll : public Engine::Component {
 public:
  static constexpr float ScrollDuration = 0.5f;

  // Puts the content on an empty page, which has the size of the scroll view.
  using FillPage = std::function<void(int index, Engine::SceneObject& page)>;

  // Call it once. A page is filled when it or its neighbour comes into the middle, and is hidden while it is
  // further away.
  void Init(int pageCount, FillPage fill, int firstShown = 0);

  int PageCount() const { return static_cast<int>(_pages.size()); }
  int CurrentPage() const { return _current; }      // the one that it rests on or is heading for
  bool IsBusy() const { return _scrolls.IsAny(); }  // ScrollToPage is running
  Engine::SceneObject& Page(int index);             // fills it if need be

  // Both ignore an index without a page, and don't raise PageChanged. Input is blocked during the scroll.
  void ShowPage(int index);
  Engine::Task<> ScrollToPage(int index, float seconds = ScrollDuration,
                              Engine::Ease ease = Engine::Eases::InOutQuad);

  // The player has turned to another page: raised when the finger is lifted or the arrow's scroll has ended.
  Engine::Signal<int> PageChanged;

  void ReadTemplate(const Engine::Attributes& attributes);

 private:
  void Awake() override;
  void ConnectArrow(std::string_view name, int offset);
  Engine::Task<> TurnBy(int offset);
  void EndSwipe();
  void SetCurrent(int index);
  void ShowSurroundings();
  void DropFarPages();
  bool HasPage(int index) const { return index >= 0 && index < PageCount(); }
  float PositionOf(int index) const;
  int NearestPage() const;

  float _pageStep = 1080;
  bool _swipesToNearest = false, _dropsFarPages = false;
  PageDots::Colors _dotColors;

  Engine::Scroll* _scroll = nullptr;
  std::optional<PageDots> _dots;
  FillPage _fill;
  std::vector<Engine::SceneObject*> _pages;  // null until filled
  int _current = 0;
  std::optional<float> _swipeStart;
  Engine::Holds _scrolls;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
