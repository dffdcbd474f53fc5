#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Frames.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// The game code between the menu's trivia button and a table on which every word has appeared; the limit is
// 300 ms. The first draw, which decodes the pictures, is reported apart.

namespace Tilvane {
namespace {

constexpr double SecondsOfAnimations = 1.5;

void FirstEntryOfTrivia(benchmark::State& state) {
  const Engine::CanvasFit fit{1080, 2340};
  for (auto _ : state) {
    const TemporaryFolder folder;
    Game game({ShippedAssets(), folder.path}, fit);
    game.Start();
    game.Loop().Advance(10);
    auto& notifier = game.Services().Get<ChangeRootStateNotifier>();
    notifier.RequestMainMenu();
    game.Loop().Advance(3);
    Engine::DrawList frame;
    game.Scene().Draw(frame, fit.pixelScale, Engine::Scene::Decoding::OnWorkers);

    const double start = ThreadMilliseconds();
    notifier.RequestTriviaMode();
    game.Loop().Advance(SecondsOfAnimations);
    const double ready = ThreadMilliseconds();
    state.SetIterationTime((ready - start) / 1e3);
    game.Scene().Draw(frame, fit.pixelScale, Engine::Scene::Decoding::OnWorkers);
    state.counters["first_draw_ms"] = ThreadMilliseconds() - ready;
    if (notifier.IsChangingState() || !game.Scene().Root().FindBelow("TriviaGameScreen")) {
      return state.SkipWithError("The level has not opened.");
    }
  }
}
BENCHMARK(FirstEntryOfTrivia)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace Tilvane
