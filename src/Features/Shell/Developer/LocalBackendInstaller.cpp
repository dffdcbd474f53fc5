/*
 * Connects the game's services to the local backend. The replacements are registered before the
 * container is built, while the configuration text and the assets wait for OnBuilt, because their
 * places come from built services or are set in them. The callback holds a reference, so the
 * backend has to live at least until the container is built.
 */
#include "Features/Shell/Developer/LocalBackendInstaller.h"

#include "App/Run.h"
#include "Engine/Core/Files.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/GameLanguage.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Records/Codec.h"
#include "Modules/Storage/DataFolder.h"

namespace Tilvane {

namespace {

// Players who win more than three levels in an hour get longer races and quests.
std::string TwoSegments() {
  std::vector<std::string> locales;
  for (const auto& language : LocalizationConstants::LanguagesMapping) locales.emplace_back(language.code);
  // The ids calm and keen tie the three parts together, so a new name has to go into all of them.
  // With keen, the race goal is 20 instead of 5 and the quest has 30 keys instead of 10.
  return R"({
  "segmentationData": {
    "enabled": true, "locale": )" +
         Velmora::ToJson(locales) + R"(, "timeTillSegmentLockInHours": 1, "timeTillSegmentUpdateInHours": 23,
    "segmentationInfoList": [
      {"segmentationId": "calm", "minSegmentationLevel": -1}, {"segmentationId": "keen", "minSegmentationLevel": 3}]
  },
  "chestQuestSegmentedData": {"chestQuestSegmentedInfoList": [
    {"segmentationId": "calm", "hints": 2, "keys": 10, "levelCounter": 5},
    {"segmentationId": "keen", "hints": 5, "keys": 30, "levelCounter": 12}]},
  "raceSegmentedDataRemake": {"raceSegmentedInfosRemake": [
    {"segmentationId": "calm", "raceRulesRemake": {"enabled": true, "raceGoal": 5}},
    {"segmentationId": "keen", "raceRulesRemake": {"enabled": true, "raceGoal": 20}}]}
})";
}

struct AlwaysReachable : Velmora::IInternetReachabilityProvider {
  bool IsReachable() const override { return true; }
};

}  // namespace

void InstallLocalBackend(Velmora::ContainerBuilder& builder, LocalBackend& backend) {
  builder.Replace<Velmora::AuthorizedRequestBuilderConfiguration>(backend.Configuration());
  builder.Replace<Velmora::IInternetReachabilityProvider, AlwaysReachable>();
  builder.OnBuilt([&backend](Engine::Container& services) {
    const auto file = services.Get<Velmora::DataFolder>().path / "backend_configs.json";
    // Read once for each built container, so a later edit of the file has no effect on a running
    // game.
    backend.SetConfigs(Engine::ReadFile(file).value_or(TwoSegments()));
    services.Get<AssetHost>().url = backend.UrlOf("");
    // Links are resolved first, so the parent is that of the real folder: /a/build/assets leads to
    // /a/build/asset-host. The folder may be missing, and iterating over it in SetAssets would
    // then throw.
    const auto built = std::filesystem::weakly_canonical(AssetsFolder()).parent_path() / "asset-host";
    if (std::filesystem::exists(built)) backend.SetAssets(built);
  });
}

}  // namespace Tilvane
