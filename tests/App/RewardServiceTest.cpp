/*
 * Checks which rewards RewardService offers and what collecting them leaves in the save. Both
 * tests use one list with a different amount for each type, so a bare list of numbers shows which
 * type is missing or mixed up. Listed reads the offer, while Granted compares the stocks before
 * collecting with those after a kill and a relaunch.
 */
#include <gmock/gmock.h>

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Rewards/RewardService.h"
#include "Support/LiveConfigs.h"

namespace Tilvane {
namespace {

using enum RewardType;
using testing::ElementsAre;

const std::vector<RewardData> rewards = {
    {Blanks, 1}, {GameCurrency, 2}, {CategoryHint, 3}, {ColorHint, 4}, {Anagram, 5}};

std::vector<int> Listed(Player& player) {
  std::vector<int> amounts;
  for (const auto& reward : player.Get<RewardService>().GetRewardContainerList(rewards)) {
    amounts.push_back(reward.rewardAmount);
  }
  return amounts;
}

// What collecting all of them adds to the saved stocks, in the order of the list.
std::vector<int> Granted(Player& player) {
  // The stocks stand in the order of the rewards list. The services are fetched on each call, so
  // the second call reads the relaunched game.
  const auto stocks = [&] {
    const Record::UserData& user = player.Get<UserDataProvider>().UserData();
    return std::vector{user.blanksData.hintsCount, player.Get<CurrencyService>().Core().Balance(),
                       user.boosterData->categoryHintsCount, user.boosterData->colorHintsCount,
                       user.anagramData.anagramHintsCount};
  };
  std::vector<int> added = stocks();
  player.Get<RewardService>().CollectRewards(rewards);
  // The grant has to be saved within this short time, as the game is then killed instead of
  // quitting.
  player.Wait(0.05);
  player.Kill();
  player.Launch();
  // Later minus earlier: a stock of 5 that became 7 gives 2.
  std::ranges::transform(stocks(), added, added.begin(), std::minus());
  return added;
}

TEST(RewardServiceTest, EveryTypeIsGrantedAndSaved) {
  Player player;
  // The category hint, amount 3, is missing at this level and present one level later, which pins
  // down both sides of the limit.
  const int lastLevelWithout = LiveConfigs(player).application.categoryHintActivateAfterLevel;
  player.Get<UserDataProvider>().UpdateLevelId(lastLevelWithout);
  EXPECT_THAT(Listed(player), ElementsAre(1, 2, 4, 5));
  player.Get<UserDataProvider>().UpdateLevelId(lastLevelWithout + 1);
  EXPECT_THAT(Granted(player), ElementsAre(1, 2, 3, 4, 5));
}

TEST(RewardServiceTest, RewardsOfFeaturesThatAreOffAreDropped) {
  Player player({.configure = [](Config::RemoteConfigs& configs) {
    // The two flags drop amounts 2 and 3, and the empty locale list drops 5. Granted still reports
    // all five stocks, so these appear there as zeros.
    configs.currencyData.enabled = configs.application.categoryHintEnabled = false;
    configs.anagramData.locale.clear();
  }});
  EXPECT_THAT(Listed(player), ElementsAre(1, 4));
  EXPECT_THAT(Granted(player), ElementsAre(1, 0, 0, 4, 0));
}

}  // namespace
}  // namespace Tilvane
