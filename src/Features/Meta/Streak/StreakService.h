#pragma once

#include <optional>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Meta/Streak/StreakData.h"

namespace Tilvane {

class ILocalizationService;
class UserDataProvider;

namespace Record {
struct StreakUserData;
}

// Counts the consecutive calendar days on which the player has won an ordinary level. A streak without a win
// yesterday or today has lapsed: it counts as 0, but only the next win changes the record. Otherwise one
// start with a wrong clock would wipe it.
class StreakService {
 public:
  StreakService(const StreakConfigProvider& config, UserDataProvider& user,
                const ILocalizationService& localization)
      : _config(config), _user(user), _localization(localization) {}

  bool IsEnabled() const;
  bool IsActivated() const;  // by the first counted win, for good
  bool IsStreakIncreasedToday() const;
  int CurrentStreakDay() const;
  int LastClaimedMilestoneDay() const;
  std::optional<Config::StreakMilestoneData> NextMilestone() const;
  int NextMilestoneDay() const;  // 0 when there are no milestones
  static int HoursUntilReset();

  // Empty when the streak is switched off or today has counted already.
  std::optional<StreakUpdateResult> TryIncreaseStreak();

  // Marks the next milestone as claimed if it is reached. The caller pays it in the same frame.
  void ClaimMilestone();

 private:
  Record::StreakUserData& Data() const;
  int DaysSinceLastWin() const;
  bool HasLapsed() const { return DaysSinceLastWin() > 1; }
  std::optional<Config::StreakMilestoneData> ReachedMilestone() const;

  const StreakConfigProvider& _config;
  UserDataProvider& _user;
  const ILocalizationService& _localization;
};

}  // namespace Tilvane
