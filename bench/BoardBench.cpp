#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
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
    _game.Services().Get<ChangeRootStateNotifier>().RequestCoreGame();
    _game.Loop().Advance(3);
  }

  Engine::Pointer& Finger() { return _game.Scene().Pointer(); }
  void PlayFrame() {
    _game.Loop().RunFrame(Engine::Loop::FrameTime);
    if (!_game.Scene().HasChanged()) return;
    _frame.quads.clear();
    _game.Scene().Draw(_frame, _fit.pixelScale);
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
