/*
 * Tests the recording and replay of play sessions. A Harness puts one small screen and a container
 * on a stage; in recording mode, clicks and analytics events are written to JSON, and in playing
 * mode that JSON is played back and compared with the events that arrive. OneClickOnPlay() links
 * the two, as its recording is the input for most replay tests. The remaining tests cover how
 * elements get and lose their ids, and how a single heard event is matched with recorded ones.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Toggle.h"
#include "Features/Shell/Developer/EndToEnd/ElementIds.h"
#include "Features/Shell/Developer/EndToEnd/RecorderContainer.h"
#include "Support/ConsoleLines.h"
#include "Support/Stage.h"

namespace Velmora::EndToEnd {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* Screen = R"(<Object fill="both">
  <Button name="play" size="200 200"/>
  <Object toggles="one">
    <Toggle name="option" at="0 300" size="100 100" on="yes"/>
    <Toggle name="option" at="200 300" size="100 100"/>
  </Object>
  <Object name="pad" anchor="top-left" size="540 1170" at="0 -780" touch="yes"/>
  <Object name="cover" fill="both" touch="yes" active="no"/>
</Object>)";

struct Bus : IAnalyticsEventInfoInvoker {
  // Events go out as InHouse, which the JSON below shows as AnalyticsType 8.
  void Send(const std::string& name, const AnalyticsParams& parameters = {}) {
    EventInvoked({name, AnalyticsType::InHouse, parameters});
  }
};

// The harness on one screen, whose button "play" sends an event.
struct Harness : IPlayerApplier {
  explicit Harness(ETEStateData data) : state(std::move(data)) {
    AddElementIds(stage.templates);
    auto& object = stage.scene.Root().AddChild("EndToEnd");
    // Subscribes before the container exists, because a replay of an empty recording ends while it
    // is being created and its result would be missed. This connection is local and ends with the
    // constructor, while `completed` lives as long as the harness.
    const Engine::Connection created = RecorderContainer::ContainerCreated.Subscribe([this] {
      completed = Run().GetPlayer().PlayingCompleted.Subscribe([this](const auto& ended) { result = ended; });
    });
    object.Add<SceneContainer>(RecorderContainer::Surroundings{stage.loop, state, *this, {}});
    proxy.emplace(bus);
    // Created after the container and the proxy, so that the elements find a container to register
    // with and the first event is already heard.
    screen = &stage.Create();
    // Calls whatever `onPlay` holds at the time of the click, so a test can replace it after
    // construction.
    click = screen->Get<Engine::Button>("play").Clicked.Subscribe([this] { onPlay(); });
  }
  void ApplySnapshot(const std::string&) override {}
  // The container is reached through one static instance, so tests let a harness go before they
  // build the next.
  static RecorderContainer& Run() { return *RecorderContainer::Instance(); }

  ETEStateData state;
  Stage stage{Screen};
  Bus bus;
  std::optional<AnalyticsProxy> proxy;
  Engine::SceneObject* screen;
  std::function<void()> onPlay = [this] { bus.Send("start", {{"level", 7}, {"place", "main"}}); };
  Engine::Connection click, completed;
  std::optional<TestResult> result;
};

ETEStateData OneClickOnPlay() {
  // This harness is gone when the function returns; only the JSON is passed on. The recording
  // lasts two seconds, with the click in the middle.
  Harness harness({.currentState = InEditorState::Recording});
  harness.stage.loop.Advance(1);
  harness.stage.Tap(harness.screen->Get("play"));
  harness.stage.loop.Advance(1);
  return {InEditorState::Playing,
          {.name = "click", .record = Harness::Run().GetRecorder().EndRecording().ToJson()}};
}

TEST(RecorderTest, WritesClicksAndTheirEventsInTheFixedFormat) {
  Harness harness({.currentState = InEditorState::Recording, .eventsBlackList = EventsBlackList{{"noise"}}});
  auto& stage = harness.stage;
  // A parameter without a value is written with null for both its value and its type name.
  harness.bus.Send("launch", {{"none", std::monostate()}});
  harness.bus.Send("noise");
  stage.loop.Advance(1.2345);
  // Sent before the tap but with no time passing in between, so it is filed under event_1 together
  // with the "start" that the click causes.
  harness.bus.Send("early");
  stage.Tap(harness.screen->Get("play"));
  // Halves of a millisecond go to the even number: 1234.5 became 1234 above, and 1235.5 becomes
  // 1236 here.
  stage.loop.Advance(1.2355);
  // Both toggles are called "option", so the second one gets the id "Test/option[2]".
  stage.Tap(*harness.screen->Get("option").Parent()->Children().back());
  // A bare touch area also records where it was pressed, as x 0.25 and y 0.875, and an empty
  // payload. Buttons and toggles record zeros and null.
  stage.scene.Pointer().Press({270, 292.5f});
  stage.scene.Pointer().Release();

  const std::string json = Harness::Run().GetRecorder().EndRecording().ToJson();
  EXPECT_EQ(json, R"({"entries":[
  {"id":"event_0","elementUniqueId":"Start Recording","msFromPrevious":0,"actionType":1,"payload":null,"x":0.0,"y":0.0},
  {"id":"event_1","elementUniqueId":"Test/play","msFromPrevious":1234,"actionType":0,"payload":null,"x":0.0,"y":0.0},
  {"id":"event_2","elementUniqueId":"Test/option[2]","msFromPrevious":1236,"actionType":0,"payload":null,"x":0.0,"y":0.0},
  {"id":"event_3","elementUniqueId":"Test/pad","msFromPrevious":0,"actionType":0,"payload":"","x":0.25,"y":0.875},
  {"id":"event_4","elementUniqueId":"End Recording","msFromPrevious":0,"actionType":1,"payload":null,"x":0.0,"y":0.0}],
"analyticsEntryBatches":[
  {"startPoint":"event_0","analyticsEntries":[
    {"eventName":"launch","parameters":{"none":{"param":null,"runtimeTypeName":null}},"AnalyticsType":8}]},
  {"startPoint":"event_1","analyticsEntries":[
    {"eventName":"early","parameters":{},"AnalyticsType":8},
    {"eventName":"start","parameters":{"level":{"param":7,"runtimeTypeName":"int"},"place":{"param":"main","runtimeTypeName":"string"}},"AnalyticsType":8}]}]}
)");
  EXPECT_EQ(Recording::FromJson(json)->ToJson(), json);
}

TEST(RecorderTest, OfTwoOverlappingScreensTheOneThatStaysHasTheIds) {
  for (const bool isOldOneClosed : {true, false}) {
    ConsoleLines console;
    Harness harness({.currentState = InEditorState::Recording});
    const auto holder = [] {
      return &Harness::Run().ComponentsContainer().TryGetContainer("Test/play")->Object();
    };
    // Both screens carry the same ids. The older one holds them at first, and the overlap alone is
    // no error.
    Engine::SceneObject *leaving = harness.screen, *staying = &harness.stage.Create();
    EXPECT_EQ(console.Take(), "");
    EXPECT_EQ(holder(), &leaving->Get("play"));

    // In the second round the newer screen closes, so the ids have to remain with the older one
    // instead of passing over.
    if (!isOldOneClosed) std::swap(leaving, staying);
    leaving->Destroy();
    harness.stage.loop.Advance(0.1);
    EXPECT_EQ(holder(), &staying->Get("play"));
    harness.stage.Tap(staying->Get("play"));
    // Entry 0 is "Start Recording", so the click is entry 1.
    EXPECT_EQ(Harness::Run().GetRecorder().EndRecording().entries.at(1).elementUniqueId, "Test/play");
  }
}

TEST(RecorderTest, TwoElementsOfOneScreenWithTheSameIdAreAnError) {
  ConsoleLines console;
  Harness harness({.currentState = InEditorState::Recording});
  Engine::SceneObject& leaving = harness.stage.Create();
  // "old" sits on another screen and takes the id first, which is allowed. The clash lies between
  // "first" and "second" on the same screen, and the message names the later one.
  for (const auto& [screen, name] :
       {std::pair{&leaving, "old"}, {harness.screen, "first"}, {harness.screen, "second"}}) {
    Engine::SceneObject& element = screen->AddChild(name);
    element.Add<Engine::TouchArea>();
    // A holder without a recordable component would be reported for that instead, as the next test
    // shows.
    element.Add<RecordedPointerContainer>();
    element.Add<MonoUniqueContainer>("same");
  }
  harness.stage.loop.Advance(0.1);
  EXPECT_THAT(console.Take(), HasSubstr("same unique id already exists! second, id: same"));
}

TEST(RecorderTest, AHolderWithoutAnElementOrWithASecondOneIsLeftOut) {
  ConsoleLines console;
  Harness harness({.currentState = InEditorState::Recording});
  harness.screen->AddChild("bare").Add<MonoUniqueContainer>("bare");
  // The button already has the holder of "Test/play". With a second one neither id is kept, so
  // "Test/play" is gone as well.
  harness.screen->Get("play").Add<MonoUniqueContainer>("second");
  harness.stage.loop.Advance(0.1);
  const std::string errors = console.Take();
  EXPECT_THAT(errors, HasSubstr("[EndToEnd] bare object doesn't have any component"));
  EXPECT_THAT(errors, HasSubstr("[EndToEnd] play has more than 1 MonoUniqueContainer"));
  for (const char* id : {"bare", "second", "Test/play"})
    EXPECT_FALSE(Harness::Run().ComponentsContainer().TryGetContainer(id)) << id;
}

TEST(ReplayTest, EndsWithTheFirstFailure) {
  // Each harness gets a copy of this state, so one recording serves all cases.
  const ETEStateData state = OneClickOnPlay();
  const std::string object = "Unable to proceed test, object with id Test/play ";
  // The first case changes nothing and shows that the recording passes by itself. In the others
  // the click finds no element, finds one that is covered or switched off, makes the handler
  // throw, or goes through without its event.
  const std::pair<std::function<void(Harness&)>, std::string> cases[] = {
      {[](Harness&) {}, "click passed"},
      {[](Harness& h) { h.onPlay = [] {}; }, "wasn't received\n  missing: start level 7 place main"},
      {[](Harness& h) { h.screen->SetActive(false); }, object + "isn't available"},
      {[](Harness& h) { h.screen->Destroy(); }, object + "isn't available"},
      {[](Harness& h) { h.screen->Get("cover").SetActive(true); }, object + "signaled that it isn't ready"},
      {[](Harness& h) { h.screen->Get<Engine::Button>("play").SetInteractable(false); }, object + "signaled"},
      {[](Harness& h) { h.onPlay = [] { throw std::runtime_error("oops"); }; },
       object + "throw an error: oops"},
  };
  for (const auto& [change, expected] : cases) {
    Harness harness(state);
    change(harness);
    harness.stage.loop.Advance(2.5);
    // The empty default makes a replay that hasn't ended fail this check with a readable text,
    // where value() would throw.
    EXPECT_THAT(harness.result.value_or(TestResult()).ToString(), HasSubstr(expected));
  }
}

TEST(ReplayTest, WaitsInGameTime) {
  Harness harness(OneClickOnPlay());
  harness.stage.loop.SetTimeScale(2);
  harness.stage.loop.Advance(1.5);
  // At double speed the two recorded seconds of game time take one second, so Playtime counts real
  // time. The 40 ms leave room for whole frames.
  EXPECT_NEAR(harness.result.value().Playtime, 1000, 40);
}

TEST(ReplayTest, AnUnheardEventOnTheIgnoringListIsExcusedAndListed) {
  ETEStateData state = OneClickOnPlay();
  // Naming "level" alone is enough to excuse the whole missing event, although "place" was
  // recorded with it.
  state.globalIgnoringEvents = IgnoringEvents{{{.eventName = "start", .parameters = {"level"}}}};
  Harness harness(state);
  harness.onPlay = [] {};
  harness.stage.loop.Advance(3);
  ASSERT_TRUE(harness.result && harness.result->IsSuccess());
  EXPECT_THAT(harness.result->BlackListEvents, ElementsAre(InvalidEvent{"start", {"level"}}));
}

TEST(ReplayTest, WhatIsNoRecordingFails) {
  for (const char* text :
       {"", "[]", R"({"entries":[],"analyticsEntryBatches":[]})", R"({"entries":[{"id":1}]})"}) {
    const Harness harness({InEditorState::Playing, {.name = "bad", .record = text}});
    // No time has passed since construction, so the failure has to come at once, even for text
    // that isn't valid JSON.
    ASSERT_TRUE(harness.result) << text;
    EXPECT_EQ(harness.result->ToString(), "bad failed after 0 ms: Recording is empty, nothing to play");
  }
}

TEST(EventValidatorTest, ComparesNamesAndTypesButNoValues) {
  using enum AnalyticsType;
  const auto event = [](const AnalyticsParams& parameters, AnalyticsType type = InHouse) {
    return AnalyticsEntry{"e", EventsConverter::ConvertToAnalyticsParams(parameters), type};
  };
  // The second field extends the excuse to events that differ in their analytics type; with false,
  // the Firebase event below stays a mismatch. The third limits it to the parameters named.
  const IgnoringEventData whole{"e"}, butTargets{"e", false}, onlyB{"e", true, {"b"}};
  const struct {
    AnalyticsEntry heard;
    const IgnoringEventData* ignoring;
    std::string expected;  // of two equal recorded events: v valid, i ignored, - neither
  } cases[] = {
      {event({{"a", 9}, {"b", "other"}, {"extra", 1}}), nullptr, "v -"},
      {event({{"a", std::int64_t{1}}, {"b", "x"}}), nullptr, "- -"},
      {event({{"a", 1}}), nullptr, "- -"},
      {event({{"a", 1}, {"b", "x"}}, Firebase), nullptr, "- -"},
      {event({}, Firebase), &whole, "vi vi"},
      {event({}, Firebase), &butTargets, "- -"},
      {event({{"a", 1}}), &onlyB, "vi vi"},
      {event({{"a", 1}, {"extra", 1}}), &onlyB, "i i"},
  };
  // In the first row the values differ and a parameter is added, yet the event is valid, and it
  // uses up just one of the two recorded events. An int64 in place of an int, a lacking "b" or
  // another analytics type makes it fail. An excuse marks both recorded events, but with "extra"
  // added they are ignored without being valid.
  for (const auto& [heard, ignoring, expected] : cases) {
    std::vector<EventContainer> recorded(2, {event({{"a", 1}, {"b", "x"}})});
    // Without an excuse for "e" the list still has an entry, under another name, so the lookup by
    // name is tested too.
    const IgnoringEvents list{{ignoring ? *ignoring : IgnoringEventData{"another"}}};
    EventValidator::ValidateEvents(heard, recorded, &list);
    const auto marks = [](const EventContainer& container) -> std::string {
      return container.IsValid ? container.IsIgnored ? "vi" : "v" : container.IsIgnored ? "i" : "-";
    };
    EXPECT_EQ(marks(recorded[0]) + ' ' + marks(recorded[1]), expected);
    // A recorded event of this name counts as processed even when nothing matched.
    EXPECT_TRUE(recorded[0].IsProcessed);
  }
}

}  // namespace
}  // namespace Velmora::EndToEnd
