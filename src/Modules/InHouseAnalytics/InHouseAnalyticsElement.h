#pragma once

#include <stop_token>
#include <thread>

#include "Engine/Async/TaskScope.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/InHouseAnalytics/InHouseBatchesProvider.h"
#include "Modules/InHouseAnalytics/InHouseSendBackoffProvider.h"
#include "Modules/InHouseAnalytics/InHouseUploader.h"
#include "Modules/InHouseAnalytics/PassiveFrames.h"
#include "Modules/Storage/DataFolder.h"

namespace Velmora {

// Delivers events to our own backend, at least once: a loop takes a batch from the store, uploads it and
// waits. What is in memory is written out after a failed upload, in the background and at the end.
class InHouseAnalyticsElement : public IAnalyticsElement,
                                public IInHouseAnalyticsInitializer,
                                public IInHouseAnalyticsCleaner,
                                private IApplicationEventsListener {
 public:
  struct Services {
    Engine::Loop& loop;
    IApplicationEventsListenerCollector& listenerCollector;
    const DataFolder& dataFolder;
    BatchWorker& worker;
    const InHouseUploader::Services& upload;
  };

  InHouseAnalyticsElement(const Services& services, const InHouseAnalyticsSettings& settings,
                          std::unique_ptr<BatchDisk> disk = std::make_unique<BatchDisk>());
  ~InHouseAnalyticsElement() override;

  void Initialize(const BaseParams& params) override;
  void ConfigureParams(const RuntimeParams& params) override { _stamper.ConfigureParams(params); }
  void Clear() override;

  Velmora::AnalyticsType AnalyticsType() const override { return AnalyticsType::InHouse; }

  // For any thread.
  void InternalSendEvent(const std::string& eventName, const AnalyticsParams& customParams) override;

 private:
  std::string ResolveCurrentUserId() const;

  Engine::Task<> UpdatingEvents();
  bool HasWork() const;
  bool IsUploadDue() const;
  Engine::Task<> ProcessForegroundTick();
  Engine::Task<> ProcessBackgroundTick();
  Engine::Task<> TrySendEvents();
  Engine::Task<ErrorType> Upload(const SendingBatchesInfo& batch);
  void BackOff();
  void TryOnDisk(void (InHouseBatchesProvider::*operation)());

  Engine::Task<> OnPause(bool isPause) override;
  Engine::Task<> OnFocus(bool isFocus) override;
  void SetBackground(bool isOnBackground);

  Engine::Loop& _loop;
  IApplicationEventsListenerCollector& _listenerCollector;
  const InHouseAnalyticsSettings _settings;
  ModuleLogger _logger;
  EventStamper _stamper;
  InHouseBatchesProvider _store;
  InHouseUploader _uploader;
  InHouseSendBackoffProvider _backoff;
  InHouseSendBackoffProvider _diskBackoff;  // its own, so that a full disk doesn't hold up uploads

  const std::thread::id _mainThread = std::this_thread::get_id();
  bool _applicationOnBackground = false;
  bool _needBackgroundSend = false;
  std::stop_source _inFlightSend;
  Engine::Connection _events;
  PassiveFrames _frames;
  Engine::TaskScope _work;
};

}  // namespace Velmora
