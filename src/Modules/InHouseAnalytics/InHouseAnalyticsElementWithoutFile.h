#pragma once

#include <deque>

#include "Engine/Async/TaskScope.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsSettings.h"
#include "Modules/InHouseAnalytics/InHouseUploader.h"
#include "Modules/InHouseAnalytics/PassiveFrames.h"
#include "Modules/Logging/ModuleLogger.h"

namespace Velmora {

// An in-house element that keeps events in memory only, so that they end with the run. A full queue drops
// new events, and a failed batch is sent again until it is accepted. No installer registers it.
class InHouseAnalyticsElementWithoutFile : public IAnalyticsElement,
                                           public IInHouseAnalyticsInitializer,
                                           public IInHouseAnalyticsCleaner {
 public:
  InHouseAnalyticsElementWithoutFile(Engine::Loop& loop, const InHouseUploader::Services& upload,
                                     const InHouseAnalyticsConfig& config)
      : _loop(loop), _config(config), _logger(config.IsVerboseLogging()), _uploader(upload), _frames(loop) {}

  void Initialize(const BaseParams& params) override;
  void ConfigureParams(const RuntimeParams& params) override { _stamper.ConfigureParams(params); }
  void Clear() override;

  Velmora::AnalyticsType AnalyticsType() const override { return AnalyticsType::InHouse; }

  // For any thread.
  void InternalSendEvent(const std::string& eventName, const AnalyticsParams& customParams) override;

 private:
  static constexpr const char* LogTag = "[InHouseAnalyticsElementWithoutFile]";

  Engine::Task<> WaitFramesToSendEventsAsync();
  std::vector<EventInfo> DequeueToBatchUpTo(std::size_t count);
  Engine::Task<> SendUntilAccepted(std::vector<EventInfo> batch);
  Engine::Task<> WaitFrames();

  Engine::Loop& _loop;
  const InHouseAnalyticsConfig _config;
  ModuleLogger _logger;
  EventStamper _stamper;
  InHouseUploader _uploader;

  std::mutex _mutex;
  std::deque<EventInfo> _queue;
  int _skippedEventsCount = 0;
  bool _isClosed = false;

  PassiveFrames _frames;
  Engine::TaskScope _work;
};

}  // namespace Velmora
