/*
 * Follows the question for a rating from a completed level to the store. AskAfter sets the level
 * and starts the question, which either ends at once or waits in the dialog for Answer. After a
 * yes, later thresholds go to the store without a dialog, and after a no there is no further
 * question. The store and the trivia progress are replaced by objects that the tests steer and
 * read; one test runs the program's own store review instead.
 */
#include <gmock/gmock.h>

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/RateUs/BaseRateUsSystem.h"
#include "Platform/BuildLinks.h"
#include "Platform/StoreReview.h"
#include "Support/ChangedAssets.h"
#include "Support/Player.h"
#include "Support/RecordedAddresses.h"
#include "Support/RecordedEvents.h"
#include "Support/Started.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Velmora::ReviewErrorCode;

struct Store : Velmora::StoreReview {
  Engine::Task<ReviewErrorCode> RequestReviewFlow() override {
    // The count goes on falling below zero, where requests succeed, so tests assign it anew and do
    // not add to it.
    co_return failingRequests-- > 0 ? ReviewErrorCode::ErrorRequestingFlow : ReviewErrorCode::NoError;
  }
  Engine::Task<ReviewErrorCode> LaunchReviewFlow() override {
    ++launches;
    co_return ReviewErrorCode::NoError;
  }
  int failingRequests = 0, launches = 0;
};

struct TriviaProgress : ITriviaLevelProgress {
  int CurrentLevelIndex() const override { return 0; }
  int TotalLevelProgress() const override { return progress; }
  int progress = 0;
};

class RateUsTest : public testing::Test {
 protected:
  RateUsTest() { player.Wait(0.5); }

  // The result is empty while the dialog waits.
  std::optional<bool> AskAfter(int completedLevels) {
    auto& user = player.Get<UserDataProvider>();
    user.UpdateLevelId(completedLevels);
    // The level id need not equal the number of completed levels, so the count decides whether it
    // has to be one higher.
    if (user.CompletedLevelCount() != completedLevels) user.UpdateLevelId(completedLevels + 1);
    result.reset();
    work.Start(Ask(completedLevels));
    return result;
  }
  Engine::Task<> Ask(int level) {
    result =
        co_await player.Get<BaseRateUsSystem>().TryToDisplayDialog(level, 0, AnalyticsLevelType::standard);
  }
  void Answer(const std::string& button) {
    player.Wait(0.6);
    player.Tap("RateUsDialog/" + button);
    EXPECT_EQ(result, true);
    player.Wait(0.6);
    EXPECT_FALSE(player.TheGame().Scene().Root().FindBelow("RateUsDialog"));
  }

  // Both come before the player, which is handed them and is destroyed first. The scope comes
  // last, so it goes before the result that its task writes to.
  Store store;
  TriviaProgress trivia;
  Player player{{.isOnline = true,
                 .configure =
                     [](Config::RemoteConfigs& configs) {
                       configs.rateUsData.levelsCompleted = {10, 30, 50};
                       configs.application.skipMenuOnFirstLaunch = false;
                     },
                 .install =
                     [this](Engine::ContainerBuilder& builder) {
                       builder.Replace<Velmora::StoreReview>(store);
                       builder.Replace<ITriviaLevelProgress>(trivia);
                     }}};
  std::optional<bool> result;
  Engine::TaskScope work;
};

TEST_F(RateUsTest, AfterAYesTheStoreAsksOnceAtEachThreshold) {
  // A threshold has to be passed and not just reached: 10 brings nothing, and 11 opens the dialog.
  EXPECT_EQ(AskAfter(10), false);
  EXPECT_EQ(AskAfter(11), std::nullopt);
  player.Wait(0.2);
  player.TryTap("RateUsDialog/noButton");  // still fading in
  Answer("yesButton");
  EXPECT_EQ(store.launches, 1);

  EXPECT_EQ(AskAfter(30), false);
  // One failed request is tried again, so 31 still reaches the store. After two failures there is
  // no launch, yet the threshold of 50 is used up and 200 brings nothing more.
  store.failingRequests = 1;
  EXPECT_EQ(AskAfter(31), true);
  EXPECT_EQ(AskAfter(32), false);
  EXPECT_EQ(store.launches, 2);
  store.failingRequests = 2;
  EXPECT_EQ(AskAfter(51), true);
  EXPECT_EQ(AskAfter(200), false);
  EXPECT_EQ(store.launches, 2);
  EXPECT_THAT(player.Events().Of("g_rateus_shown"), ElementsAre(HasSubstr("=10")));
  EXPECT_THAT(player.Events().Of("g_rateus_viewed"), ElementsAre(HasSubstr("'yes'")));
}

TEST(StoreReviewTest, FiveStarsStandInForAStorePageThatTheBuildDoesNotName) {
  RecordedAddresses addresses;
  Player player(
      {.install = [&](auto& builder) { builder.template Replace<Velmora::AddressOpener>(addresses); }});
  player.Get<Velmora::BuildLinks>().storePageUrl.clear();
  const auto launch = [&] { return Started(player.Get<Velmora::StoreReview>().LaunchReviewFlow()); };
  {
    const auto review = launch();
    player.Wait(0.1);
    player.Tap("TestReviewScreen/star4");
    player.Wait(0.2);
    EXPECT_FALSE(review.IsDone()) << "the stars can be seen";
    player.Wait(1);
    EXPECT_EQ(*review, ReviewErrorCode::NoError);
  }
  player.Wait(0.1);
  EXPECT_FALSE(player.Find("TestReviewScreen"));

  player.Get<Velmora::BuildLinks>().storePageUrl = "https://store.test/tilvane";
  EXPECT_EQ(*launch(), ReviewErrorCode::NoError);
  EXPECT_EQ(*launch(), ReviewErrorCode::NoError);
  EXPECT_THAT(addresses.opened, ElementsAre("https://store.test/tilvane")) << "once is enough";
}

TEST_F(RateUsTest, ANoIsFinal) {
  AskAfter(11);
  Answer("noButton");
  EXPECT_THAT(player.Events().Of("g_rateus_viewed"), ElementsAre(HasSubstr("'no'")));
  // The refusal has to outlast the running game, so the next threshold is tried after a new
  // launch.
  player.Launch();
  EXPECT_EQ(AskAfter(31), false);
  EXPECT_EQ(store.launches, 0);
}

TEST_F(RateUsTest, TriviaLevelsCountToo) {
  // Trivia levels are not added to the others, or 10 + 4 would pass the threshold. With 11 they
  // pass it alone.
  trivia.progress = 10;
  EXPECT_EQ(AskAfter(4), false);
  trivia.progress = 11;
  EXPECT_EQ(AskAfter(4), std::nullopt);
}

TEST_F(RateUsTest, TheThresholdIsKeptWhenTheDialogCannotBeShown) {
  player.SetOnline(false);
  // Offline the question ends with true and no dialog, and without the dialog's asset it ends with
  // false. lastAsk is still 0 after both, so the threshold of 10 remains to be used.
  EXPECT_EQ(AskAfter(11), true);
  player.SetOnline(true);
  ChangedAssets assets;
  assets.Remove("RateUsDialog");
  player.Setup().assets = assets.Path();
  player.Launch();
  EXPECT_EQ(AskAfter(11), false);
  EXPECT_EQ(player.Get<DeviceDataProvider>().DeviceData().rateUsData.lastAsk, 0);
}

}  // namespace
}  // namespace Tilvane
