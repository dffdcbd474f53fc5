#include <benchmark/benchmark.h>
#include <chrono>
#include <csignal>
#include <malloc.h>
#include <optional>
#include <string>
#include <sys/wait.h>
#include <thread>
#include <vector>

#include "App/Game.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Modes/Events/EventLevelContainer.h"
#include "Frames.h"
#include "Spawn.h"
#include "Support/ChangedAssets.h"
#include "Support/ConfiguredText.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// What single features add to the start. VeteranBench.cpp has the time to the first frame.

namespace Tilvane {
namespace {

const Engine::CanvasFit Phone(1080, 2340);

// Saves a game that opens on the menu.
void SaveReturningPlayer(const std::string& folder, const std::string& assets = ShippedAssets(),
                         const std::vector<std::string>& pictures = {}, int level = 5) {
  Game game({assets, folder}, Phone);
  game.Start();
  game.Loop().Advance(1);
  auto& user = game.Services().Get<UserDataProvider>();
  user.UserData().rewardsGalleryData.rewardIds = pictures;
  user.UpdateLevelId(level);
  game.Loop().Advance(0.1);
}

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

void PlayFrame(Game& game) {
  game.Loop().RunFrame(Engine::Loop::FrameTime);
  Engine::DrawList frame;
  game.Scene().Draw(frame, Phone.pixelScale, Engine::Scene::Decoding::OnWorkers);
}

// Returns the number of frames, or nothing when the menu doesn't take input within ten seconds.
std::optional<int> PlayUntilMenuInput(Game& game) {
  for (int frames = 0; frames <= 600; ++frames) {
    if (!game.Scene().Pointer().IsBlocked() && game.Scene().Root().FindBelow("MainMenuScreen")) return frames;
    PlayFrame(game);
  }
  return {};
}

// The game's own work from the first frame until the menu takes input, without a window.
void FirstFrameToMenuInput(benchmark::State& state) {
  const TemporaryFolder folder;
  SaveReturningPlayer(folder.path);
  for (auto _ : state) {
    Game game({ShippedAssets(), folder.path}, Phone);
    game.Start();
    PlayFrame(game);
    const auto start = std::chrono::steady_clock::now();
    const std::optional<int> frames = PlayUntilMenuInput(game);
    if (!frames) return state.SkipWithError("The menu doesn't open.");
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    state.counters["frames"] = *frames;
  }
}
BENCHMARK(FirstFrameToMenuInput)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(10);

double HeapMebibytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd) / (1024 * 1024);
}

// From the creation of the game until the menu takes input, without a window: for a player who owns every
// picture, and for a game that has no gallery. The gallery may add 10 ms and 10 MB.
void StartToMenu(benchmark::State& state, bool hasGallery) {
  std::vector<std::string> pictures;
  const auto configure = [&](Config::RemoteConfigs& configs) {
    if (!hasGallery) configs.galleryData = {};
    for (const auto& reward : configs.galleryData.rewards) pictures.push_back(reward.id);
  };
  ChangedAssets changed;
  changed.Write("DefaultRemoteConfigs", ConfiguredText(ShippedAssets(), configure));
  if (!hasGallery) changed.Remove("gallery/");
  const std::string assets = changed.Path();
  const TemporaryFolder folder;
  SaveReturningPlayer(folder.path, assets, pictures);

  for (auto _ : state) {
    const double heapBefore = HeapMebibytes();
    const auto start = std::chrono::steady_clock::now();
    Game game({assets, folder.path}, Phone);
    game.Start();
    if (!PlayUntilMenuInput(game)) return state.SkipWithError("The menu doesn't open.");
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    state.counters["heap_MiB"] = HeapMebibytes() - heapBefore;
    if (game.Scene().Root().Get("rewardsGalleryButton").IsActive() != hasGallery) {
      return state.SkipWithError("The menu's gallery button doesn't match the case.");
    }
  }
}
BENCHMARK_CAPTURE(StartToMenu, WithGallery, true)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);
BENCHMARK_CAPTURE(StartToMenu, WithoutGallery, false)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);

// The same span for a player on level 30, with an event that is running and with events switched off. The
// event may add 5 ms.
void StartWithEvent(benchmark::State& state, bool isRunning) {
  const auto configure = [=](Config::RemoteConfigs& configs) {
    configs.eventsConfig.enabled = isRunning;
    configs.eventsConfig.events.back().startDate = "01.01.2000";  // whatever today is
    configs.eventsConfig.events.back().endDate = "31.12.2999";
  };
  ChangedAssets changed;
  changed.Write("DefaultRemoteConfigs", ConfiguredText(ShippedAssets(), configure));
  const std::string assets = changed.Path();
  const TemporaryFolder folder;
  SaveReturningPlayer(folder.path, assets, {}, 30);

  for (auto _ : state) {
    const double start = ThreadMilliseconds();
    Game game({assets, folder.path}, Phone);
    game.Start();
    if (!PlayUntilMenuInput(game)) return state.SkipWithError("The menu doesn't open.");
    state.SetIterationTime((ThreadMilliseconds() - start) / 1e3);
    if (game.Scene().Root().Get("eventsBanner").IsActive() != isRunning) {
      return state.SkipWithError("The menu's event banner doesn't match the case.");
    }
    // The menu draws its logo in place of the banner, which hides the event's own cost. This is most of it.
    const double beforeLevels = ThreadMilliseconds();
    game.Services().Get<EventLevelContainer>().TryParseLevels("00_Kites");
    state.counters["levels_ms"] = ThreadMilliseconds() - beforeLevels;
  }
}
BENCHMARK_CAPTURE(StartWithEvent, Running, true)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);
BENCHMARK_CAPTURE(StartWithEvent, Off, false)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
}  // namespace Tilvane
