/*
 * Checks the pause screen in two ways. The first test taps its switches inside a running game,
 * with recorders in place of the vibrator and the speaker, then kills and relaunches the game to
 * see that the settings were kept. The second loads the screen directly and awaits the player's
 * choice from it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Audio/AudioSettings.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Support/LevelPlayer.h"
#include "Support/RecordingSpeaker.h"
#include "Support/RecordingVibrator.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(PauseScreenTest, SwitchesActAndAreSavedAtOnce) {
  RecordingVibrator phone;
  RecordingSpeaker speaker;
  LevelPlayer player(1, {.install = [&](Engine::ContainerBuilder& builder) {
                       builder.Replace<Velmora::Vibrator>(phone);
                       builder.Replace<Engine::ISpeaker>(speaker);
                     }});
  player.Tap("pause");
  player.Wait(0.3);
  // Forgets what opening the screen has played, so that the counts below belong to the three taps
  // alone.
  phone.played.clear();
  speaker.played.clear();
  player.Tap("HeavyImpact");
  player.Tap("HeavyImpact");
  player.Tap("sfx/icon");
  EXPECT_THAT(phone.played, testing::Each(HapticsType::HeavyImpact));
  EXPECT_EQ(phone.played.size(), 3) << "one for each tap";
  // The tap that turns sound effects off is still heard itself.
  EXPECT_EQ(speaker.played.size(), 3);
  EXPECT_EQ(player.Find("click-styles")->GetGroup().alpha, 1);
  player.Tap("haptics/switcher");
  EXPECT_LT(player.Find("click-styles")->GetGroup().alpha, 1);
  player.Tap("music/switcher");
  EXPECT_TRUE(player.Find("music/icon/off"));
  EXPECT_FALSE(player.Get<IAudioSettings>().IsMusicEnabled());
  // This short wait is all the time the settings get to be saved before the game is killed.
  player.Wait(0.1);

  player.Kill();
  player.Launch();
  player.Wait(2);
  EXPECT_FALSE(player.Get<IAudioSettings>().IsMusicEnabled());
  EXPECT_FALSE(player.Get<IAudioSettings>().IsSfxEnabled());
  EXPECT_FALSE(player.Get<IHapticsService>().IsHapticsEnabled());
  player.Tap("pause");
  player.Wait(0.3);
  EXPECT_TRUE(player.Find("sfx/icon/off"));
  EXPECT_TRUE(player.Find("HeavyImpact/on"));
  EXPECT_TRUE(player.Find("LightImpact/off"));
}

TEST(PauseScreenTest, AWaitGetsTheFirstChoiceOrNoneWhenAnotherWaitBegins) {
  LevelPlayer player;
  const auto screens = player.TheGame().Services().Create<IScreenService>();
  ScreenHandle<PauseScreen> pause;
  std::vector<PauseActionType> results;
  Engine::TaskScope work;
  // A coroutine lambda reads its captures from the lambda object, so `show` and `wait` are named
  // variables that live on while their tasks run.
  const auto show = [&]() -> Engine::Task<> {
    pause = co_await screens->LoadScreenAssetAsync<PauseScreen>("PauseScreenWithAudio",
                                                                ScreenLocation::PopupContainer);
    co_await pause->Show(LevelType::Daily);
  };
  const auto wait = [&]() -> Engine::Task<> { results.push_back(co_await pause->WaitForResultAsync()); };
  work.Start(show());
  player.Wait(0.4);
  work.Start(wait());
  // The second wait ends the first with None, which is why None comes before Close in the results.
  // The tap on "mainButton" finds nobody waiting and adds nothing.
  work.Start(wait());
  player.Tap("closeButton");
  player.Tap("mainButton");
  EXPECT_THAT(results, ElementsAre(PauseActionType::None, PauseActionType::Close));

  player.Tap("askRestartButton");
  player.Wait(0.3);
  EXPECT_THAT(player.Find("restartText")->Find<Engine::Label>()->Text(), HasSubstr("daily puzzle"));
}

}  // namespace
}  // namespace Tilvane
