#include <benchmark/benchmark.h>
#include <chrono>
#include <csignal>
#include <fstream>
#include <string>
#include <sys/wait.h>
#include <thread>

#include "App/Game.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Spawn.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// From the start of the process to the first frame on the screen, beside that of an empty window. Needs a
// display.

namespace Tilvane {
namespace {

const Engine::CanvasFit Phone(1080, 2340);

// 0 when the process has ended.
double PeakMebibytes(pid_t process) {
  std::ifstream lines("/proc/" + std::to_string(process) + "/status");
  for (std::string line; std::getline(lines, line);) {
    if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
  }
  return 0;
}

// Read while the process runs: afterwards the system would add this process's memory.
double Mebibytes(pid_t process) {
  double most = 0;
  while (waitpid(process, nullptr, WNOHANG) == 0) {
    most = std::max(most, PeakMebibytes(process));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return most;
}

// Saves a game that opens on the menu.
void SaveReturningPlayer(const std::string& folder) {
  Game game({ShippedAssets(), folder}, Phone);
  game.Start();
  game.Loop().Advance(1);
  game.Services().Get<UserDataProvider>().UpdateLevelId(5);
  game.Loop().Advance(0.1);
}

void Start(benchmark::State& state, const char* program) {
  for (auto _ : state) {
    const pid_t process = Spawn(program, {"--once"});
    int status = 0;
    if (process == 0 || waitpid(process, &status, 0) != process || status != 0) {
      return state.SkipWithError("It does not start: is there a display?");
    }
  }
  state.counters["MiB"] = Mebibytes(Spawn(program, {"--once"}));
}

// What the start would cost if libcurl were linked instead of loaded by the first request.
void StartWithCurl(benchmark::State& state) {
  setenv("LD_PRELOAD", "libcurl.so.4", 1);
  Start(state, "../tilvane");
  unsetenv("LD_PRELOAD");
}

BENCHMARK_CAPTURE(Start, Game, "../tilvane")->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(StartWithCurl)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(Start, EmptyWindow, "empty_window")
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);

// The peak memory of the real program two seconds after its start.
void FirstScreen(benchmark::State& state, bool isReturning) {
  const TemporaryFolder folder;
  if (isReturning) SaveReturningPlayer(folder.path);
  const pid_t process = Spawn("../tilvane", {"--data", folder.path});
  for (auto _ : state) std::this_thread::sleep_for(std::chrono::seconds(2));
  if (process == 0 || waitpid(process, nullptr, WNOHANG) != 0) {
    return state.SkipWithError("It does not start: is there a display?");
  }
  state.counters["MiB"] = PeakMebibytes(process);
  kill(process, SIGTERM);
  waitpid(process, nullptr, 0);
}
BENCHMARK_CAPTURE(FirstScreen, Level, false)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(FirstScreen, Menu, true)->Iterations(1)->Unit(benchmark::kSecond);

// The game's own work from the first frame until the menu takes input, without a window.
void FirstFrameToMenuInput(benchmark::State& state) {
  const TemporaryFolder folder;
  SaveReturningPlayer(folder.path);
  for (auto _ : state) {
    Game game({ShippedAssets(), folder.path}, Phone);
    const auto playFrame = [&] {
      game.Loop().RunFrame(Engine::Loop::FrameTime);
      Engine::DrawList frame;
      game.Scene().Draw(frame, Phone.pixelScale);
    };
    game.Start();
    playFrame();
    const auto start = std::chrono::steady_clock::now();
    int frames = 0;
    for (; game.Scene().Pointer().IsBlocked() || !game.Scene().Root().FindBelow("MainMenuScreen"); ++frames) {
      if (frames == 600) return state.SkipWithError("The menu doesn't open.");
      playFrame();
    }
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    state.counters["frames"] = frames;
  }
}
BENCHMARK(FirstFrameToMenuInput)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace Tilvane
