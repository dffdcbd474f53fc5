/*
 * Times the two ends of the player's record: saving it during play and parsing it from JSON.
 * MakeVeteran fills a large record from MakeLevel's levels, and both benchmarks use it.
 * SaveAfterAMove goes through SavedRecord and FileStorage with a real folder, while ReadAtStart
 * parses a string in memory and touches no file.
 */
#include <benchmark/benchmark.h>
#include <chrono>
#include <thread>

#include "Features/Common/User/UserData.h"
#include "Modules/Storage/FileStorage.h"
#include "Modules/Storage/SavedRecord.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {
namespace {

Record::LevelData MakeLevel(int tiles) {
  Record::LevelData level;
  for (int i = 0; i < tiles; ++i) {
    level.tileData.emplace_back(TileInfo{.word = "STRAWBERRY", .category = "THINGS THAT ARE RED"});
  }
  level.allCategories = {"THINGS THAT ARE RED", "ON A FARM", "AT THE BEACH", "BEFORE A BALL"};
  level.levelUniqId = "0190b3f2-6c1e-7a44-9d53-2f8f0c6e1a77";
  level.levelHash = "wNLjCZWQeKYOoLAdsRhq3g==";
  level.size = "6x4";
  return level;
}

// A player who has won 2,000 levels of the sequence, and as many days of daily challenges.
Record::UserData MakeVeteran(int days) {
  Record::UserData user;
  user.completedLevelCount = user.lastMapLevelId = user.levelIdInMap = 2000;
  *user.defaultLevelData = MakeLevel(32);
  for (int day = 0; day < days; ++day) {
    // Gives distinct keys of eight digits: day 0 is 10002025, day 1 is 10012025 and day 299 is
    // 12992025. They needn't be real dates. From day 9000 on they would have nine digits.
    const std::string date = std::to_string(10'002'025 + day * 10'000);
    user.dailyData.completedDates.push_back(date);
    user.dailyData.progressByDates[date] = {date, 3, std::make_shared<Record::LevelData>(MakeLevel(0))};
  }
  for (int level = 0; level < 25; ++level) {
    user.eventsData.eventLevels[level] = {level, 1, std::make_shared<Record::LevelData>(MakeLevel(24))};
  }
  user.leagueData.leagueMembers.assign(49, {.name = "Wanderer", .levelCount = 40, .starsCount = 400});
  user.rewardsGalleryData.rewardIds.assign(40, "daily_01_2025");
  return user;
}

// What a move costs the main thread: everything from Save to the end of the frame. The writing itself is a
// worker's.
void SaveAfterAMove(benchmark::State& state) {
  const TemporaryFolder folder;
  Engine::Loop loop;
  Engine::Preferences preferences;
  Velmora::FileStorage storage(loop, preferences, folder.path);
  Velmora::SavedRecord<Record::UserData> user(storage, "user_data.sav");
  user.Load();
  *user = MakeVeteran(static_cast<int>(state.range()));
  for (auto _ : state) {
    user.Save();
    loop.RunFrame(Engine::Loop::FrameTime);
    state.PauseTiming();
    storage.Flush();
    // Or else the next frame finds the worker still busy.
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    // An untimed frame after the write, so that what it leaves for the loop isn't charged to the
    // next Save.
    loop.RunFrame(Engine::Loop::FrameTime);
    state.ResumeTiming();
  }
  state.counters["bytes"] = static_cast<double>(Velmora::ToJson(*user).size());
}
// Both cases carry the same 25 event levels of 24 tiles, 600 in all, so the difference between
// them is the cost of 300 daily entries.
BENCHMARK(SaveAfterAMove)->Unit(benchmark::kMicrosecond)->Iterations(500)->ArgName("days")->Arg(0)->Arg(300);

void ReadAtStart(benchmark::State& state) {
  const std::string text = Velmora::ToJson(MakeVeteran(300));
  for (auto _ : state) {
    // A fresh record for each pass, so nothing is parsed over old contents. Its construction and
    // destruction count towards the time.
    Record::UserData user;
    Velmora::FromJson(text, user);
    benchmark::DoNotOptimize(user);
  }
}
BENCHMARK(ReadAtStart)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tilvane
