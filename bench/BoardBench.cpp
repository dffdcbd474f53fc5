#include <benchmark/benchmark.h>
#include <csignal>
#include <sys/wait.h>
#include <thread>

#include "App/Game.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Spawn.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// What a frame of a level costs the game. Filling the pixels comes on top, and is the graphics chip's work on
// a phone.
namespace Tilvane {
namespace {

class Level {
 public:
  Level() {
    _game.Start();
    _game.Loop().Advance(1);
    _game.Services().Get<UserDataProvider>().CompleteFirstTutorial(false);
    _game.Services().Get<ChangeRootStateNotifier>().RequestCoreGame({});
    _game.Loop().Advance(3);
  }

  Engine::Pointer& Finger() { return _game.Scene().Pointer(); }
  void PlayFrame() {
    _game.Loop().RunFrame(Engine::Loop::FrameTime);
    if (!_game.Scene().HasChanged()) return;
    _frame.quads.clear();
    _game.Scene().Draw(_frame, _fit.pixelScale, Engine::Scene::Decoding::OnWorkers);
  }

 private:
  TemporaryFolder _folder;
  const Engine::CanvasFit _fit{1080, 2340};
  Game _game{{ShippedAssets(), _folder.path.string()}, _fit};
  Engine::DrawList _frame;
};

void FrameAtRest(benchmark::State& state) {
  Level level;
  for (auto _ : state) level.PlayFrame();
}
BENCHMARK(FrameAtRest)->Unit(benchmark::kMicrosecond);

// The real program in its window, all threads, measured from outside. It shows the sample board, because a
// new player would get a tutorial. Needs a display.
void BoardLeftAlone(benchmark::State& state) {
  constexpr std::chrono::seconds UntilMusicHasFadedIn(8), Measured(20);
  const TemporaryFolder folder;
  const pid_t process = Spawn("../tilvane", {"--data", folder.path, "--screen", "Game_6x4"});
  std::this_thread::sleep_for(UntilMusicHasFadedIn);
  if (process == 0 || waitpid(process, nullptr, WNOHANG) != 0) {
    return state.SkipWithError("It does not start: is there a display?");
  }
  const double before = CpuSeconds(process);
  for (auto _ : state) std::this_thread::sleep_for(Measured);
  state.counters["CPU s/s"] = (CpuSeconds(process) - before) / Measured.count();
  kill(process, SIGTERM);
  waitpid(process, nullptr, 0);
}
BENCHMARK(BoardLeftAlone)->Iterations(1)->Unit(benchmark::kSecond);

void FrameWhileDragging(benchmark::State& state) {
  Level level;
  level.Finger().Press({540, 1000});
  float way = 0;
  for (auto _ : state) {
    way += 0.05f;
    level.Finger().Move({540 + 400 * std::sin(way), 1150 + 400 * std::cos(way / 3)});
    level.PlayFrame();
  }
}
BENCHMARK(FrameWhileDragging)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tilvane
