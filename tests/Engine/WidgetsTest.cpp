/*
 * Checks the widgets by using them as a player would. A Stage builds each one from a short
 * template, taps and drags go in at screen positions, and the loop is advanced by hand so that
 * glides and counts run without waiting. Results are read from the widgets' values, from the
 * events they raise, or from what they draw. The shapes are drawn into a software screen and
 * compared pixel by pixel.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Draw/SoftScreen.h"
#include "Engine/Widgets/CountLabel.h"
#include "Engine/Widgets/Particles.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Engine/Widgets/Ring.h"
#include "Engine/Widgets/Scroll.h"
#include "Engine/Widgets/Toggle.h"
#include "Support/Stage.h"

namespace Engine {
namespace {

using testing::ElementsAre;

TEST(ToggleTest, OneOfAGroupIsOn) {
  Stage stage(R"(<Row toggles="one" size="300 100">
    <Toggle name="a" size="100 100" on="yes"><Object name="on"/><Object name="off"/></Toggle>
    <Toggle name="b" size="100 100"/>
    <Toggle name="c" size="100 100"/>
  </Row>)");
  SceneObject& row = stage.Create();
  auto& group = *row.Find<ToggleGroup>();
  std::vector<std::string> told;
  std::vector<Connection> connections;
  for (const std::string name : {"a", "b", "c"}) {
    // The name is captured by copy, because the loop variable is gone when the toggle reports.
    connections.push_back(row.Get<Toggle>(name).Changed.Subscribe(
        [&told, name](bool isOn) { told.push_back(name + (isOn ? " on" : " off")); }));
  }
  stage.Tap(row.Get("b"));
  EXPECT_THAT(told, ElementsAre("a off", "b on"));
  EXPECT_EQ(group.Chosen(), &row.Get<Toggle>("b"));
  EXPECT_FALSE(row.Get("on").IsActive());
  EXPECT_TRUE(row.Get("off").IsActive());

  // A second tap on the chosen toggle changes nothing until the group allows none to be on.
  stage.Tap(row.Get("b"));
  EXPECT_TRUE(row.Get<Toggle>("b").IsOn());
  group.allowsNone = true;
  stage.Tap(row.Get("b"));
  EXPECT_EQ(group.Chosen(), nullptr);

  told.clear();
  // Silent changes still obey the group: c turns a off, and nobody is told of either.
  row.Get<Toggle>("a").SetOnWithoutNotify(true);
  row.Get<Toggle>("c").SetOnWithoutNotify(true);
  EXPECT_EQ(group.Chosen(), &row.Get<Toggle>("c"));
  EXPECT_FALSE(row.Get<Toggle>("a").IsOn());
  EXPECT_THAT(told, ElementsAre());
}

TEST(SliderTest, FollowsTheFingerFromEndToEnd) {
  Stage stage(R"(<Slider size="540 40"/>)");
  auto& slider = *stage.Create().Find<Slider>();
  std::vector<float> told;
  const auto connection = slider.Changed.Subscribe([&](float value) { told.push_back(value); });
  // The numbers fit a handle that travels 500, the slider's width less its height, around a centre
  // at 540: from 290 to 790, where (665 - 290) / 500 = 0.75.
  stage.Drag({540, 1170}, {665, 1170});
  EXPECT_NEAR(slider.Value(), 0.75f, 1e-3f);
  EXPECT_EQ(told.back(), slider.Value());
  // The finger ends far outside the slider, and the value stops at 0.
  stage.Drag({540, 1170}, {-100, 1170});
  EXPECT_EQ(slider.Value(), 0);
}

// A list of ten buttons in a window for four.
class ScrollTest : public testing::Test {
 public:
  ScrollTest() {
    _moved = scroll.Moved.Subscribe([this](float position) { heard = position; });
    for (const auto& button : list.Children()) {
      _clicks.push_back(button->Find<Button>()->Clicked.Subscribe([this] { ++clicks; }));
    }
  }

  static std::string Template() {
    std::string buttons;
    for (int i = 0; i < 10; ++i) buttons += R"(<Button face="#FFFFFF" size="1000 200"/>)";
    return R"(<Scroll size="1000 800"><Column anchor="top" size="1000 0" fit="height">)" + buttons +
           "</Column></Scroll>";
  }
  // How far the list's top is from the window's: 0 at the start, negative once scrolled. Ten
  // buttons of 200 in a window of 800 leave 1200 to scroll, so the end is at -1200.
  float Top() { return list.CanvasRect().min.y - scroll.Object().CanvasRect().min.y; }

  // The order of these three matters, since each is initialised from the one before it.
  Stage stage{Template()};
  Scroll& scroll = *stage.Create().Find<Scroll>();
  SceneObject& list = *scroll.Object().Children().front();
  float heard = 0;
  int clicks = 0;

 private:
  Connection _moved;
  std::vector<Connection> _clicks;
};

TEST_F(ScrollTest, FollowsTheFingerAndGlidesOn) {
  stage.Tap(*list.Children()[1]);
  EXPECT_EQ(clicks, 1);
  stage.Drag({540, 1300}, {540, 1000});
  const float released = Top();
  EXPECT_NEAR(released, -300, 30);  // less what it takes to tell a drag from a tap
  stage.loop.Advance(3);
  EXPECT_LT(Top(), released - 200);
  EXPECT_EQ(heard, scroll.Position());
  // Still the one click of the tap: the drag began on a button but must not press it.
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, ComesBackFromBeyondItsEnds) {
  stage.Drag({540, 1000}, {540, 1500}, 0.1);
  // The list follows a pull beyond its start, but by less than the 500 the finger moved.
  EXPECT_GT(Top(), 100);
  EXPECT_LT(Top(), 400);
  stage.loop.Advance(2);
  EXPECT_EQ(Top(), 0);
  // Position 0.9 is -1080, so a drag of 600 upwards runs past the end at -1200.
  scroll.SetPosition(0.9f);
  stage.Drag({540, 1500}, {540, 900}, 0.1);
  stage.loop.Advance(2);
  EXPECT_EQ(Top(), -1200);
  EXPECT_EQ(heard, 1);
}

TEST_F(ScrollTest, ATouchStopsAGlideAndPressesNothing) {
  stage.Drag({540, 1500}, {540, 1300}, 0.1);
  stage.loop.Advance(0.1);
  // The list is still gliding here, so this tap only stops it. The same tap on the resting list,
  // below, presses a button.
  stage.Tap(scroll.Object());
  const float stopped = Top();
  stage.loop.Advance(1);
  EXPECT_EQ(Top(), stopped);
  EXPECT_EQ(clicks, 0);
  stage.Tap(scroll.Object());
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, RestsWhereItIsTold) {
  // Allows the rests 0, 0.5 and 1: a position of 0.3 becomes round(0.6) / 2 = 0.5.
  scroll.restAt = [](float position) { return std::round(position * 2) / 2; };
  stage.Drag({540, 1300}, {540, 1000}, 1);
  stage.loop.Advance(2);
  EXPECT_EQ(scroll.Position(), 0.5f);
}

TEST_F(ScrollTest, KeepsItsPlaceWhileTheContentGrows) {
  scroll.SetPosition(1);
  list.AddChild("more").SetSize({1000, 400});
  // A frame without any time is enough to lay out the longer list. Its height is now 2400, so
  // position 1 moves from -1200 to -1600.
  stage.loop.RunFrame(0);
  EXPECT_EQ(Top(), -1600);
}

TEST(CountLabelTest, CountsToItsNumber) {
  Stage stage(R"(<Count value="100"/>)");
  auto& count = *stage.Create().Find<CountLabel>();
  count.write = [](int value) { return "x " + std::to_string(value); };
  // 16777217 is 2^24 + 1, the first whole number a float can't hold. Counting in floats alone
  // would end at 16777216.
  count.Object().Work().Start(count.CountTo(16'777'217, 0.5f));
  stage.loop.Advance(0.25);
  EXPECT_GT(count.Value(), 8'000'000);
  stage.loop.Advance(0.25);
  EXPECT_EQ(count.Text(), "x 16777217");
}

TEST(ParticlesTest, EndByThemselves) {
  Stage stage(R"(<Particles life="1" seconds=".5"/>)");
  auto& particles = *stage.Create().Find<Particles>();
  particles.Play();
  const auto draw = [&] {
    DrawList frame;
    stage.scene.Draw(frame, 1);
    return frame.quads.size();
  };
  stage.loop.Advance(1);
  EXPECT_GT(draw(), 0);
  stage.loop.Advance(1);
  EXPECT_EQ(draw(), 0);
  stage.loop.Advance(1);
  // Once the particles are gone, they must not keep marking the scene as changed.
  EXPECT_FALSE(stage.scene.HasChanged());
}

// Shapes that are made of several pieces: what a point of a black screen shows.
TEST(ShapesTest, CoverWhatTheyShould) {
  struct Case {
    std::string element;
    std::vector<Vec2> white, black;
  };
  // Shapes are centred on a screen of 100 by 100. The ring's points lie 4 pixels to either side of
  // its cuts, which shows that it fills clockwise from the top. The mask of 70 has a radius of 35:
  // (28, 28) is about 31 from the centre and shows, (22, 22) is about 40 away and doesn't.
  const std::vector<Case> cases = {
      {R"(<Ring size="80 80" radius="40" borderWidth="10" value=".25"/>)",
       {{54, 12}, {86, 46}},
       {{46, 12}, {86, 54}, {50, 50}}},
      {R"(<Ring size="80 80" radius="10" borderWidth="10" value=".75"/>)",
       {{54, 12}, {50, 86}, {14, 54}},
       {{14, 46}, {46, 14}}},
      {R"(<CircleMask size="70 70"><Plate size="100 100" face="#FFFFFF"/></CircleMask>)",
       {{50, 50}, {50, 18}, {28, 28}},
       {{50, 12}, {22, 22}, {78, 78}}},
      {R"(<CircleMask size="70 70" border="#FFFFFF" borderWidth="16"/>)",
       {{50, 15}, {15, 50}, {85, 50}, {74, 74}},
       {{50, 50}, {50, 30}, {50, 4}}},
  };
  for (const Case& shape : cases) {
    SCOPED_TRACE(shape.element);
    Stage stage(shape.element, {100, 100});
    stage.Create();
    DrawList frame;
    stage.scene.Draw(frame, 1);
    SoftScreen screen(100, 100);
    screen.Show(frame, stage.scene.Resources().atlas);
    const auto at = [&](Vec2 point) {
      // Pixels are found by row first, so y comes before x.
      return screen.Pixels().Row(static_cast<int>(point.y))[static_cast<int>(point.x)];
    };
    for (const Vec2 point : shape.white) EXPECT_EQ(at(point), 0xFFFFFFFF) << point.x << " " << point.y;
    for (const Vec2 point : shape.black) EXPECT_EQ(at(point), 0xFF000000) << point.x << " " << point.y;
  }
}

}  // namespace
}  // namespace Engine
