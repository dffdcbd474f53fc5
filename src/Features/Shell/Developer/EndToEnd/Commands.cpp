/*
 * Records and replays end-to-end tests. Both ways build a Session from the state data, let it add
 * its services to the game's container, and afterwards ask it for the result. A recording goes
 * through the program's normal run, while a replay drives the game loop itself, frame by frame,
 * until the session has a result or game time lags too far behind.
 */
#include "Features/Shell/Developer/EndToEnd/Commands.h"

#include <cstdio>

#include "App/Game.h"
#include "App/Options.h"
#include "App/Run.h"
#include "Engine/Core/Files.h"
#include "Engine/Scene/Shot.h"
#include "Features/Shell/Developer/EndToEnd/Session.h"
#include "Platform/Device.h"

namespace Velmora::EndToEnd {

namespace fs = std::filesystem;

namespace {

constexpr int Width = 540, Height = 1170;
constexpr double LongestStandstill = 60;  // seconds without game time

// Captures what a replay needs to begin in the same state. A storage file that cannot be read
// becomes an empty string, and the date is cut to whole seconds.
RecordingData StartingFrom(const fs::path& dataFolder) {
  return {.configs = SegmentationSubstitutor{dataFolder}.ReadCache(),
          .playerData = Engine::ReadFile(dataFolder / StoragePaths::FileUserStorageKey).value_or(""),
          .setup = {.date = {DateTime::FromUtc(
                                 std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now()))
                                 .time},
                    .seed = Engine::Random().NextInt(1, 1'000'000),
                    .language = Device().Language()}};
}

}  // namespace

TestResult Replay(ETEStateData stateData, const std::string& assets, const std::string& failureShot) {
  stateData.currentState = InEditorState::Playing;
  // Declared before the game and thus destroyed after it, because the services installed through
  // the lambda belong to a session that is captured by reference.
  Session session(std::move(stateData));
  Tilvane::Game game({assets, session.DataFolder()}, {Width, Height},
                     [&](ContainerBuilder& builder) { session.Install(builder); });
  game.Start();

  Engine::Loop& loop = game.Loop();
  // The gap between the clocks carries over from one standstill to the next. If both start
  // together, two standstills of 30 seconds reach the limit of 60.
  while (!session.Result() && loop.RealTime().Now() - loop.GameTime().Now() < LongestStandstill) {
    loop.RunFrame(Engine::Loop::FrameTime);
  }
  // A result that arrives in the last permitted frame still wins over the timeout error.
  const TestResult result = session.Result().value_or(
      TestResult{.TestName = session.Data().name,
                 .Playtime = static_cast<int>(ToMilliseconds(loop.RealTime().Now())),
                 .Error = TestError{"Game time stands still", ErrorType::UnableToProcessInteraction}});
  if (result.Error && !failureShot.empty()) Engine::WriteShot(game.Scene(), Width, Height, failureShot);
  return result;
}

int RunRecording(const fs::path& file, std::vector<char*> otherArguments) {
  ETEStateData stateData = ETEStateData::Load(file, InEditorState::Recording);
  // Parsed before --data is appended below: the starting state comes from the tester's own folder,
  // while the game then runs on the session's folder.
  stateData.selectedRecording = StartingFrom(Tilvane::Options::Parse(otherArguments).dataFolder);
  Session session(std::move(stateData));

  // Named strings, because the argument list holds bare char pointers that must stay valid until
  // Run returns.
  std::string option = "--data", folder = session.DataFolder();
  otherArguments.insert(otherArguments.end(), {option.data(), folder.data()});
  const int exitCode = Tilvane::Run(static_cast<int>(otherArguments.size()), otherArguments.data(),
                                    [&](ContainerBuilder& builder) { session.Install(builder); });
  // Throws before the save, so the recording file is left as it was. The same holds for an empty
  // record.
  if (session.Result()) throw std::runtime_error(session.Result()->ToString());
  if (!session.Data().record.empty()) session.Data().Save(file);
  return exitCode;
}

int RunReplay(const fs::path& file) {
  // Works on a copy of the path: "menu.json" gives "menu.failed.png" beside the recording.
  const std::string shot = fs::path(file).replace_extension(".failed.png");
  const TestResult result =
      Replay(ETEStateData::Load(file, InEditorState::Playing), Tilvane::AssetsFolder(), shot);
  std::puts(result.ToString().c_str());
  return result.IsSuccess() ? 0 : 1;
}

}  // namespace Velmora::EndToEnd
