/*
 * Sets up downloadable feature assets in the container. It registers the table of feature classes,
 * a CDN address read from the remote config, and a download tracker that does nothing.
 * FeatureAssetInstaller then adds its own registrations to the same builder.
 */
#include "Features/Common/DynamicAssets/DynamicAssetsInstaller.h"

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/DynamicAssets/LevelsDynamicAsset.h"
#include "Modules/FeatureAssets/FeatureAssetLoaders.h"

namespace Tilvane {

namespace {

using Velmora::FeatureClass;

// One row for each feature class.
std::vector<FeatureClass> FeatureClassTable() {
  // The string is the asset's name and the member pointer says where the loaded asset goes, so the
  // compiler catches a renamed member but not a renamed asset.
  return {
      FeatureClass::Of<LevelsDynamicAsset>({{"LevelsConfig", &LevelsDynamicAsset::levelsConfig}}),
  };
}

class ConfiguredCdnUrl : public Velmora::IAssetCdnUrlProvider {
 public:
  explicit ConfiguredCdnUrl(const RemoteUriConfigProvider& config) : _config(config) {}
  // Reads the config on each call, so no copy of the address is kept here to go stale.
  std::string GetBaseCdnUrl() const override { return _config.Config().assetsUrl; }

 private:
  const RemoteUriConfigProvider& _config;
};

// The game doesn't report these downloads.
class TechFeatureAssetDownloadAnalyticsMock : public Velmora::IFeatureAssetDownloadAnalytics {
  void TrackDownloadResult(bool, const std::string&, std::uint64_t, std::uint64_t, std::uint64_t,
                           Velmora::FeatureAssetDownloadErrorType) override {}
};

}  // namespace

void DynamicAssetsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::FeatureClasses>(
      [](Engine::Container&) { return std::make_unique<Velmora::FeatureClasses>(FeatureClassTable()); });
  builder.Single<ConfiguredCdnUrl>().As<Velmora::IAssetCdnUrlProvider>();
  builder.Single<TechFeatureAssetDownloadAnalyticsMock>().As<Velmora::IFeatureAssetDownloadAnalytics>();
  Velmora::FeatureAssetInstaller::Install(builder);
}

}  // namespace Tilvane
