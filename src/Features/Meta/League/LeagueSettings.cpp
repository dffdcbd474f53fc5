/*
 * Decides whether the league is on, whether the player has reached it, and which balance a league
 * uses. LeagueSettings reads the common configuration. The decorator wraps it, adds the wait for a
 * segment and looks through the segment's balances first.
 */
#include "Features/Meta/League/LeagueSettings.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Segmentation/SegmentationConfigExtentions.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

using Config::LeagueBalance;
using Config::LeagueId;
using Config::LeagueSegmentedInfo;

namespace {

const LeagueBalance* Find(const std::vector<LeagueBalance>& balances, LeagueId id) {
  const auto found = std::ranges::find(balances, id, &LeagueBalance::ID);
  return found == balances.end() ? nullptr : &*found;
}

}  // namespace

bool LeagueSettings::IsEnabled() const {
  return _config.Config().IsEnabledFor(_localization.GetCurrentLocaleUpper());
}

bool LeagueSettings::IsAvailable() const {
  return IsEnabled() && _user.HasPassed(LeagueData().activateAfterLevel);
}

const LeagueBalance* LeagueSettings::GetBalanceForLeague(LeagueId id) const {
  return Find(LeagueData().leaguesBalance, id);
}

bool LeagueSegmentedSettingsDecorator::IsAvailable() const {
  // While segmentation is on, an empty segment ID holds the league back even if the common
  // settings allow it.
  const bool waitsForSegment = IsSegmentationEnabled(_segmentation) && _user.UserData().segmentedId.empty();
  return !waitsForSegment && _settings.IsAvailable();
}

const LeagueBalance* LeagueSegmentedSettingsDecorator::GetBalanceForLeague(LeagueId id) const {
  const LeagueSegmentedInfo* segment =
      IsSegmentationEnabled(_segmentation) ? GetCurrentLeagueSegmentedInfo() : nullptr;
  const LeagueBalance* balance = segment ? Find(segment->leaguesBalance, id) : nullptr;
  // Falls back league by league: a segment that configures only some leagues gets the rest from
  // the common settings.
  return balance ? balance : _settings.GetBalanceForLeague(id);
}

const LeagueSegmentedInfo* LeagueSegmentedSettingsDecorator::GetCurrentLeagueSegmentedInfo() const {
  return FindSegmentedInfo(_segments.Config().leagueSegmentedInfoList, _user.UserData().segmentedId,
                           "league");
}

}  // namespace Tilvane
