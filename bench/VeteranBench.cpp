#include <benchmark/benchmark.h>
#include <csignal>
#include <sys/wait.h>

#include "Features/Common/Config/RemoteConfigs.h"
#include "Frames.h"
#include "Spawn.h"
#include "Support/LifePlayer.h"

// The whole game, for a player who has won 2,000 levels and has every feature open. Needs a display.
namespace Tilvane {
namespace {

using namespace std::chrono_literals;
namespace fs = std::filesystem;

const Engine::CanvasFit Phone(1080, 2340);

std::string DaysAgo(int days) {
  const auto time = std::chrono::floor<Velmora::Ticks>(std::chrono::system_clock::now() - days * 24h);
  return ToText(Velmora::DateTime::FromUtc(time), "yyyy-MM-dd HH:mm");
}

// Has played all modes in the last days, and has seen all of today's popups.
const fs::path& VeteransSave() {
  static const TemporaryFolder save;
  if (!fs::is_empty(save.path)) return save.path;
  constexpr int Days = 4;
  LifePlayer player({.date = DaysAgo(Days)});
  player.GoToMenu();
  while (player.User().LevelNum() <= 2000) player.User().UpdateLevelId();
  for (const auto& reward : player.Get<IConfigsProvider>().GetConfig().data.configs.galleryData.rewards)
    player.User().UserData().rewardsGalleryData.rewardIds.push_back(reward.id);
  player.User().Save();
  player.Launch();
  for (int day = 0; day <= Days; ++day) {
    player.PlayDay(day);
    if (day < Days) player.Sleep();
  }
  player.Quit();
  fs::copy(player.DataFolder(), save.path, fs::copy_options::recursive);
  return save.path;
}

struct Save : TemporaryFolder {
  Save() { fs::copy(VeteransSave(), path, fs::copy_options::recursive); }
};

// In the menu, without a window.
class Veteran : public LifePlayer {
 public:
  explicit Veteran(const fs::path& save = VeteransSave())
      : LifePlayer({.date = DaysAgo(0), .width = 1080, .height = 2340}) {
    Quit();
    fs::remove_all(DataFolder());
    fs::copy(save, DataFolder(), fs::copy_options::recursive);
    Launch();
    GoToMenu();
    PlayFrame();
  }

  // Returns its milliseconds. Filling the pixels comes on top, and is the graphics chip's work on a phone.
  double PlayFrame() {
    const double start = ThreadMilliseconds();
    TheGame().Loop().RunFrame(Engine::Loop::FrameTime);
    if (TheGame().Scene().HasChanged()) {
      _frame.quads.clear();
      TheGame().Scene().Draw(_frame, Phone.pixelScale, Engine::Scene::Decoding::OnWorkers);
    }
    return ThreadMilliseconds() - start;
  }

  // Returns the longest frame from the tap until the next screen has long been there.
  double TimeTap(Engine::SceneObject& button) {
    Press(button.CanvasRect().Center());
    PlayFrame();
    const double start = ThreadMilliseconds();
    Lift();
    double first = ThreadMilliseconds() - start;
    first += PlayFrame();
    return std::max(first, LongestOf(120));
  }

  // Pauses between the frames, so that the workers' results arrive in them.
  double LongestOf(int frames) {
    double longest = 0;
    for (int frame = 0; frame < frames; ++frame) {
      std::this_thread::sleep_for(500us);
      longest = std::max(longest, PlayFrame());
    }
    return longest;
  }

