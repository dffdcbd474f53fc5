/*
 * Builds the league's analytics events from the player's data and a league result, and hands them
 * to the senders that the struct refers to. It keeps no running state, so the numbers are those of
 * the moment of the call. The two screen methods are mirror images: one reports the league screen
 * as shown from a placement, the other reports that placement's screen as shown from the league.
 */
#include "Features/Meta/League/LeagueAnalytics.h"

#include <algorithm>

namespace Tilvane {

namespace {
constexpr const char* ResultScreenSource = "league_update";
constexpr const char* LeagueResultPlacement = "league_result";
constexpr const char* LeagueUpdateKey = "g_league_update";
}  // namespace

void LeagueAnalytics::SendTutorialAnalytics(int stepOrder, const std::string& placement, int secCount) const {
  tutorials.SendTutorialEvent(user.CompletedLevelCount(), placement, user.RandomLevelNum(), stepOrder,
                              TutorialType::League, secCount);
}

void LeagueAnalytics::SendItemCollected(int rewardHintsCount, int currencyCount) const {
  const auto send = [this](const char* item, int amount, int added) {
    items.SendGetBooster({.collectedType = ResultScreenSource,
                          .currentCount = amount,
                          .addedCount = added,
                          .levelNum = user.GetLevelNumberByType(LevelType::Default),
                          .placement = LeagueResultPlacement,
                          .itemName = item});
  };
  // The reports expect the hints after the reward, but the coins before it.
  const Record::UserData& record = user.UserData();
  // This event is sent even when no hints were won.
  send(AnalyticsConstants::DefaultBoosterName, record.boosterData->colorHintsCount, rewardHintsCount);
  if (currencyCount < 1) return;
  // The balance already includes the reward, so it is taken off again: a balance of 150 after
  // winning 50 is reported as 100 with 50 added.
  send(AnalyticsConstants::Coins, record.currencyData.balance.Balance() - currencyCount, currencyCount);
}

void LeagueAnalytics::SendLeagueScreenShow(const std::string& placement) const {
  screens.SendScreenShowEvent({.name = LeagueScreenPlacement, .placement = placement});
}

void LeagueAnalytics::SendOpenPreviousScreen(const std::string& placement) const {
  screens.SendScreenShowEvent({.name = placement, .placement = LeagueScreenPlacement});
}

void LeagueAnalytics::SendLeagueUpdate(const LeagueResult& result, const std::string& leagueNameNew) const {
  // The player is the first member that isn't a bot.
  const auto row = std::ranges::find(result.resultMembers, false, &LeagueMember::isBot);
  // If the result has no such member, a default one takes its place, so the event still goes out
  // and end() isn't dereferenced. The row is copied, which lets both cases share one variable.
  const LeagueMember player = row == result.resultMembers.end() ? LeagueMember{} : *row;
  // The league's name and the position come from the result, while the new league's name is the
  // caller's to work out.
  analytics.SendEvent(LeagueUpdateKey,
                      {{AnalyticsConstants::LocaleNameKey, localization.GetCurrentLocaleUpper()},
                       {AnalyticsConstants::LevelNumKey, user.LevelNum()},
                       {AnalyticsConstants::RandomLevelKey, user.IsRandomLevel()},
                       {LeagueAnalyticsConstants::LeagueName, LeagueNameOf(result.resultLeagueId)},
                       {"league_name_new", leagueNameNew},
                       {LeagueAnalyticsConstants::LeagueStars, player.starsCount},
                       {"league_position", result.userPlace},
                       {"level_counter", player.levelCount}});
}

}  // namespace Tilvane
