#include <benchmark/benchmark.h>

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Content/LevelList.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {
namespace {

// What levels cost the start: finding all of them, and reading the one that is played next.
void LoadLevels(benchmark::State& state, const char* library) {
  const Engine::Catalog catalog(ShippedAssets());
  const std::string address = library;
  int count = 0;
  for (auto _ : state) {
    const LevelList levels(catalog.ReadText(address), catalog.ReadText(address + "-map"));
    benchmark::DoNotOptimize(levels.Read(0));
    count = levels.Count();
  }
  state.counters["levels"] = count;
}
BENCHMARK_CAPTURE(LoadLevels, Default, "levels/en/6x4")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadLevels, Alternative, "levels/en/7x5")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LoadLevels, Daily, "levels/en/daily")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tilvane
