#include <fstream>
#include <gtest/gtest.h>

#include "Features/Screens/ScreenService.h"
#include "Features/Screens/SingleButtonPopup.h"
#include "Features/User/UserDataProvider.h"
#include "Modules/Sessions/SessionService.h"
#include "Support/Player.h"

namespace Tilvane {
namespace {

TEST(StartTest, EveryLaunchIsCounted) {
  Player player;
  for (int launch = 1; launch <= 3; ++launch) {
    auto& services = player.TheGame().Services();
    EXPECT_EQ(services.Get<Velmora::ISessionsTracker>().SessionNumber(), launch);
    EXPECT_EQ(services.Get<Velmora::IFocusSessionTracker>().FocusSessionsNumber(), launch);
    player.Launch();
  }
}

// The shipped assets with another configuration.
class ConfiguredAssets {
 public:
  explicit ConfiguredAssets(const std::function<void(Config::RemoteConfigs&)>& change) {
    const Engine::Catalog shipped(TILVANE_ASSETS);
    DefaultRemoteConfigs configs;
    Velmora::FromJson(shipped.ReadText("DefaultRemoteConfigs"), configs);
    change(configs.remoteConfigs);
    std::ofstream(_folder.path / "configs.json") << Velmora::ToJson(configs);
    std::filesystem::create_directory_symlink(TILVANE_ASSETS, _folder.path / "assets");
    std::ofstream catalog(_folder.path / "catalog.txt");
    for (const auto& [address, entry] : shipped.Entries()) {
      const bool isChanged = address == "DefaultRemoteConfigs";
      catalog << address << '\t' << (isChanged ? "configs.json" : "assets/" + entry.path) << "\t0\n";
    }
  }

  std::string Path() const { return _folder.path.string(); }

 private:
  struct DefaultRemoteConfigs {
    Config::RemoteConfigs remoteConfigs;
    RECORD_FIELDS(remoteConfigs)
  };

  TemporaryFolder _folder;
};

TEST(StartTest, APlayerIsPutIntoAGroupWhenItIsTime) {
  const ConfiguredAssets assets([](Config::RemoteConfigs& configs) {
    configs.segmentationData.enabled = true;
    configs.segmentationData.locale = configs.application.localizationEnable;
    configs.segmentationData.segmentationInfoList = {{"calm", 0}, {"keen", 20}};
  });
  Player player(assets.Path());
  const auto user = [&]() -> UserDataProvider& {
    return player.TheGame().Services().Get<UserDataProvider>();
  };
  EXPECT_EQ(user().UserData().segmentedId, "");
  user().UserData().levelsCompletedTillSegmentUpdate = 21;
  user().Save();
  player.Launch();
  EXPECT_EQ(user().UserData().segmentedId, "keen");
}

TEST(StartTest, EveryScreenServiceTakesItsOwnScreensAway) {
  Player player;
  Engine::TaskScope work;
  const auto show = [&] {
    auto screens = player.TheGame().Services().Create<IScreenService>();
    work.Start([](IScreenService& service) -> Engine::Task<> {
      EXPECT_TRUE(co_await service.LoadScreenAssetAsync<SingleButtonPopup>(
          "WelcomePopup", ScreenLocation::SecondLayerContainer));
    }(*screens));
    return screens;
  };
  auto first = show();
  const auto second = show();
  const auto& shown = player.Find("SecondLayerContainer")->Children();
  EXPECT_EQ(shown.size(), 2);
  first.reset();
  player.Wait(0.02);
  EXPECT_EQ(shown.size(), 1);
}

}  // namespace
}  // namespace Tilvane
