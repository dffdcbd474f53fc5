/*
 * Starts the whole game through a simulated player and checks what a launch counts, keeps and
 * survives. The usual path is to set a config or saved data, launch, and then read the services or
 * the screen. The lambdas fetch their service anew on each call, because a launch between two
 * calls puts another game in place.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Files.h"
#include "Engine/Core/Random.h"
#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Common/Popups/GenericPopup.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Sessions/SessionService.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

TEST(StartTest, EveryLaunchIsCountedOnADeviceWithOneId) {
  Player player;
  const auto id = [&] {
    return player.TheGame().Services().Get<Engine::Preferences>().Get<std::string>("LocalUserID");
  };
  const std::string firstId = id();
  EXPECT_FALSE(firstId.empty());
  // Creating the player is launch 1, so the counters are compared before the next launch, and the
  // fourth start goes unchecked.
  for (int launch = 1; launch <= 3; ++launch) {
    auto& services = player.TheGame().Services();
    EXPECT_EQ(services.Get<Velmora::ISessionsTracker>().SessionNumber(), launch);
    EXPECT_EQ(services.Get<Velmora::IFocusSessionTracker>().FocusSessionsNumber(), launch);
    EXPECT_EQ(id(), firstId);
    player.Launch();
  }
}

TEST(StartTest, APlayerIsPutIntoAGroupWhenItIsTime) {
  Player player({.configure = [](Config::RemoteConfigs& configs) {
    configs.segmentationData.enabled = true;
    configs.segmentationData.locale = configs.application.localizationEnable;
    configs.segmentationData.segmentationInfoList = {{"calm", 0}, {"keen", 20}};
  }});
  const auto user = [&]() -> UserDataProvider& {
    return player.TheGame().Services().Get<UserDataProvider>();
  };
  EXPECT_EQ(user().UserData().segmentedId, "");
  // 21 lies above the 20 of "keen", and the save lets the next launch find it.
  user().UserData().levelsCompletedTillSegmentUpdate = 21;
  user().Save();
  player.Launch();
  EXPECT_EQ(user().UserData().segmentedId, "keen");
}

TEST(StartTest, HardLevelsAreMarkedWhileTheyAreSwitchedOn) {
  for (const bool isSwitchedOn : {true, false}) {
    LevelPlayer player(20, {.configure = [&](Config::RemoteConfigs& configs) {
                         configs.application.hardLevelsEnabled = isSwitchedOn;
                       }});
    EXPECT_EQ(player.Find("level-kind") != nullptr, isSwitchedOn);
  }
}

TEST(StartTest, NoNumberInASavedFileStopsTheGame) {
  Player player;
  player.Wait(0.1);
  const auto file = player.TheGame().Services().Get<Velmora::DataFolder>().path / "user_data.sav";
  // The game is closed before its file is read or replaced, so that a save of its own can't
  // overwrite the change.
  player.Quit();
  const std::string saved = Engine::ReadFile(file).value();
  std::vector<std::size_t> numbers;
  // Collects where numbers begin: the step past a colon lands on the value, and a digit there
  // counts. A negative number or a quoted text is passed over.
  for (std::size_t at = 0; (at = saved.find(':', at)) != saved.npos;) {
    if (std::isdigit(saved[++at])) numbers.push_back(at);
  }
  Engine::Random random;
  // A fixed seed picks the same numbers in each run, so a failure can be repeated.
  random.Seed(1);
  for (int i = 0; i < 20; ++i) {
    const std::size_t at = numbers[random.NextInt(0, std::ssize(numbers))];
    const std::string strange = std::array{"-1", "7", "2147483647"}[i % 3];
    SCOPED_TRACE(saved.substr(at - 20, 20) + strange);
    std::string text = saved;
    // Each round changes one number of the untouched text, up to the next comma or brace: "12,"
    // becomes "-1," in the first round.
    Engine::WriteFile(file, text.replace(at, saved.find_first_of(",}", at) - at, strange));
    player.Launch();
    player.Wait(0.2);
    player.Quit();
  }
}

TEST(StartTest, EveryScreenServiceTakesItsOwnScreensAway) {
  Player player;
  Engine::TaskScope work;
  const auto show = [&] {
    auto screens = player.TheGame().Services().Create<IScreenService>();
    // The service is a parameter and not a capture, because the lambda is gone after this
    // statement while its coroutine may still run.
    work.Start([](IScreenService& service) -> Engine::Task<> {
      EXPECT_TRUE(co_await service.LoadScreenAssetWithResultAsync<GenericPopup>(
          "SaveNoticePopup", ScreenLocation::SecondLayerContainer));
    }(*screens));
    return screens;
  };
  auto first = show();
  const auto second = show();
  // A reference to the living list, so the second size is read after the first service has gone.
  const auto& shown = player.Find("SecondLayerContainer")->Children();
  EXPECT_EQ(shown.size(), 2);
  first.reset();
  player.Wait(0.02);
  EXPECT_EQ(shown.size(), 1);
}

}  // namespace
}  // namespace Tilvane
