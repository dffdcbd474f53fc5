#include <benchmark/benchmark.h>
#include <chrono>

#include "App/Game.h"
#include "App/StartUp/AdsSteps.h"
#include "Features/Economy/Ads/AdsServiceFacadeInstaller.h"
#include "Platform/Ads/AdScript.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// What the ad stack adds to the start; the limit is 5 ms. A second stack is started in a running game, which
// keeps its cost apart from that of the services that the game needs anyway.

namespace Tilvane {
namespace {

using Engine::Loop;

// The frames that a window would run in a minute.
int WakeUpsAtRest(Loop& loop) {
  int frames = 0;
  for (const double end = loop.RealTime().Now() + 60; loop.RealTime().Now() < end; ++frames) {
    loop.SkipIdleTime(loop.IdleTime());
    loop.RunFrame(0.001);
  }
  return frames;
}

void StartOfTheAdStack(benchmark::State& state) {
  for (auto _ : state) {
    const TemporaryFolder folder;
    Game game({ShippedAssets(), folder.path}, {1080, 2340});
    game.ShowOnly("TestBanner");
    game.Services().Get<Velmora::AdScript>().needsNetwork = false;
    game.Loop().Advance(10);
    state.counters["wake_ups_before"] = WakeUpsAtRest(game.Loop());

    const auto start = std::chrono::steady_clock::now();
    Engine::ContainerBuilder builder;
    AdsServiceFacadeInstaller::Install(builder);
    const auto stack = builder.Build(&game.Services());
    stack->Get<Velmora::AdScript>().needsNetwork = false;
    const auto loadData = stack->Create<AdsDataInitStep>();
    const auto startAds = stack->Create<AdsInitState>();
    Engine::TaskScope steps;
    steps.Start(loadData->Initialize());
    steps.Start(startAds->Initialize());
    if (stack->Get<IAdsServiceFacade>().RewardedReady())
      return state.SkipWithError("This is not a new stack.");
    game.Loop().Advance(0.25);
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());

    if (!stack->Get<IAdsServiceFacade>().RewardedReady()) return state.SkipWithError("No video has loaded.");
    game.Loop().Advance(1);
    state.counters["wake_ups_after"] = WakeUpsAtRest(game.Loop());
  }
}
BENCHMARK(StartOfTheAdStack)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
}  // namespace Tilvane
