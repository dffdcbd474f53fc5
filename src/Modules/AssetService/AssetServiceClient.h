#pragma once

#include "Modules/AssetService/IAssetServiceClient.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/ImmutableCache/ImmutableFileCache.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Storage/DataFolder.h"
#include "Modules/UserSession/UserService.h"

namespace Velmora {

// Keeps the server's records on the device for 30 days. All other lookups of a frame share one request.
// For features to come: only feature assets are looked up, and there are none yet.
class AssetServiceClient : public IAssetServiceClient {
 public:
  struct Services {
    IAuthorizedHttpRequestService& requestService;
    const AuthorizedRequestBuilder& requestBuilder;
    const IInternetReachabilityProvider& reachability;
    const IUserService& user;
    const IAssetCdnUrlProvider& cdnUrl;
    const DataFolder& folder;
    Engine::Loop& loop;
    IGlobalLogger& logger;
  };

  explicit AssetServiceClient(const Services& services)
      : _services(services), _cache(services.loop, services.logger) {}

  void Initialize() override;
  Engine::Task<AssetMetadataResult> GetAsync(std::string key) override;

 private:
  struct PendingRequest {
    std::string key;
    Engine::Completion<AssetMetadataResult> completion = {};
  };
  using Batch = std::vector<PendingRequest>;  // in the order of asking

  Engine::Task<std::optional<AssetMetadata>> ReadCached(std::string key);
  Engine::Task<> RunBatchCycle();
  Engine::Task<> Process(Batch& batch);
  Engine::Task<> Resolve(Batch& batch, AssetGetResponseDto answer);
  static void FailRest(Batch& batch, AssetErrorCode code);
  AssetMetadata WithCdnPath(AssetMetadata record) const;

  const Services _services;
  ImmutableFileCache _cache;
  std::optional<double> _unopenedValidFrom;  // from Initialize until the first lookup
  Batch _pendingRequests;
  Engine::TaskScope _work;
};

}  // namespace Velmora
