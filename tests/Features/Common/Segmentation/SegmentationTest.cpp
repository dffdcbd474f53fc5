#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"

namespace Tilvane {
namespace {

struct NoLevels : ILevelsConverterHandler {
  int LevelsCount() override { return 500; }
  LevelInfo GetLevelData(int) override { return {}; }
};

class SegmentationTest : public testing::Test {
 protected:
  // The configs have to be filled before the user is initialized at the end.
  SegmentationTest() {
    LocalizationGlobal::UpdateLocale({"en"});
    configs->segmentationData.enabled = true;
    configs->segmentationData.locale = {"EN"};
    configs->segmentationData.timeTillSegmentLockInHours = 72;
    configs->segmentationData.timeTillSegmentUpdateInHours = 96;
    configs->segmentationData.segmentationInfoList = {{"calm", 0}, {"lively", 5}, {"keen", 20}};
    scope.Start(user.Initialize());
  }

  // What the player is in after so many hours and levels.
  std::string After(int hours, int levels) {
    deviceClock.AdvanceTo(deviceClock.Now() + hours * 3600.0);
    for (int i = 0; i < levels; ++i) user.IncrementLevelsCompletedTillSegmentUpdate();
    segmentation.SetupSegmentation();
    // An id counts only while isSegmentUpdated is set; otherwise the empty text stands for no
    // group.
    return user.UserData().isSegmentUpdated ? user.UserData().segmentedId : "";
  }

  Engine::Clock deviceClock{1'765'000'000};
  // Keeps deviceClock installed as the source of the time; declared after it, so it is released
  // first.
  Velmora::Disposable clock = Velmora::DateTimeWrapper::SetDeviceClock(deviceClock);
  FixedConfigs configs;
  SegmentationConfigProvider config{configs};
  MemoryStorage storage;
  NoLevels levels;
  Engine::Random random;
  UserDataProvider user{storage, levels, configs, random};
  SegmentationSetup segmentation{config, user};
  Engine::TaskScope scope;
};

TEST_F(SegmentationTest, AGroupIsChosenWhenTheWindowIsOverAndKeptForItsTime) {
  std::vector<SegmentAssignment> assigned;
  const auto connection =
      segmentation.Assigned.Subscribe([&](const auto& assignment) { assigned.push_back(assignment); });
  EXPECT_EQ(After(71, 7), "");
  // Hour 72 ends the window. The number in the list has to be exceeded: 7 is more than 5 but not
  // more than 20.
  EXPECT_EQ(After(1, 0), "lively");
  EXPECT_EQ(After(96, 30), "lively");
  EXPECT_EQ(After(1, 0), "");   // counted anew
  EXPECT_EQ(After(72, 0), "");  // and until there is a level to count
  // Exactly 5 levels are not more than 5, so they give the group below. The 30 levels from before
  // no longer count.
  EXPECT_EQ(After(1, 5), "calm");
  ASSERT_EQ(assigned.size(), 2);
  EXPECT_EQ(assigned[0].levelRangeMin, 5);
  EXPECT_EQ(assigned[0].levelRangeMax, 20);
  EXPECT_EQ(assigned[0].completedLevels, 7);
}

TEST_F(SegmentationTest, TheKeenestGroupHasNoneAbove) {
  int levelRangeMax = 0;
  const auto connection = segmentation.Assigned.Subscribe(
      [&](const auto& assignment) { levelRangeMax = assignment.levelRangeMax; });
  EXPECT_EQ(After(100, 25), "keen");
  // There is no next group to take the upper bound from, so it is -1.
  EXPECT_EQ(levelRangeMax, -1);
}

TEST_F(SegmentationTest, WithoutAWindowTheNextGroupIsChosenInTheSameCheck) {
  configs->segmentationData.timeTillSegmentLockInHours = 0;
  // With -1 as its bound a group accepts even 0 levels, as the second check below needs.
  configs->segmentationData.segmentationInfoList = {{"everybody", -1}, {"keen", 20}};
  EXPECT_EQ(After(1, 25), "keen");
  EXPECT_EQ(After(96, 0), "everybody");
}

TEST_F(SegmentationTest, OtherLanguagesHaveNoGroups) {
  LocalizationGlobal::UpdateLocale({"fr"});
  EXPECT_EQ(After(100, 25), "");
}

}  // namespace
}  // namespace Tilvane