 private:
  Engine::DrawList _frame;
};

// --- The real program ---

// From the start of the process to its first frame, in turns with an empty window. Reports the medians.
void VeteranFirstFrame(benchmark::State& state) {
  const Save save;
  std::vector<double> game, empty;
  const auto time = [&](const char* program) {
    const auto start = std::chrono::steady_clock::now();
    const pid_t process = Spawn(program, {"--once", "--data", save.path});
    int status = 0;
    if (process == 0 || waitpid(process, &status, 0) != process || status != 0)
      state.SkipWithError("It does not start: is there a display?");
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
  };
  for (auto _ : state) {
    game.push_back(time("../tilvane"));
    empty.push_back(time("empty_window"));
  }
  for (auto* times : {&game, &empty}) std::ranges::sort(*times);
  state.counters["game_ms"] = game[game.size() / 2];
  state.counters["empty_window_ms"] = empty[empty.size() / 2];
}
BENCHMARK(VeteranFirstFrame)->Iterations(25)->Unit(benchmark::kMillisecond);

// Peak memory, and the processor time of all threads while nothing moves: in the menu, then in a level.
void VeteranLeftAlone(benchmark::State& state) {
  const Save save;
  const Engine::Vec2 play = Veteran().Find("play")->CanvasRect().Center() * (450.0f / 1080);
  const pid_t process = Spawn("../tilvane", {"--data", save.path});
  const auto measure = [&](const std::string& place) {
    constexpr auto UntilAtRest = 10s, Measured = 20s;
    std::this_thread::sleep_for(UntilAtRest);
    const double before = CpuSeconds(process);
    std::this_thread::sleep_for(Measured);
    state.counters[place + "_CPU_s/s"] = (CpuSeconds(process) - before) / Measured.count();
    state.counters[place + "_MiB"] = PeakMebibytes(process);
  };
  const std::string click = Engine::Fill(
      "xdotool search --name Tilvane mousemove --window %1 {0} {1} click 1", int(play.x), int(play.y));
  for (auto _ : state) {
    measure("menu");
    if (std::system(click.c_str()) != 0) state.SkipWithError("There is no window to click in.");
    measure("level");
  }
  if (process == 0) return;
  kill(process, SIGTERM);
  waitpid(process, nullptr, 0);
}
BENCHMARK(VeteranLeftAlone)->Iterations(1)->Unit(benchmark::kSecond);

// --- Without a window ---

// The longest frame after the last of the taps, on the first visit after a launch.
void VeteranTap(benchmark::State& state, std::vector<std::string> buttons) {
  for (auto _ : state) {
    Veteran player;
    double longest = 0;
    for (const std::string& button : buttons) {
      if (!player.Pilot().Reach(button)) return state.SkipWithError("The button can't be reached.");
      player.PlayFrame();
      longest = player.TimeTap(*player.Find(button));
    }
    state.SetIterationTime(longest / 1e3);
  }
}

[[maybe_unused]] const bool AreTapsRegistered = [] {
  const std::vector<std::string> ways[] = {{"play"},
                                           {"play", "pause"},
                                           {"play", "pause", "mainButton"},
                                           {"dailyBanner"},
                                           {"eventsBanner"},
                                           {"genericGameModesButtonView"},
                                           {"PictureLevelWidgetButton"},
                                           {"streakWidgetButton"},
                                           {"leagueWidgetButton"},
                                           {"rewardsGalleryButton"},
                                           {"libraryButton"},
                                           {"currencyButton"},
                                           {"settingsButton"}};
  for (const auto& way : ways) {
    benchmark::RegisterBenchmark(("VeteranTap/" + way.back()).c_str(), VeteranTap, way)
        ->UseManualTime()
        ->Iterations(3)
        ->Unit(benchmark::kMillisecond);
  }
  return true;
}();

// The longest frames from the winning move to the win screen, and from there to the next level.
void VeteranWin(benchmark::State& state) {
  for (auto _ : state) {
    Veteran player;
    player.Pilot().Use("play");
    player.Pilot().Reach("pause", 2);
    double longest = 0;
    for (const int level = player.User().LevelNum(); player.User().LevelNum() == level;) {
      player.PlayMove();
      longest = std::max(longest, player.LongestOf(300));
    }
    state.SetIterationTime(longest / 1e3);
    if (!player.Pilot().Reach("next-level", 4)) return state.SkipWithError("There is no win screen.");
    player.PlayFrame();
    state.counters["next_level_ms"] = player.TimeTap(*player.Find("next-level"));
  }
}
BENCHMARK(VeteranWin)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

void VeteranDrag(benchmark::State& state) {
  Veteran player;
  player.Pilot().Use("play");
  player.Pilot().Reach("pause", 3);
  player.Press(player.PlaceOf({0, 0}));
  float way = 0;
  for (auto _ : state) {
    way += 0.05f;
    player.MoveTo({540 + 400 * std::sin(way), 1150 + 400 * std::cos(way / 3)});
    player.PlayFrame();
  }
}
BENCHMARK(VeteranDrag)->Iterations(3000)->Unit(benchmark::kMicrosecond);

// The main thread's time from Save to the end of the frame.
void VeteranSave(benchmark::State& state) {
  Veteran player;
  player.Pilot().Use("play");
  player.Pilot().Reach("pause", 3);
  for (auto _ : state) {
    player.User().Save();
    player.PlayFrame();
  }
}
BENCHMARK(VeteranSave)->Iterations(300)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tilvane
