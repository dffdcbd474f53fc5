#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Features/Shell/Settings/ISettingsController.h"
#include "Frames.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// What the settings add to the first entry of the menu, when no template has been parsed yet; the limit is 10
// ms.

namespace Tilvane {
namespace {

void LoadingTheSettings(benchmark::State& state) {
  for (auto _ : state) {
    const TemporaryFolder folder;
    Game game({ShippedAssets(), folder.path}, Engine::CanvasFit(1080, 2340));
    game.Start();
    game.Loop().Advance(3);  // a new player starts in a level, so the menu has not loaded them

    const double start = ThreadMilliseconds();
    const auto settings = game.Services().Create<ISettingsController>();
    Engine::TaskScope loading;
    loading.Start(settings->Initialize());
    int frames = 0;
    for (; !loading.IsIdle(); ++frames) game.Loop().RunFrame(Engine::Loop::FrameTime);
    game.Loop().RunFrame(Engine::Loop::FrameTime);  // the layout
    state.SetIterationTime((ThreadMilliseconds() - start) / 1e3);
    state.counters["frames_waited"] = frames;
    if (!settings->IsAvailable()) return state.SkipWithError("The settings have not loaded.");
  }
}
BENCHMARK(LoadingTheSettings)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace Tilvane
