#include <benchmark/benchmark.h>
#include <sys/inotify.h>
#include <unistd.h>

#include "Features/Shell/Developer/LocalBackend.h"
#include "Frames.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Http/CurlHttpClient.h"
#include "Modules/Http/HttpService.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsElement.h"
#include "Support/TemporaryFolder.h"

// What in-house analytics cost the main thread. The limits: 20 microseconds to record an event, 5 ms in any
// frame, and no file access while there is nothing to do.

namespace {

using namespace Velmora;

// The element with the real disk, worker and HTTP client, and the local backend.
struct Rig : IInternetReachabilityProvider {
  Rig() {
    backend.SetRoute(AnalyticsRoute, Tilvane::LocalBackend::Access::Signed, [this](const auto&) {
      ++uploads;
      return backend.Data("{}");
    });
    // About as large as the end of a level.
    for (int i = 0; i < 15; ++i) {
      params.Add("level_number_" + std::to_string(i), i)
          .Add("placement_name_" + std::to_string(i), "standard");
    }
    element.Initialize({"install", 1});
  }

  bool IsReachable() const override { return true; }
  void Record() { element.InternalSendEvent("g_finish_level", params); }

  AnalyticsParams params;
  std::atomic<int> uploads = 0;
  TemporaryFolder folder;
  DataFolder data{folder.path};
  Tilvane::LocalBackend backend;
  Engine::Loop loop;
  CurlHttpClient client{loop};
  HttpService http{client, loop, ModuleLogger(false)};
  AuthorizedRequestBuilder builder{backend.Configuration(), loop};
  UserService session;
  AuthorizedHttpRequestService service{http, builder, session, session};
  RuntimePlatform platform = RuntimePlatform::Desktop;
  ApplicationEventsInvoker events{loop};
  BatchWorker worker{loop};
  InHouseAnalyticsElement element{{loop, events, data, worker, {session, service, builder, *this, platform}},
                                  {}};
};

void RecordEvent(benchmark::State& state) {
  Rig rig;
  int recorded = 0;
  for (auto _ : state) {
    rig.Record();
    if (++recorded % state.range() != 0) continue;
    state.PauseTiming();
    rig.loop.RunFrame(0.1);
    state.ResumeTiming();
  }
}
// Five events between two steps, and a burst in which every event needs fresh memory from the system.
BENCHMARK(RecordEvent)->Arg(5)->Arg(5000)->Unit(benchmark::kMicrosecond)->Iterations(5000);

// Offline, with files waiting for a login.
void IdleEventFrame(benchmark::State& state) {
  Rig rig;
  for (int i = 0; i < 12; ++i) rig.Record();
  rig.loop.Advance(1);
  const int watch = inotify_init1(IN_NONBLOCK);
  inotify_add_watch(watch, (rig.folder.path / "event_stream").c_str(), IN_ALL_EVENTS);
  char accesses[4096];
  for (auto _ : state) rig.loop.RunFrame(0.05);
  if (read(watch, accesses, sizeof accesses) > 0) state.SkipWithError("A file was touched.");
  close(watch);
}
BENCHMARK(IdleEventFrame)->Iterations(100'000);

void EventBacklog(benchmark::State& state) {
  for (auto _ : state) {
    Rig rig;
    double longest = 0;
    const auto playFrame = [&] {
      const double start = ThreadMilliseconds();
      rig.loop.RunFrame(0.01);
      longest = std::max(longest, ThreadMilliseconds() - start);
    };
    for (int i = 0; i < 3000; ++i) rig.Record();
    while (rig.loop.GameTime().Now() < 40) playFrame();
    state.counters["offline_frame_ms"] = std::exchange(longest, 0);

    rig.session.UpdateToken({"access", "refresh"});
    for (; rig.uploads < 100; std::this_thread::sleep_for(std::chrono::milliseconds(3))) playFrame();
    state.counters["upload_frame_ms"] = longest;
  }
}
BENCHMARK(EventBacklog)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
