/*
 * Keeps the current configuration and brings it up to date. The constructor fills it from the
 * built-in document, Init hands the segmentation module the callback that lays a backend document
 * over it, and TryUpdate starts one background task that fetches once and then polls for changes.
 * Results of fetches reach listeners through ConfigUpdated.
 */
#include "Features/Common/Config/ConfigsContentSyncer.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Core/Console.h"
#include "Features/Common/Connection/RemoteConnectionService.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/NetworkQuality/HttpServiceProvider.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"

namespace Tilvane {

namespace {

// The built-in document holds the configuration alone.
struct DefaultRemoteConfigs {
  Config::RemoteConfigs remoteConfigs;
  RECORD_FIELDS(remoteConfigs)
};

// Seconds.
constexpr double Window = 3 * 60;
// The pauses between polls; the last one repeats.
constexpr double Backoff[] = {1, 3, 5, 10};

// Writes the document over the record, and logs the values that don't fit their members.
bool Read(std::string_view document, auto& record) {
  std::vector<std::string> refused;
  const bool isRead = Velmora::FromJson(document, record, &refused);
  if (!isRead) refused.emplace_back("a document that is not a JSON object");
  for (const std::string& value : refused) {
    Engine::Console::Write(Engine::ConsoleLevel::Warning, "The configuration ignores " + value);
  }
  return isRead;
}

// Turns an exception into false. Otherwise a failed request would end KeepUpdated before it sets
// _firstAnswer, and TryUpdate would go on waiting.
Engine::Task<bool> OrFalse(Engine::Task<bool> request) {
  try {
    co_return co_await std::move(request);
  } catch (...) {
    Engine::Console::WriteException("The configuration can't be updated", std::current_exception());
  }
  co_return false;
}

}  // namespace

ConfigsContentSyncer::ConfigsContentSyncer(const Engine::Catalog& catalog, Engine::Loop& loop,
                                           Velmora::IRemoteSegmentationInitialization& segmentation,
                                           const RemoteConnectionService& connection,
                                           Velmora::HttpServiceProvider& httpServiceProvider)
    : _loop(loop),
      _segmentation(segmentation),
      _connection(connection),
      _httpServiceProvider(httpServiceProvider),
      _fetched(segmentation.ConfigUpdated.Subscribe(
          [this](ConfigUpdateResult result) { ConfigUpdated(result); })) {
  DefaultRemoteConfigs builtin;
  if (!Read(catalog.ReadText("DefaultRemoteConfigs"), builtin)) {
    Logger().Error("ConfigBuiltinHandler couldn't load default builtin config");
    throw std::runtime_error("ConfigsContentSyncer couldn't load builtin config");
  }
  // Only the sections are filled; the user, tests and hash keep their defaults until a backend
  // document brings them.
  _current.data.configs = std::move(builtin.remoteConfigs);
}

Engine::Task<> ConfigsContentSyncer::Init() {
  co_await _segmentation.Initialize([this](std::string_view document) { return Overwrite(document); });
  ContentUpdated();
}

Engine::Task<> ConfigsContentSyncer::TryUpdate() {
  // The exchange returns the old flag, so later calls skip the start and wait for the same first
  // answer.
  if (!std::exchange(_isAsked, true)) _work.Start(KeepUpdated());
  co_await _firstAnswer.Wait();
  ContentUpdated();
}

bool ConfigsContentSyncer::Overwrite(std::string_view document) {
  // Reading into a copy leaves the current values untouched when the document is refused.
  Config::RemoteData next = _current;
  if (!Read(document, next)) return false;
  // _current keeps its address and takes the new values. The old ones move into a list node, and
  // since moving a vector keeps its buffer, references to its elements stay valid.
  std::swap(_current, next);
  _replaced.push_back(std::move(next));
  return true;
}

Engine::Task<> ConfigsContentSyncer::KeepUpdated() {
  if (_connection.CanPerformRemoteOperations()) co_await OrFalse(Fetch());
  // Set after a failed or skipped fetch too, so that callers of TryUpdate can go on.
  _firstAnswer.Set();
  Engine::Clock& clock = _loop.RealTime();
  const double end = clock.Now() + Window;
  for (std::size_t attempt = 0; clock.Now() < end; ++attempt) {
    // A failed check counts as no change and is tried again. The first change found leads to one
    // more fetch and ends the polling, whatever that fetch returns.
    if (co_await OrFalse(_segmentation.IsUpdateRequired({}))) {
      co_await OrFalse(Fetch());
      co_return;
    }
    const double pause = Backoff[std::min(attempt, std::size(Backoff) - 1)];
    // Not counting the requests' own time, polls come at 0, 1, 4, 9 and 19 seconds, then every 10.
    // The cap keeps the last pause from running past the window.
    co_await clock.Until(std::min(clock.Now() + pause, end));
  }
}

Engine::Task<bool> ConfigsContentSyncer::Fetch() {
  Velmora::RequestOptions configuration;
  configuration.timeoutSeconds = co_await _httpServiceProvider.GetRecommendedTimeout();
  ConfigRequestData player;
  // Handlers fill the record through the reference. If none sets isUpdated, the request goes out
  // without the player's attributes.
  RequestedDataUpdate(player);
  if (player.isUpdated) co_return co_await _segmentation.Fetch(player, configuration);
  co_return co_await _segmentation.Fetch(configuration);
}

}  // namespace Tilvane
