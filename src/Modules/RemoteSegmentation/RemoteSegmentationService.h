/*
 * Declares the service that fetches, applies and caches the remote configuration, and the
 * installer that registers it. Fetches take turns through a semaphore with one permit. The
 * settings, the request service and the storage are held by reference, so they must outlive the
 * service.
 */
#pragma once

#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Di/Installer.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"
#include "Modules/RemoteSegmentation/SegmentationStorageService.h"
#include "Modules/Tools/AsyncSemaphore.h"

namespace Velmora {

class RemoteSegmentationService : public IRemoteSegmentationInitialization {
 public:
  // The storage adds its own extension, so the file is remote_config_data.config. After a change
  // of this name, documents cached under the old one are no longer found.
  static constexpr const char* ConfigName = "remote_config_data";

  RemoteSegmentationService(const RemoteSegmentationSettings& settings,
                            IAuthorizedHttpRequestService& requestService,
                            const AuthorizedRequestBuilder& requestBuilder,
                            ISegmentationStorageService& fileStorageService);

  Engine::Task<> Initialize(ApplyDocument apply) override;
  Engine::Task<bool> IsUpdateRequired(RequestOptions configuration) override;
  void BlockConfigUpdate(bool isUpdateBlocked) override;
  bool ApplyConfig() override;
  void Clear() override;

 private:
  static constexpr const char* LogTag = "[RemoteSegmentationService]";

  Engine::Task<bool> QueueFetch(BuildFetch build) override;
  Engine::Task<bool> HandleResponse(HttpResponse<std::string> response);
  Engine::Task<bool> TakeDocument(std::string document);
  bool LoadCache();

  const RemoteSegmentationSettings& _settings;
  ModuleLogger _logger;
  IAuthorizedHttpRequestService& _requestService;
  RemoteSegmentationRequestBuilder _segmentationRequestBuilder;
  ISegmentationStorageService& _fileStorageService;
  ApplyDocument _apply;
  // Starts from the settings and then follows BlockConfigUpdate. It is read when a document
  // arrives, so a block set during a running fetch still counts.
  bool _disableConfigApplyOnFetch;
  AsyncSemaphore _fetches{1};
};

// Registers the settings, the cache file and the service.
class RemoteSegmentationInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  RemoteSegmentationSettings settings;
};

}  // namespace Velmora
