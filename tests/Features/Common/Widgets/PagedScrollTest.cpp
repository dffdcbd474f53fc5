/*
 * Swipes, taps and jumps through a paged scroll on a simulated stage. Pages builds the widget from
 * markup and records which pages were filled and which changes were reported; Swipe also lets the
 * scroll come to rest, after which ExpectToRestOn compares the current page with its place on the
 * canvas. Dots turns the row of dots into a short text.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Plate.h"
#include "Features/Common/Widgets/PagedScroll.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Pages {
  Pages(int count, int firstShown, const std::string& attributes = "")
      : stage(R"(<Object view="PagedScroll" size="1080 1000" )" + attributes + R"(>
          <Scroll name="pages" direction="horizontal" fill="both"><Object/></Scroll>
          <Button name="previousPage" anchor="top-left" size="120 120"/>
          <Button name="nextPage" anchor="top-right" size="120 120"/>
          <Row name="pageDots" anchor="bottom" size="1080 24" spacing="16"/>
        </Object>)") {
    stage.templates.AddView<PagedScroll>();
    scroll = stage.Create().Find<PagedScroll>();
    scroll->Init(count, [this](int index, Engine::SceneObject&) { filled.push_back(index); }, firstShown);
    // Subscribed after Init, so changes holds only what happens once the first page is there.
    onChange = scroll->PageChanged.Subscribe([this](int index) { changes.push_back(index); });
    stage.loop.Advance(0.1);
  }

  Engine::SceneObject& Get(std::string_view name) const { return scroll->Object().Get(name); }

  // A negative distance goes to the next page, a positive one to the page before.
  void Swipe(float by) {
    stage.Drag({540, 1170}, {540 + by, 1170});
    stage.loop.Advance(1.5);
  }

  void ExpectToRestOn(int index) const {
    EXPECT_EQ(scroll->CurrentPage(), index);
    EXPECT_NEAR(scroll->Page(index).CanvasRect().min.x, 0, 1);
    EXPECT_NEAR(scroll->Page(index).CanvasRect().max.x, 1080, 1);
  }

  // O is the current page's dot, a full stop a small one.
  std::string Dots() const {
    std::string dots;
    for (const auto& dot : Get("pageDots").Children()) {
      const bool isCurrent = dot->Find<Engine::Plate>()->GetLook().top == PageDots::Colors().current;
      dots += isCurrent ? 'O' : dot->Place().scale.x < 1 ? '.' : 'o';
    }
    return dots;
  }

  Stage stage;
  PagedScroll* scroll = nullptr;
  std::vector<int> filled, changes;
  Engine::Connection onChange;
};

TEST(PagedScrollTest, ASwipeTurnsOnePageHoweverFarItGoes) {
  Pages pages(47, 46);
  pages.ExpectToRestOn(46);
  // Page 46 is the last, so -400 leads nowhere, and 30 is too short to turn. 3300 is about three
  // pages wide but still turns just one.
  for (const auto& [by, page] : {std::pair(-400.0f, 46), {30, 46}, {200, 45}, {3300, 44}, {-200, 45}}) {
    SCOPED_TRACE(by);
    pages.Swipe(by);
    pages.ExpectToRestOn(page);
  }
  EXPECT_THAT(pages.changes, ElementsAre(45, 44, 45));
}

TEST(PagedScrollTest, ASwipeMayEndOnTheNearestPage) {
  Pages pages(3, 0, R"(swipe="nearest" pageStep="956")");
  pages.Swipe(-300);
  pages.ExpectToRestOn(0);
  // 1900 is nearly two steps of 956, so the nearest page is 2, while the 300 above are under half
  // a step. Page 1 is passed without being reported.
  pages.Swipe(-1900);
  pages.ExpectToRestOn(2);
  EXPECT_THAT(pages.changes, ElementsAre(2));
}

TEST(PagedScrollTest, AnArrowScrollsWithInputBlocked) {
  Pages pages(2, 0);
  EXPECT_FALSE(pages.Get("previousPage").IsActive());
  pages.stage.Tap(pages.Get("nextPage"));
  pages.stage.loop.Advance(0.4);
  // This tap falls into the running scroll and must be lost, or the pages would turn back.
  pages.stage.Tap(pages.Get("previousPage"));
  EXPECT_TRUE(pages.scroll->IsBusy());
  EXPECT_THAT(pages.changes, IsEmpty());

  pages.stage.loop.Advance(1);
  pages.ExpectToRestOn(1);
  EXPECT_THAT(pages.changes, ElementsAre(1));
  EXPECT_FALSE(pages.Get("nextPage").IsActive());
  EXPECT_FALSE(pages.stage.scene.Pointer().IsBlocked());
}

TEST(PagedScrollTest, PagesAreFilledOnceWhenTheyComeNearAndTheDotsFollow) {
  Pages pages(47, 46);
  // Nine dots stand for 47 pages. A small one at an end means that there are more pages on that
  // side.
  EXPECT_EQ(pages.Dots(), ".oooooooO");
  pages.scroll->ShowPage(20);
  EXPECT_EQ(pages.Dots(), ".oooOooo.");
  EXPECT_FALSE(pages.scroll->Page(46).IsActive());
  // Page 46 is not filled a second time, and -1 and 47 are out of range and change nothing.
  for (const int page : {46, 0, -1, 47}) pages.scroll->ShowPage(page);
  EXPECT_EQ(pages.Dots(), "Oooooooo.");
  // The page shown is filled together with its neighbours, in the order of their numbers.
  EXPECT_THAT(pages.filled, ElementsAre(45, 46, 19, 20, 21, 0, 1));
}

TEST(PagedScrollTest, FarPagesMayBeDroppedButNotTheOneThatADragHasLeft) {
  Pages pages(47, 46, R"(farPages="drop")");
  for (int swipe = 0; swipe < 10; ++swipe) pages.Swipe(300);
  // Twelve pages, 46 down to 35, have been filled by now, but the far ones are gone.
  EXPECT_EQ(pages.Get("pages").Children().at(0)->Children().size(), 4);

  pages.Swipe(4400);
  pages.ExpectToRestOn(35);
  // The long drag moved page 36 far away, yet it was kept and not filled anew. Page 46 had been
  // dropped, so below it is filled again.
  EXPECT_EQ(std::ranges::count(pages.filled, 36), 1);
  pages.scroll->ShowPage(46);
  EXPECT_EQ(std::ranges::count(pages.filled, 46), 2);
}

TEST(PagedScrollTest, ASinglePageStaysWhereItIs) {
  Pages pages(1, 0);
  pages.Swipe(-400);
  pages.ExpectToRestOn(0);
  EXPECT_EQ(pages.Dots(), "O");
  EXPECT_FALSE(pages.Get("nextPage").IsActive());
}

}  // namespace
}  // namespace Tilvane
