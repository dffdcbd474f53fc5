#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Common/Widgets/PagedScroll.h"
#include "Frames.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// The calendar with 47 months and 1,400 finished days. The limits are 100 ms of game code until it takes
// input and 2 ms for a frame of a swipe. Both include making the frames' lists of quads.
namespace Tilvane {
namespace {

class FullCalendar {
 public:
  FullCalendar() {
    _game.Loop().SetWallTimeSource([] { return 1'861'876'800.0; });  // 31 December 2028, noon
    _game.Start();
    _game.Loop().Advance(10);
    Record::DailyChallengeData& record = _game.Services().Get<UserDataProvider>().UserData().dailyData;
    record.isIntroductionBannerScreenShown = record.isIntroductionScreenShown = true;
    const Velmora::DateTime first = Velmora::DateTimeWrapper::EarliestAvailableDailyDate();
    record.firstDay = ToDailyString(first);
    for (int day = 0; record.completedDates.size() < 1400; ++day) {
      if (day % 50 != 0) record.completedDates.push_back(ToDailyString(first + std::chrono::days(day)));
    }
    _game.Services().Get<ChangeRootStateNotifier>().RequestMainMenu();
    _game.Loop().Advance(3);
    Frame();
  }

  // The time of all frames up to the end of the block on input.
  double Open() {
    const double start = ThreadMilliseconds();
    _game.Services().Get<ChangeRootStateNotifier>().RequestDaily();
    do Frame();
    while (_game.Scene().Pointer().IsBlocked());
    return ThreadMilliseconds() - start;
  }

  // To the month before; returns the longest frame.
  double Swipe() {
    double longest = 0;
    Engine::Pointer& pointer = _game.Scene().Pointer();
    const auto frame = [&](auto touch) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the worker
      const double start = ThreadMilliseconds();
      touch();
      Frame();
      longest = std::max(longest, ThreadMilliseconds() - start);
    };
    frame([&] { pointer.Press({200, 1300}); });
    for (int step = 1; step <= 10; ++step)
      frame([&] { pointer.Move({200 + 60 * static_cast<float>(step), 1300}); });
    frame([&] { pointer.Release(); });
    for (int rest = 0; rest < 60; ++rest) frame([] {});
    return longest;
  }

  int Page() { return _game.Scene().Root().Get<PagedScroll>("carousel").CurrentPage(); }

 private:
  void Frame() {
    _game.Loop().RunFrame(Engine::Loop::FrameTime);
    _frame.quads.clear();
    _game.Scene().Draw(_frame, _fit.pixelScale, Engine::Scene::Decoding::OnWorkers);
  }

  const Engine::CanvasFit _fit{1080, 2340};
  const TemporaryFolder _folder;
  Game _game{{ShippedAssets(), _folder.path}, _fit};
  Engine::DrawList _frame;
};

void OpeningTheCalendar(benchmark::State& state) {
  for (auto _ : state) {
    FullCalendar calendar;
    state.SetIterationTime(calendar.Open() / 1e3);
    if (calendar.Page() != 46) return state.SkipWithError("The calendar has not opened on its 47th month.");
  }
}
BENCHMARK(OpeningTheCalendar)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

// The time is the mean of each swipe's longest frame.
void LongestFrameOfACalendarSwipe(benchmark::State& state) {
  FullCalendar calendar;
  calendar.Open();
  double worst = 0;
  for (auto _ : state) {
    const double longest = calendar.Swipe();
    state.SetIterationTime(longest / 1e3);
    worst = std::max(worst, longest);
  }
  state.counters["worst_ms"] = worst;
  if (calendar.Page() != 0) state.SkipWithError("The swipes have not reached the first month.");
}
BENCHMARK(LongestFrameOfACalendarSwipe)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(46);

}  // namespace
}  // namespace Tilvane
