/*
 * Checks several small widgets, each built from a line of markup on its own simulated stage. The
 * tests set a state or move the loop and then read the labels, the active parts or the fill that
 * the player would see. Where texts are involved, the string table is set before the widget is
 * created.
 */
#include <gtest/gtest.h>

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Localization/LocalizeStringCombined.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Common/Widgets/DestroyInProductionBuild.h"
#include "Features/Common/Widgets/RadialProgressBar.h"
#include "Features/Common/Widgets/WidgetButton.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/Stage.h"

namespace Tilvane {
namespace {

TEST(WidgetButtonTest, HasFourLooks) {
  Stage stage(R"(<Button view="WidgetButton" size="100 100" activeTextColor="#102030">
    <Object name="active"/> <Object name="locked"/> <Object name="notification"/> <Text name="label"/>
  </Button>)");
  stage.templates.AddView<WidgetButton>();
  Engine::SceneObject& object = stage.Create();
  auto& widget = *object.Find<WidgetButton>();
  // Puts the whole visible state into one text, so a part that is left on by mistake shows up as
  // well as one that is missing.
  const auto look = [&] {
    std::string seen = object.IsActive() ? "shown" : "hidden";
    if (object.Find<Engine::Button>()->IsInteractable()) seen += " usable";
    for (const char* part : {"active", "locked", "notification"}) {
      if (object.Get(part).IsActive()) seen += std::string(" ") + part;
    }
    return seen;
  };
  widget.SetStateLocked();
  EXPECT_EQ(look(), "shown locked");
  EXPECT_EQ(object.Get<Engine::Label>("label").GetColor(), Engine::Color::Hex(0x6F535B, 0.6f));
  widget.SetStateNotification();
  EXPECT_EQ(look(), "shown usable active notification");
  EXPECT_EQ(object.Get<Engine::Label>("label").GetColor(), Engine::Color::Hex(0x102030));
  widget.SetStateDisabled();
  // Disabling hides the object but does not touch its parts. The next state has to switch the
  // notification off itself.
  EXPECT_EQ(look(), "hidden active notification");
  widget.SetStateActive();
  EXPECT_EQ(look(), "shown usable active");

  int clicks = 0;
  const auto click = widget.ButtonClick.Subscribe([&] { ++clicks; });
  stage.Tap(object);
  EXPECT_EQ(clicks, 1);
  // A weak pointer can tell that the object is gone without keeping it alive.
  const auto alive = object.Weak();
  widget.HideAndDestroy();
  stage.loop.Advance(0.25);
  // Destruction waits for the hiding: the object is still there after 0.25 seconds and gone by
  // 0.35.
  EXPECT_FALSE(alive.expired());
  stage.loop.Advance(0.1);
  EXPECT_TRUE(alive.expired());
}

TEST(RadialProgressBarTest, FillsItsPartOfTheRing) {
  Stage stage(R"(<Ring view="RadialProgressBar" from=".25" to=".75"/>)");
  stage.templates.AddView<RadialProgressBar>();
  const Engine::SceneObject& object = stage.Create();
  object.Find<RadialProgressBar>()->SetProgressPercent(50);
  // Half of the way from .25 to .75 is .25 + .5 * .5 = .5.
  EXPECT_EQ(object.Find<Engine::Ring>()->Fill(), 0.5f);
}

TEST(CountdownTimerUITest, ShowsTheTwoLargestUnits) {
  using namespace std::chrono;
  StringTable strings;
  strings.Read(
      "Event_Timer_Days = Days {0} {1}\n"
      "Event_Timer_Hours = Hours {0} {1}");
  SetStrings(strings);
  Stage stage(R"(<Text view="CountdownTimerUI"/>)");
  stage.templates.AddView<CountdownTimerUI>();
  // Ties Now() to the loop, so that running a frame also moves the countdown. The result has to be
  // kept for as long as that should hold.
  const auto clock = Velmora::DateTimeWrapper::SetDeviceClock(stage.loop.WallTime());
  const Engine::SceneObject& object = stage.Create();
  const auto after = [&](Velmora::Ticks time) {
    object.Find<CountdownTimerUI>()->Init(Velmora::DateTimeWrapper::Now() + time);
    return object.Find<Engine::Label>()->Text();
  };
  // From one day on, days and hours are shown, so the 30 minutes are dropped.
  EXPECT_EQ(after(days(1) + minutes(30)), "Days 1 0");
  // An end in the past is shown as zero, not as a negative time.
  EXPECT_EQ(after(-hours(1)), "Hours 0 0");
  EXPECT_EQ(after(hours(23) + minutes(59) + seconds(30)), "Hours 23 59");
  // 29 seconds leave 23:59:01, still minute 59; the 2 seconds after that leave 23:58:59.
  stage.loop.RunFrame(29);
  EXPECT_EQ(object.Find<Engine::Label>()->Text(), "Hours 23 59");
  stage.loop.RunFrame(2);
  EXPECT_EQ(object.Find<Engine::Label>()->Text(), "Hours 23 58");
}

TEST(DestroyInProductionBuildTest, GoesOnlyFromReleaseBuildsOnPhones) {
  const struct {
    const char* platform;
    bool isDevelopment, stays;
  } cases[] = {
      {"Android", false, false}, {"iOS", false, false}, {"Android", true, true}, {"Linux", false, true}};
  Stage stage(R"(<Object><Object name="tools"/></Object>)");
  for (const auto& [platform, isDevelopment, stays] : cases) {
    Engine::SceneObject& screen = stage.Create();
    // The build kind and platform are passed in, so every case can be tried on one machine.
    screen.Get("tools").Add<DestroyInProductionBuild>(Velmora::BuildKind{isDevelopment}, platform);
    // The object goes with the next frame, so one has to run before the look, even if it takes no
    // time.
    stage.loop.RunFrame(0);
    EXPECT_EQ(screen.FindBelow("tools") != nullptr, stays) << platform;
  }
}

TEST(LocalizeStringCombinedTest, PutsEachTextOnItsOwnLine) {
  StringTable strings;
  strings.Read("A = First {0}\nB = Second");
  SetStrings(strings);
  Stage stage(R"(<Text text="as designed"/>)");
  const auto textOf = [&](std::vector<std::string> keys) {
    Engine::SceneObject& object = stage.Create();
    object.Add<LocalizeStringCombined>(std::move(keys));
    return object.Find<Engine::Label>()->Text();
  };
  // An empty key gives no line, each text ends with a line break, the last one included, and the
  // placeholder stays unfilled.
  EXPECT_EQ(textOf({"A", "", "B"}), "First {0}\nSecond\n");
  EXPECT_EQ(textOf({}), "as designed");
}

}  // namespace
}  // namespace Tilvane
