/*
 * Checks the scene from its object tree to its pixels: lifetimes, changes of parent, touches,
 * layout, movements and drawing. The fixture joins a loop, a catalog, drawing resources and a
 * scene of 1000 by 1000. Tests build objects under the root, then touch them through the pointer
 * or run frames, since layout, movements and the final removal of objects happen there. Events are
 * gathered as short text in one history, so a single comparison covers both what happened and in
 * which order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Draw/SoftScreen.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Layout.h"
#include "Support/ShippedAssets.h"

namespace Engine {
namespace {

class SceneTest : public testing::Test {
 public:
  SceneTest() { resources.fonts.AddWeight(500, ShippedAssets() + "/fonts/core-500.ttf"); }

  // Positions count from the middle of the parent. In this scene an object at {0, 0} with size
  // {400, 100} covers 300 to 700 across and 450 to 550 down, which is why the tests press at {500,
  // 500}.
  SceneObject& Add(SceneObject& parent, std::string name, Vec2 position, Vec2 size) {
    SceneObject& object = parent.AddChild(std::move(name));
    object.SetPosition(position);
    object.SetSize(size);
    return object;
  }
  // Writes each event of the area to the history as the object's name and a sign, with " lost"
  // between them if the touch was lost. A press and release on "row" gives "row+ row- row! ".
  TouchArea& AddArea(SceneObject& object) {
    auto& area = object.Add<TouchArea>();
    const auto log = [&](std::string event) {
      // The event is captured by value, as the handler outlives this call. The object is captured
      // by reference and has to exist whenever its area sends an event.
      return [this, &object, event](const Touch& touch) {
        history += object.Name() + (touch.isLost ? " lost" : "") + event;
      };
    };
    for (const auto& [signal, event] : {std::pair{&area.Pressed, "+ "},
                                        {&area.Released, "- "},
                                        {&area.Clicked, "! "},
                                        {&area.DragStarted, "< "},
                                        {&area.Dragged, "~ "},
                                        {&area.DragEnded, "> "}}) {
      // A subscription lasts as long as its connection, so the fixture keeps them.
      connections.push_back(signal->Subscribe(log(event)));
    }
    return area;
  }

  Loop loop;
  Catalog catalog{ShippedAssets()};
  DrawResources resources{catalog};
  Scene scene{loop, resources, {1000, 1000}};
  std::string history;
  std::vector<Connection> connections;
};

// Writes the steps of a component's life to a string of the test. The destructor writes too, so
// the string must outlive the component.
struct Recorder : Component {
  explicit Recorder(std::string& steps) : history(steps) {}
  ~Recorder() override { history += "gone "; }
  void Awake() override { history += "awake "; }
  void OnEnable() override { history += "on "; }
  void OnDisable() override { history += "off "; }
  void Update() override {
    // The flag is cleared before the call, so the object asks for its destruction just once.
    if (std::exchange(destroysItself, false)) Object().Destroy();
  }
  std::string& history;
  bool destroysItself = false;
};

TEST_F(SceneTest, AnObjectLivesUntilTheFrameInWhichItIsDestroyedIsOver) {
  SceneObject& parent = scene.Root().AddChild("parent");
  auto& recorder = parent.AddChild("child").Add<Recorder>(history);
  // Switching the parent reaches the child: it gets "off" and "on", but no second "awake".
  parent.SetActive(false);
  parent.SetActive(true);
  EXPECT_EQ(history, "awake on off on ");
  const auto weak = recorder.Object().Weak();
  recorder.destroysItself = true;
  // Runs after Update in the same frame. By then the object is switched off and weak references
  // have expired, but its destructor has not run: "gone" comes after the bar.
  connections.push_back(loop.During(Phase::LateUpdate).Subscribe([&] {
    EXPECT_TRUE(weak.expired());
    history += "| ";
  }));
  loop.RunFrame(Loop::FrameTime);
  EXPECT_EQ(history, "awake on off on off | gone ");
}

TEST_F(SceneTest, AChangedParentMayKeepThePlaceOnScreen) {
  SceneObject& turned = Add(scene.Root(), "turned", {100, 50}, {400, 200});
  turned.SetTurn(90);
  turned.SetScale(2);
  SceneObject& tile = Add(turned, "tile", {10, 20}, {100, 50});
  const Affine before = tile.ToCanvas();
  tile.SetParent(scene.Root(), SceneObject::Keep::PlaceOnScreen);
  const Affine after = tile.ToCanvas();
  // Three points that are not on one line fix an affine map, so if these stay in place the whole
  // tile does.
  for (const Vec2 corner : {Vec2{-50, -25}, Vec2{50, 25}, Vec2{50, -25}}) {
    EXPECT_NEAR((after.Apply(corner) - before.Apply(corner)).Length(), 0, 0.01);
  }
  EXPECT_EQ(tile.Parent(), &scene.Root());

  SceneObject& filling = tile.AddChild("filling");
  // These anchors stretch the object over its parent. After the move it must keep the tile's size
  // instead of growing to the 1000 by 1000 of the root.
  filling.SetPlace({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
  filling.SetParent(scene.Root(), SceneObject::Keep::PlaceOnScreen);
  EXPECT_EQ(filling.Size(), tile.Size());
}

TEST_F(SceneTest, TheTopmostAreaIsTouchedAndDragsGoToTheNearestThatTakesThem) {
  SceneObject& list = Add(scene.Root(), "list", {0, 0}, {800, 800});
  AddArea(list).takesDrags = TouchArea::Drags::All;
  SceneObject& row = Add(list, "row", {0, 0}, {400, 100});
  AddArea(row);
  Pointer& pointer = scene.Pointer();

  pointer.Press({500, 500});
  pointer.Release();
  EXPECT_EQ(std::exchange(history, ""), "row+ row- row! ");

  pointer.Press({500, 500});
  // A move of 5 is too short for a drag. At 40 the list, the nearest that takes drags, takes over,
  // and the row is released without a click.
  pointer.Move({500, 505});
  pointer.Move({500, 540});
  pointer.Move({500, 560});
  // A lost touch still ends the drag, so the list is not left waiting for its end.
  pointer.Lose();
  EXPECT_EQ(std::exchange(history, ""), "row+ row- list< list~ list lost> ");

  // Switched off, the row no longer answers; hidden from touches, it lets them through.
  row.SetGroup({.isInteractable = false});
  pointer.Press({500, 500});
  pointer.Release();
  EXPECT_EQ(std::exchange(history, ""), "row+ row- ");
  row.SetGroup({.catchesTouches = false});
  pointer.Press({500, 500});
  {
    // The first block takes the current touch away from the list. The second finds none to take,
    // and a press while they last goes unheard.
    const auto first = pointer.BlockInput();
    const auto second = pointer.BlockInput();
    EXPECT_EQ(std::exchange(history, ""), "list+ list lost- ");
    pointer.Press({500, 500});
  }
  EXPECT_EQ(history, "");
  // Both blocks ended with their scope, so touches arrive again.
  pointer.Press({500, 500});
  EXPECT_EQ(history, "list+ ");
}

TEST_F(SceneTest, AnAreaMayDestroyItselfWhileItIsTouched) {
  SceneObject& popup = Add(scene.Root(), "popup", {0, 0}, {400, 400});
  TouchArea& area = AddArea(popup);
  // Subscribed after the handler that writes the history, so "popup- " is still noted. The click
  // that would follow the release is not sent to the destroyed area.
  connections.push_back(area.Released.Subscribe([&](const Touch&) { popup.Destroy(); }));
  scene.Pointer().Press({500, 500});
  scene.Pointer().Release();
  loop.RunFrame(Loop::FrameTime);
  EXPECT_EQ(history, "popup+ popup- ");
  EXPECT_TRUE(scene.Root().Children().empty());
}

TEST_F(SceneTest, GroupsFollowTheirContentAndTheSafeArea) {
  SceneObject& safe = scene.Root().AddChild("safe");
  safe.Add<SafeArea>();
  SceneObject& top = scene.Root().AddChild("top");
  top.SetPlace({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
  // Follows the safe area at the top but not at the bottom, so its lower edge stays at the end of
  // the scene.
  top.Add<SafeArea>(true, false);
  SceneObject& row = Add(safe, "row", {0, 0}, {0, 0});
  auto& stack = row.Add<Stack>();
  stack.spacing = 10;
  stack.padding = {5, 5, 5, 5};
  row.Add<MaxSizeContentFitter>();
  for (const char* name : {"a", "b", "c"}) Add(row, name, {}, {100, 50});
  loop.RunFrame(Loop::FrameTime);
  // Three widths of 100, two gaps of 10 and a padding of 5 on both sides make 330; the height is
  // 50 + 5 + 5 = 60.
  EXPECT_EQ(row.Size(), (Vec2{330, 60}));
  row.FindBelow("b")->SetActive(false);
  scene.SetSafeArea({{0, 100}, {1000, 900}});  // a banner takes a strip while the screen is open
  loop.RunFrame(Loop::FrameTime);
  // A hidden child takes neither width nor gap: 200 + 10 + 10 = 220.
  EXPECT_EQ(row.Size(), (Vec2{220, 60}));
  // The row is centered at 500 and starts at 390. After the padding, "a" and one gap, "c" starts
  // at 390 + 5 + 100 + 10 = 505; its top is at 500 - 25 = 475.
  EXPECT_NEAR((row.FindBelow("c")->CanvasRect().min - Vec2{505, 475}).Length(), 0, 0.01);
  EXPECT_NEAR(safe.CanvasRect().min.y, 100, 0.01);
  EXPECT_NEAR(safe.CanvasRect().max.y, 900, 0.01);
  EXPECT_NEAR(top.CanvasRect().min.y, 100, 0.01);
  EXPECT_NEAR(top.CanvasRect().max.y, scene.Size().y, 0.01);
}

TEST_F(SceneTest, AScreenClosesUpWhereItIsLower) {
  SceneObject& bar = Add(scene.Root(), "bar", {0, 0}, {100, 100});
  bar.Add<ScreenHeightFollower>(Vec2{0, 300}, Vec2{0, 100});
  // From 1920 to 2340 the place moves evenly from 100 to 300, so 2130, halfway, gives 200. The
  // height of 2600 shows that it goes no further.
  for (const auto& [height, place] : {std::pair{2600.0f, 300.0f}, {2340, 300}, {2130, 200}, {1920, 100}}) {
    scene.SetSize({1080, height}, {{0, 0}, {1080, height}});
    loop.RunFrame(Loop::FrameTime);
    EXPECT_NEAR(bar.Place().position.y, place, 0.01);
  }
}

TEST_F(SceneTest, AMovementEndsWithItsObjectOrWithTheNextOne) {
  SceneObject& tile = Add(scene.Root(), "tile", {0, 0}, {100, 100});
  Movement movement;
  movement.Start(MoveTo(tile, {100, 0}, 1, Eases::Linear));
  loop.Advance(0.5);
  // Half the time brings it to about half the way; the tolerance allows for the steps of the
  // frames.
  EXPECT_NEAR(tile.Place().position.x, 50, 2);
  // Starting again must end the first movement. Otherwise that one would still be pulling towards
  // 100 when this one is done.
  movement.Start(MoveTo(tile, {0, 0}, 0.5, Eases::Linear));
  loop.Advance(0.6);
  EXPECT_EQ(tile.Place().position.x, 0);

  // A separate scope, which nobody cancels: the task has to end because its tile is gone, long
  // before its second is over.
  TaskScope elsewhere;
  elsewhere.Start(MoveTo(tile, {100, 0}, 1));
  tile.Destroy();
  loop.Advance(0.1);
  EXPECT_TRUE(elsewhere.IsIdle());
}

// A plate is drawn in nine parts. Wherever they meet, also on half a pixel, each pixel belongs to one of
// them.
TEST_F(SceneTest, MovingPlatesShowNoSeams) {
  constexpr float PixelScale = 450.0f / 1080;
  SceneObject& object = Add(scene.Root(), "plate", {0, 0}, {166, 232});
  Plate::Look look;
  // Half transparent, so that pixels drawn twice differ from the rest just as gaps do.
  look.top = look.bottom = {1, 1, 1, 0.5f};
  look.radius = 26;
  object.Add<Plate>().SetLook(look);
  for (int step = 0; step < 100; ++step) {
    // Four steps in five turn the plate by at most 0.00004 degrees: too little to see, but its
    // edges are no longer exactly straight.
    object.SetTurn(static_cast<float>(step % 5) * 1e-5f);
    // Puts the middle on half a pixel. Dividing by the scale turns pixels into canvas units, which
    // drawing multiplies by the scale again.
    const float half = 100.5f + static_cast<float>(step);
    object.SetCanvasPosition(Vec2{half, half} * (1 / PixelScale));
    DrawList frame;
    scene.Draw(frame, PixelScale);
    SoftScreen screen(500, 500);
    screen.Show(frame, resources.atlas);
    const Vec2 middle = object.CanvasPosition() * PixelScale;
    const auto x = static_cast<int>(middle.x), y = static_cast<int>(middle.y);
    const std::uint32_t inside = screen.Pixels().Row(y)[x];
    // Half the plate's width is 83 * 450 / 1080, about 34.6 pixels, so 24 to either side stays
    // inside it.
    for (int away = -24; away <= 24; ++away) {
      ASSERT_EQ(screen.Pixels().Row(y + away)[x], inside) << "in a column, step " << step;
      ASSERT_EQ(screen.Pixels().Row(y)[x + away], inside) << "in a row, step " << step;
    }
  }
}

// Whatever happens on the screen, the part that is drawn anew makes the same picture as drawing everything.
TEST_F(SceneTest, DrawingOnlyWhatHasChangedMakesTheWholePicture) {
  SoftScreen screen(300, 300);
  const float scale = 0.3f;
  std::vector<SceneObject*> objects;
  for (int i = 0; i < 8; ++i) {
    const auto at = static_cast<float>(i);
    // Neighbours are 90 and 70 apart but 200 by 150 large. They overlap, so redrawing one tile has
    // to bring back parts of others.
    SceneObject& object = Add(scene.Root(), "tile", {at * 90 - 300, at * 70 - 250}, {200, 150});
    Plate::Look look{.top = Color::Hex(0xFFF5E4),
                     .bottom = Color::Hex(0xB83A2F),
                     .radius = 26,
                     .lip = Color::Hex(0xDCBF99),
                     .lipHeight = 12};
    // The shadow reaches beyond the tile's own rectangle, so the area drawn anew has to include
    // it.
    look.shadow = {0, 0, 0, 0.4f}, look.shadowBlur = 14, look.shadowDrop = 8;
    object.Add<Plate>().SetLook(look);
    auto& label = Add(object, "word", {}, {180, 100}).Add<Label>();
    label.SetText("Tile " + std::to_string(i));
    objects.push_back(&object);
  }
  const auto draw = [&](SoftScreen& target) {
    DrawList frame;
    scene.Draw(frame, scale);
    target.Show(frame, resources.atlas);
  };
  draw(screen);
  for (std::size_t step = 0; step < 40; ++step) {
    // Five changes and eight tiles have no common divisor, so the 40 steps try each change once on
    // each tile.
    SceneObject& object = *objects[step * 5 % objects.size()];
    switch (step % 5) {
      case 0: object.SetPosition(object.Place().position + Vec2{static_cast<float>(step), -13}); break;
      case 1: object.SetTurn(static_cast<float>(step)); break;
      case 2: object.SetSiblingIndex(step % 8); break;
      case 3: object.SetActive(!object.IsActive()); break;
      default: object.SetAlpha(step % 2 ? 0.5f : 1.0f); break;
    }
    loop.RunFrame(Loop::FrameTime);
    // Without a reported change the screen keeps its old picture, and the comparison below then
    // shows whether that was right.
    if (scene.HasChanged()) draw(screen);
    // A new screen has nothing to build on, so it draws everything and serves as the measure for
    // the one that is kept.
    SoftScreen whole(300, 300);
    draw(whole);
    ASSERT_EQ(screen.Pixels().pixels, whole.Pixels().pixels) << "after step " << step;
  }
  // Nothing has changed since the last step, so showing the same scene again must leave no area to
  // draw.
  draw(screen);
  EXPECT_TRUE(screen.Changed().IsEmpty());
}

// Its corners, sides and middle are stretched in different ways.
TEST_F(SceneTest, APlateIsOfOneColor) {
  auto& plate = Add(scene.Root(), "plate", {0, 0}, {400, 300}).Add<Plate>();
  plate.SetLook({.top = Color::Hex(0xFFFAF0), .bottom = Color::Hex(0xFFFAF0), .radius = 56});
  DrawList frame;
  scene.Draw(frame, 1);
  SoftScreen screen(1000, 1000);
  screen.Show(frame, resources.atlas);
  // The plate covers 300 to 700 across and 350 to 650 down. Both loops leave out the outermost
  // pixel at each end and cross two sides and the middle.
  for (int y = 351; y < 649; ++y) EXPECT_EQ(screen.Pixels().Row(y)[500], 0xFFFFFAF0) << y;
  for (int x = 301; x < 699; ++x) EXPECT_EQ(screen.Pixels().Row(500)[x], 0xFFFFFAF0) << x;
}

}  // namespace
}  // namespace Engine
