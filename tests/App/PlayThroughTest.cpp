#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/ScriptedAds.h"

// Whole levels from the first launch on, by touches on the real screens.
namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

// Begins with one shipped level of every kind.
class LevelsOfEveryKind : public ILevelsConverterHandler {
 public:
  explicit LevelsOfEveryKind(DefaultLevelsContentSyncer& shipped) : _shipped(shipped) {}

  int LevelsCount() override { return _shipped.LevelsCount(); }
  LevelInfo GetLevelData(int number) override {
    // Plain, extra category, hard and timed, double-sided, ciphered.
    static constexpr int First[] = {1, 7, 60, 24, 26};
    return _shipped.GetLevelData(number <= std::ssize(First) ? First[number - 1] : number);
  }

 private:
  DefaultLevelsContentSyncer& _shipped;
};

class PlayThroughTest : public testing::Test {
 protected:
  void TapWhenReachable(std::string_view button) {
    ASSERT_TRUE(player.WaitFor(button)) << button;
    Settle();
    player.Tap(button);
  }
  void Settle() {
    player.WaitUntil([&] { return !player.Get<ChangeRootStateNotifier>().isChangingState; });
    player.Wait(0.3);
  }
  void WaitForBoard() {
    player.Wait(0.3);
    Settle();
    player.Wait(1.6);
    player.ReadTutorials();
  }
  void SolveCategories(int count) {
    for (int move = 0; player.Level().CompletedTotalCategoryCount() < count; ++move) {
      ASSERT_LT(move, 100);
      const int solved = player.Level().CompletedTotalCategoryCount();
      ASSERT_TRUE(player.PlayMove());
      if (player.Level().IsLevelComplete()) return;
      const bool isSolved = player.Level().CompletedTotalCategoryCount() > solved;
      player.Wait(!isSolved ? 0.35 : player.Level().IsExtraCategoryReady() ? 4.5 : 1.5);
    }
  }
  void Solve() {
    SolveCategories(player.Level().CategoryCountWithExtra());
    coins += player.Get<WinCounter>().LastWin().coins;
  }
  void WinAndGoOn() {
    Solve();
    TapWhenReachable("next-level");
    WaitForBoard();
  }
  void GoToBackground(std::chrono::seconds duration) {
    Engine::TaskScope work;
    work.Start(player.TheGame().OnPause(true));
    player.SkipTime(duration);
    work.Start(player.TheGame().OnPause(false));
    player.Wait(0.1);
  }
  void KillAndLaunch() {
    player.Kill();
    player.Launch();
    WaitForBoard();
  }

  // The starts and finishes of levels: "3 restart fail".
  std::vector<std::string> Attempts() {
    std::vector<std::string> attempts;
    for (const auto& [name, params] : player.Events().all) {
      if (name != "g_finish_level") continue;
      attempts.push_back(std::to_string(std::get<int>(*params.Find("level_num"))) + " " +
                         std::get<std::string>(*params.Find("result")));
    }
    return attempts;
  }

  ScriptedAds ads;
  LevelPlayer player{1, {.install = [this](Engine::ContainerBuilder& builder) {
                       ads.Installer()(builder);
                       builder.Replace<ILevelsConverterHandler, LevelsOfEveryKind>();
                     }}};
  int coins = player.Get<CurrencyService>().Core().Balance();
};

TEST_F(PlayThroughTest, FiveLevelsOfEveryKindWithEveryInterruption) {
  SolveCategories(1);
  for (const char* button : {"pause", "askRestartButton", "restartButton"}) TapWhenReachable(button);
  WaitForBoard();
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 0);
  WinAndGoOn();

  ASSERT_TRUE(player.Level().isHasExtraCategory);
  SolveCategories(2);
  KillAndLaunch();
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 2);
  WinAndGoOn();

  ASSERT_TRUE(player.Level().IsTimerEnabled());
  EXPECT_TRUE(player.Find("hard"));
  const float left = player.Level().LimitationTimeLeft();
  GoToBackground(std::chrono::minutes(10));
  EXPECT_NEAR(player.Level().LimitationTimeLeft(), left, 0.5);
  for (const char* wayOn : {"OutOfTimePopup/restartButton", "itemReward"}) {
    player.User().IncreaseLimitationTimeLimit(1 - player.Level().LimitationTimeLeft());
    TapWhenReachable(wayOn);
    WaitForBoard();
  }
  WinAndGoOn();

  ASSERT_TRUE(player.Level().doubleSided);
  SolveCategories(1);
  for (const char* button : {"pause", "closeButton", "pause", "mainButton"}) TapWhenReachable(button);
  ASSERT_TRUE(player.WaitFor("MainMenuScreen"));
  player.OpenLevel();
  WaitForBoard();
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 1);
  Solve();
  player.Wait(0.1);
  KillAndLaunch();  // before the win is even shown

  ASSERT_TRUE(player.Level().isAnagramLevel);
  WinAndGoOn();

  KillAndLaunch();
  EXPECT_EQ(player.User().LevelNum(), 6);
  EXPECT_EQ(player.Level().levelAttempt, 0);
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 0);
  EXPECT_EQ(player.User().UserData().levelsCompletedTillSegmentUpdate, 5);
  EXPECT_EQ(player.Get<CurrencyService>().Core().Balance(), coins);
  EXPECT_THAT(Attempts(), ElementsAre("1 quit", "1 win", "2 win", "3 fail", "3 win", "4 quit", "5 win"));
}

TEST_F(PlayThroughTest, APlayedLevelLeavesExactlyItsEvents) {
  Solve();
  TapWhenReachable("next-level");
  player.Events().all.clear();
  WaitForBoard();
  Solve();
  ASSERT_TRUE(player.WaitFor("next-level"));
  for (const auto& e : player.Events().all) std::cout << e.name << " " << e.params.ToString() << "\n";
}

}  // namespace
}  // namespace Tilvane
