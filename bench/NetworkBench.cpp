/*
 * Makes HTTP calls through the client and the services above it to a local backend, and reports
 * the most main-thread processor time that a single frame took. LongestFrame starts a coroutine
 * and plays frames until it ends, so both cases wrap their call in a Task. BackendCall varies the
 * size of the reply on a bare loop, while ConfigurationFetch sends a whole configuration to a
 * started game. The benchmark's own time is wall time, so the limit has to be compared with the
 * counters.
 */
#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Guid.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Developer/LocalBackendInstaller.h"
#include "Frames.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/ContentRecords.h"
#include "Modules/Http/CurlHttpClient.h"
#include "Modules/Http/HttpService.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// How long a backend call holds up the main thread, from signing to the parsed reply. Every call makes a new
// connection. The limit is 4 ms a frame.

namespace {

using namespace Velmora;

// The references are used after the co_await, so their targets must live until the task ends;
// LongestFrame returns only then.
Engine::Task<> Download(IAuthorizedHttpRequestService& service, const AuthorizedRequestBuilder& builder,
                        std::size_t& received) {
  AuthorizedHttpRequestData<RequestContentData> request;
  request.AddRoute("levels").AddTimeoutSeconds(120).AddContent({});
  const auto reply = co_await service.Request<ResponseContentData>([&] { return builder.Build(request); });
  // Without a response this is 0, which can't equal the library's size, because each case has at
  // least one entry.
  received = reply.response ? reply.response->library->value.size() : 0;
}

void BackendCall(benchmark::State& state) {
  // Entries are added until the length reaches the argument, so it can pass it by less than one
  // entry. The trailing comma does no harm, because the whole text travels as one JSON string.
  std::string library;
  while (std::ssize(library) < state.range()) library += R"({"word":")" + Engine::NewGuid() + R"("},)";
  Tilvane::LocalBackend backend;
  const auto reply = backend.Data(ToJson(ResponseContentData{ResponseContentInfo{"hash", library}, {}}));
  backend.SetRoute("levels", Tilvane::LocalBackend::Access::Signed, [&](const auto&) { return reply; });

  Engine::Loop loop;
  CurlHttpClient client(loop);
  HttpService http(client, loop, ModuleLogger(false));
  const AuthorizedRequestBuilder builder(backend.Configuration(), loop);
  UserService session;
  session.UpdateToken({"access", "refresh"});
  AuthorizedHttpRequestService service(http, builder, session, session);

  std::vector<double> longestFrames;  // of each call
  for (auto _ : state) {
    std::size_t received = 0;
    const double longest = LongestFrame(loop, Download(service, builder, received));
    if (received != library.size()) return state.SkipWithError("The reply has not arrived.");
    longestFrames.push_back(longest);
  }
  state.counters["first_call_frame_ms"] = longestFrames.front();
  // Leaves out the first call, which has its own counter. This needs at least two calls, which the
  // fixed 20 iterations provide.
  state.counters["longest_frame_ms"] = *std::max_element(longestFrames.begin() + 1, longestFrames.end());
}

// A small reply, the largest that is parsed on the main thread, and a level library.
BENCHMARK(BackendCall)
    ->Arg(100)
    ->Arg(28'000)
    ->Arg(4'000'000)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);

// In the running game, with a reply that overrides every value: parsing, applying, announcing and caching.
void ConfigurationFetch(benchmark::State& state) {
  const TemporaryFolder folder;
  Tilvane::LocalBackend backend;
  Tilvane::Game game({ShippedAssets(), folder.path}, Engine::CanvasFit(540, 1170),
                     [&](Engine::ContainerBuilder& builder) { InstallLocalBackend(builder, backend); });
  game.Start();
  const auto startUp = [&]() -> Engine::Task<> { co_await game.Loop().RealTime().Delay(3); };
  LongestFrame(game.Loop(), startUp());
  // The game's current values become the reply, so a fetch brings a complete configuration.
  const std::string configs =
      ToJson(game.Services().Get<Tilvane::IConfigsProvider>().GetConfig().data.configs);
  backend.SetConfigs(configs);

  bool isFetched = false;
  // The captures live in the closure and not in the coroutine, so fetch must stay a named object
  // that outlives each task.
  const auto fetch = [&]() -> Engine::Task<> {
    isFetched = co_await game.Services().Get<IRemoteSegmentationInitialization>().Fetch({});
  };
  double longest = 0;
  for (auto _ : state) {
    longest = std::max(longest, LongestFrame(game.Loop(), fetch()));
    if (!isFetched) return state.SkipWithError("The configuration has not arrived.");
  }
  state.counters["bytes"] = static_cast<double>(configs.size());
  state.counters["longest_frame_ms"] = longest;
}
BENCHMARK(ConfigurationFetch)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
