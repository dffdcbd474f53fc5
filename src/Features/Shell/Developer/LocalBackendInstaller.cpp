#include "Features/Shell/Developer/LocalBackendInstaller.h"

#include "App/Run.h"
#include "Engine/Core/Files.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Storage/DataFolder.h"

namespace Tilvane {

namespace {

struct AlwaysReachable : Velmora::IInternetReachabilityProvider {
  bool IsReachable() const override { return true; }
};

}  // namespace

void InstallLocalBackend(Velmora::ContainerBuilder& builder, LocalBackend& backend) {
  builder.Replace<Velmora::AuthorizedRequestBuilderConfiguration>(backend.Configuration());
  builder.Replace<Velmora::IInternetReachabilityProvider, AlwaysReachable>();
  builder.OnBuilt([&backend](Engine::Container& services) {
    const auto file = services.Get<Velmora::DataFolder>().path / "backend_configs.json";
    if (auto configs = Engine::ReadFile(file)) backend.SetConfigs(std::move(*configs));
    services.Get<AssetHost>().url = backend.UrlOf("");
    const auto built = std::filesystem::canonical(AssetsFolder()).parent_path() / "asset-host";
    if (std::filesystem::exists(built)) backend.SetAssets(built);
  });
}

}  // namespace Tilvane
