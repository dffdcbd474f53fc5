/*
 * Drives a configuration syncer through a scripted backend and a loop that each test advances by
 * hand. A test sets what the backend has kept or will answer, starts Init and TryUpdate on the
 * task scope, advances the loop and then compares the configuration, the requests and the events
 * raised. The shipped document gives min_level 5, so an expected 5 means that no other document
 * has taken effect.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Files.h"
#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Support/ConsoleLines.h"
#include "Support/ScriptedConfigs.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// What the game ships.
struct AssetFolder : TemporaryFolder {
  AssetFolder() {
    Engine::WriteFileSafely(path / "catalog.txt", "DefaultRemoteConfigs\tconfigs.json\t1\n");
    Engine::WriteFileSafely(
        path / "configs.json",
        R"({"remoteConfigs":{"shopData":{"min_level":5,"shop_items":[{"product_id":"few"}]}}})");
  }
};

class ConfigsContentSyncerTest : public testing::Test {
 protected:
  const Config::ShopDataConfig& Shop() const { return syncer.GetConfig().data.configs.shopData; }

  // The order matters: the folder must be filled before the catalog opens it, and the references
  // point into scripted. The task scope comes last so that it is destroyed first, while everything
  // its tasks use still exists.
  AssetFolder assets;
  Engine::Catalog catalog{assets.path.string()};
  ScriptedConfigs scripted{catalog};
  Engine::Loop& loop = scripted.loop;
  ScriptedSegmentation& backend = scripted.backend;
  ConfigsContentSyncer& syncer = scripted.syncer;
  Engine::TaskScope work;
};

TEST_F(ConfigsContentSyncerTest, WritesEachDocumentOverTheOneBefore) {
  backend.kept = R"({"data":{"configs":{"shopData":{"enabled":true,"min_level":7}},"configHash":"a1"}})";
  // Init takes the kept document before it first waits, so the checks that follow need no step of
  // the loop.
  work.Start(syncer.Init());
  EXPECT_EQ(Shop().minLevel, 7);
  EXPECT_EQ(syncer.GetConfig().data.configHash, "a1");

  int updates = 0;
  const auto connection = syncer.ContentUpdated.Subscribe([&] { ++updates; });
  const Config::ShopConfigElement& shown = Shop().shopItems.at(0);
  // The answer names only shop_items. The list is replaced as a whole, from one item to two, while
  // min_level 7 and enabled stay as the kept document set them.
  backend.answer = R"({"data":{"configs":{"shopData":{"shop_items":[{"product_id":"many"},{}]}}}})";
  work.Start(syncer.TryUpdate());
  loop.Advance(1);
  EXPECT_EQ(updates, 1);
  EXPECT_EQ(Shop().shopItems.size(), 2);
  EXPECT_EQ(Shop().minLevel, 7);
  EXPECT_TRUE(Shop().enabled);
  EXPECT_EQ(shown.productId, "few");  // a screen may still show it
}

TEST_F(ConfigsContentSyncerTest, ABrokenDocumentChangesNothing) {
  // The text breaks off after the 9, with its braces still open. A value already read from such a
  // text must not get through.
  backend.kept = R"({"data":{"configs":{"shopData":{"min_level":9)";
  work.Start(syncer.Init());
  EXPECT_EQ(Shop().minLevel, 5);
}

TEST_F(ConfigsContentSyncerTest, EverybodyWaitsForOneAnswer) {
  backend.answerTime = 2;
  int answered = 0;
  const auto wait = [&]() -> Engine::Task<> {
    co_await syncer.TryUpdate();
    ++answered;
  };
  work.Start(syncer.Init());
  {
    // This scope ends after one of the two seconds and drops its waiter. The request is shared, so
    // it has to go on for the waiter in the outer scope, and the count ends at 1 rather than 2.
    Engine::TaskScope impatient;
    impatient.Start(wait());
    work.Start(wait());
    loop.Advance(1);
  }
  EXPECT_EQ(answered, 0);
  loop.Advance(1.1);
  EXPECT_EQ(answered, 1);
  // The answer is already here, so this call returns without a step of the loop and without a
  // second request.
  work.Start(wait());
  EXPECT_EQ(answered, 2);
  EXPECT_THAT(backend.requests, ElementsAre(HasSubstr(R"({"ts":"0"})")));
}

TEST_F(ConfigsContentSyncerTest, AfterAFailureNobodyWaits) {
  backend.isBroken = true;
  work.Start(syncer.Init());
  work.Start(syncer.TryUpdate());
  loop.Advance(0.1);
  // An idle scope shows that TryUpdate has ended after the failure instead of waiting for an
  // answer that won't come.
  EXPECT_TRUE(work.IsIdle());
  EXPECT_EQ(Shop().minLevel, 5);
}

TEST_F(ConfigsContentSyncerTest, AsksForThreeMinutesWhetherSomethingHasChanged) {
  // The subscriber fills in the player's numbers by reference, and they must turn up in the
  // request that is sent afterwards.
  const auto connection = syncer.RequestedDataUpdate.Subscribe(
      [](ConfigRequestData& player) { player = {.isUpdated = true, .userMoney = 40, .userLevel = 12}; });
  work.Start(syncer.Init());
  work.Start(syncer.TryUpdate());
  loop.Advance(400);
  // The gaps are 1, 3 and 5 seconds and then 10 each time. The last check is at 179, since the
  // next one, at 189, would lie beyond the 180 seconds; advancing by 400 shows that none follows.
  EXPECT_THAT(backend.checks, ElementsAre(0, 1, 4, 9, 19, 29, 39, 49, 59, 69, 79, 89, 99, 109, 119, 129, 139,
                                          149, 159, 169, 179));
  EXPECT_THAT(backend.requests,
              ElementsAre(HasSubstr(R"({"ts":"0","IsUpdated":true,"UserMoney":40,"UserLevel":12})")));
}

TEST_F(ConfigsContentSyncerTest, OfflineItFetchesOnlyAfterAChangeAndWithTheRecommendedTimeout) {
  scripted.network.isReachable = false;
  scripted.network.quality = Velmora::ConnectionQuality::Low;
  work.Start(syncer.Init());
  work.Start(syncer.TryUpdate());
  EXPECT_TRUE(work.IsIdle());
  EXPECT_THAT(backend.requests, ElementsAre());

  // The change is found by the check at second 1, within the two seconds below. The fetch then
  // goes out although the network still reports that it can't be reached.
  backend.isChanged = true;
  loop.Advance(2);
  EXPECT_THAT(backend.timeouts, ElementsAre(15));
}

TEST_F(ConfigsContentSyncerTest, AChangeIsFetchedOnce) {
  work.Start(syncer.Init());
  work.Start(syncer.TryUpdate());
  loop.Advance(2);
  // The checks at 0 and 1 have passed by now, so the one at 4 finds the change. It causes the
  // second request and ends the checks, though isChanged stays true.
  backend.isChanged = true;
  loop.Advance(400);
  EXPECT_EQ(backend.requests.size(), 2);
  EXPECT_THAT(backend.checks, ElementsAre(0, 1, 4));
}

TEST_F(ConfigsContentSyncerTest, ContentUpdatedFollowsInitAndEveryUpdateEvenWithoutADocument) {
  int updates = 0;
  const auto connection = syncer.ContentUpdated.Subscribe([&] { ++updates; });
  backend.isBroken = true;
  work.Start(syncer.Init());
  EXPECT_EQ(updates, 1);
  for (const int expected : {2, 3}) {
    work.Start(syncer.TryUpdate());
    loop.Advance(0.1);
    EXPECT_EQ(updates, expected);
  }
}

TEST_F(ConfigsContentSyncerTest, AcceptsWholeNumbersWithAPointAndLogsWhatItRefuses) {
  ConsoleLines console;
  // 500.0 and 3e2 are whole and become 500 and 300. The refused 1.5 leaves a 0 in its place, so
  // the list keeps its length and the later entries their positions.
  backend.kept = R"({"data":{"configs":{"currencyData":{"sourceRace":[500.0,3e2,1.5]},)"
                 R"("shopData":{"min_level":"many"}}}})";
  work.Start(syncer.Init());
  EXPECT_THAT(syncer.GetConfig().data.configs.currencyData.sourceRace, ElementsAre(500, 300, 0));
  EXPECT_EQ(Shop().minLevel, 5);
  EXPECT_THAT(console.Take(), testing::AllOf(testing::HasSubstr("data.configs.currencyData.sourceRace: 1.5"),
                                             testing::HasSubstr(R"(shopData.min_level: "many")")));
}

TEST_F(ConfigsContentSyncerTest, ConfigUpdatedTellsHowEachFetchEnded) {
  std::vector<std::pair<ConfigUpdateResult, int>> seen;
  // The level is read inside the callback, so each pair shows what a subscriber finds at that
  // moment: still 5 after an error, already 8 after a success.
  const auto connection = syncer.ConfigUpdated.Subscribe(
      [&](ConfigUpdateResult result) { seen.emplace_back(result, Shop().minLevel); });
  backend.answer = "<html>";
  work.Start(syncer.Init());
  work.Start(syncer.TryUpdate());
  loop.Advance(2);
  backend.isChanged = true;
  backend.answer = R"({"data":{"configs":{"shopData":{"min_level":8}}}})";
  loop.Advance(3);
  EXPECT_THAT(
      seen, ElementsAre(std::pair(ConfigUpdateResult::Error, 5), std::pair(ConfigUpdateResult::Success, 8)));
}

}  // namespace
}  // namespace Tilvane
