/*
 * Replays stored recordings against the shipped assets and fails, with the replay's own report,
 * when one does not succeed. With TILVANE_RECORD set, each parameterized case first lets
 * ScriptedTester play its clicks on a running game, writes the JSON that the recorder returns and
 * then replays that new file in the usual way. The session supplies the game's data folder and
 * installs itself through the container builder, and the recorder is then reached through the
 * static RecorderContainer::Instance(). A separate test alters a loaded recording in memory to see
 * how a failed replay names the event.
 */
#include <gmock/gmock.h>

#include "App/Game.h"
#include "Engine/Core/Files.h"
#include "Features/Shell/Developer/EndToEnd/Commands.h"
#include "Features/Shell/Developer/EndToEnd/Session.h"
#include "Support/Environment.h"
#include "Support/ShippedAssets.h"

// The smoke test: replays the recordings in tests/Recordings. When the game has changed on purpose, this
// records them anew from the scripts below:
//   TILVANE_RECORD=1 ./test RecordingsTest
namespace Velmora::EndToEnd {
namespace {

using testing::HasSubstr;

// The name is also the file name of the recording, so a new script needs one run with
// TILVANE_RECORD before its replay has a file to load.
struct Script {
  std::string name;
  // Matched with ends_with, so a longer end such as "DailyChallengesScreen/playButton" tells apart
  // buttons that share their last part.
  std::vector<std::string> clicks;  // the ends of element ids
};

// GoogleTest finds this by argument-dependent lookup and uses it to show the parameter of a case,
// which it would otherwise print as raw bytes.
void PrintTo(const Script& script, std::ostream* out) { *out << script.name; }

const Script Scripts[] = {
    {"level", {"/play", "/pause", "/winButton", "/next-level", "/pause"}},
    {"daily", {"/dailyBanner", "DailyChallengesScreen/playButton", "/pause", "/winButton", "/next-level"}},
    {"league-race-language",
     {"/leagueWidgetButton", "LeagueScreen/back", "/RaceWidgetButton", "RaceScreen/back", "/settingsButton",
      "/languageButton", "/German", "/applyButton", "/settingsButton"}},
};

// What gets a popup or a tutorial out of the way, the most preferred first.
constexpr const char* WaysOn[] = {
    "/next",          "/nextButton",    "/claim",    "/continue",    "/continueButton",
    "/continuePage1", "/continuePage2", "/okButton", "/closeButton", "/close",
    "/mainButton",    "/backButton",    "/back"};

std::string FileOf(const std::string& name) {
  return ProjectFolder() + "/tests/Recordings/" + name + ".json";
}

// Plays a script with real touches while the recorder runs.
class ScriptedTester {
 public:
  explicit ScriptedTester(const std::string& file)
      : _session(ETEStateData::Load(file, InEditorState::Recording)),
        _game({ShippedAssets(), _session.DataFolder()}, {540, 1170},
              [this](ContainerBuilder& builder) { _session.Install(builder); }) {
    _game.Start();
  }

  // Waits for the element, and answers the popups that come before it.
  void Click(const std::string& idEnd) {
    // The wanted element is tried before the ways on. If a popup with "/close" hides "/play", the
    // first attempt taps "/close" and the second, after another quiet wait, taps "/play".
    for (int attempt = 0; attempt < 20; ++attempt) {
      WaitUntilQuiet();
      if (TryTap(idEnd)) return;
      // any_of stops at the first successful tap, so an attempt presses at most one of these
      // buttons and the screen settles before the next. If none is there, the attempt has merely
      // waited.
      std::ignore = std::ranges::any_of(WaysOn, [this](const char* wayOn) { return TryTap(wayOn); });
    }
    std::string others;
    for (const MonoUniqueContainer* element : Clickable()) others += "\n  " + element->UniqueId();
    throw std::runtime_error(idEnd + " never became clickable. These are:" + others + "\nAfter:" + _clicked);
  }

