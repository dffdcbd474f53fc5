#pragma once

#include "Engine/Assets/Bundle.h"
#include "Modules/AssetService/AssetServiceRecords.h"
#include "Modules/Http/Downloader.h"
#include "Modules/Storage/DataFolder.h"

namespace Velmora {

enum class FeatureAssetDownloadErrorType { None, Server, NoResponse, DataCorruption };

class IFeatureAssetDownloadAnalytics {
 public:
  virtual ~IFeatureAssetDownloadAnalytics() = default;
  virtual void TrackDownloadResult(bool isSuccessful, const std::string& assetKey,
                                   std::uint64_t contentLength, std::uint64_t downloadedBytes,
                                   std::uint64_t durationMilliseconds,
                                   FeatureAssetDownloadErrorType errorType) = 0;
};

// The bundles of feature assets. Each is downloaded once and kept on the device.
class FeatureBundles {
 public:
  FeatureBundles(Downloader& downloader, IFeatureAssetDownloadAnalytics& analytics, const DataFolder& folder,
                 Engine::Loop& loop)
      : _downloader(downloader), _analytics(analytics), _folder(folder), _loop(loop) {}

  // Throws when the bundle is not on the device and can't be brought there.
  Engine::Task<std::shared_ptr<const Engine::Bundle>> Open(AssetMetadata metadata);

 private:
  std::filesystem::path PathOf(const AssetMetadata& metadata) const;
  Engine::Task<std::shared_ptr<const Engine::Bundle>> Fetch(AssetMetadata metadata);

  Downloader& _downloader;
  IFeatureAssetDownloadAnalytics& _analytics;
  const DataFolder& _folder;
  Engine::Loop& _loop;
};

}  // namespace Velmora