  // The wait comes first so that what follows from the last click still happens while the recorder
  // runs.
  std::string End() {
    WaitUntilQuiet();
    return RecorderContainer::Instance()->GetRecorder().EndRecording().ToJson();
  }

 private:
  static constexpr double Look = 0.25, Quiet = 2;  // seconds

  // Until the clickable elements have stayed the same for longer than a popup takes to come.
  void WaitUntilQuiet() {
    auto before = Clickable();
    // Eight equal looks in a row, 8 * 0.25, make the two seconds; a single change sets the count
    // back to 0.
    for (double quiet = 0; quiet < Quiet;) {
      _game.Loop().Advance(Look);
      const auto now = Clickable();
      // exchange returns the former list and stores the new one for the next look, so each look is
      // compared with the one just before it.
      quiet = now == std::exchange(before, now) ? quiet + Look : 0;
    }
  }

  static std::vector<MonoUniqueContainer*> Clickable() {
    auto elements = RecorderContainer::Instance()->ComponentsContainer().Containers();
    std::erase_if(elements,
                  [](auto* element) { return !UIInteraction::IsUIObjectClickable(element->Object()); });
    return elements;
  }

  // Returns after the first match, as the press may change the very elements being walked through.
  // The list is fetched anew for each call for the same reason.
  bool TryTap(std::string_view idEnd) {
    for (const MonoUniqueContainer* element : Clickable()) {
      if (!element->UniqueId().ends_with(idEnd)) continue;
      _clicked += "\n  " + element->UniqueId();
      _game.Scene().Pointer().Press(element->Object().CanvasRect().Center());
      _game.Scene().Pointer().Release();
      return true;
    }
    return false;
  }

  // Holds the ways on as well as the script's clicks, so the error shows the real path to the
  // point where it got stuck.
  std::string _clicked;
  // Declared before _game, whose construction uses the session's data folder and whose install
  // callback calls it.
  Session _session;
  Tilvane::Game _game;
};

class RecordingsTest : public testing::TestWithParam<Script> {};

TEST_P(RecordingsTest, Replays) {
  const std::string file = FileOf(GetParam().name);
  if (FromEnvironment("TILVANE_RECORD", 0)) {
    // Lives in this block so that the recording game and its session are gone before Replay runs.
    ScriptedTester tester(file);
    for (const std::string& click : GetParam().clicks) tester.Click(click);
    Engine::WriteFileSafely(file, tester.End());
  }
  const TestResult result = Replay(ETEStateData::Load(file, InEditorState::Playing), ShippedAssets());
  EXPECT_TRUE(result.IsSuccess()) << result.ToString()
                                  << "\nIf the game has changed on purpose, record anew: "
                                  << "TILVANE_RECORD=1 ./test RecordingsTest";
}

INSTANTIATE_TEST_SUITE_P(Shipped, RecordingsTest, testing::ValuesIn(Scripts));

TEST(RecordingsFailureTest, AnEventThatTheGameNoLongerSendsIsNamed) {
  ETEStateData state = ETEStateData::Load(FileOf("level"), InEditorState::Playing);
  Recording recording = Recording::FromJson(state.selectedRecording.record).value();
  // The recording is JSON text inside the state, so it is parsed, changed and written back. The
  // at() calls throw if the recording has no second batch or that batch is empty.
  recording.analyticsEntryBatches.at(1).analyticsEntries.at(0).eventName = "g_gone";
  state.selectedRecording.record = recording.ToJson();
  const TestResult result = Replay(std::move(state), ShippedAssets());
  // Must stop the test here, since the next line dereferences the error.
  ASSERT_TRUE(result.Error);
  EXPECT_THAT(result.Error->InvalidEvents, testing::SizeIs(1));
  EXPECT_THAT(result.ToString(), HasSubstr("missing: g_gone"));
}

}  // namespace
}  // namespace Velmora::EndToEnd
