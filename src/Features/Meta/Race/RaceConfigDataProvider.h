#pragma once

#include <vector>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/RaceData.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

class UserDataProvider;

// The race's configuration as it applies to this player.
class RaceConfigDataProvider : public Velmora::IBootstrapInitialize {
 public:
  static constexpr std::chrono::seconds EndDateSpan = std::chrono::days(1) - std::chrono::seconds(1);

  RaceConfigDataProvider(const RaceDataConfigProviderRemake& config,
                         const RaceSegmentedDataConfigProviderRemake& segments,
                         const SegmentationConfigProvider& segmentation, UserDataProvider& user)
      : _config(config), _segments(segments), _segmentation(segmentation), _user(user) {}

  // Builds the schedule, which then stays the same for this run.
  Engine::Task<> Initialize() override;

  // Switched on for the player's segment, language and level, with a schedule, rules and prizes.
  bool IsRaceEnabled() const;

  // The first window that is open now, or null.
  const Record::RaceScheduleItem* GetAvailableQuestItem() const;
  const std::vector<Record::RaceScheduleItem>& RaceScheduleItems() const { return _raceScheduleItems; }

  int RaceGoalRaw() const { return GetRaceRules().raceGoal; }
  Config::RaceTriggerType FeatureTriggerType() const { return _config.Config().raceTriggerType; }
  int RaceTotalDurationInMinutes() const { return _config.Config().raceTotalDurationInMinutes; }
  const auto& RaceRivalRulesRaw() const { return _config.Config().raceRivalRules; }
  const auto& RaceRewardDataRaw() const { return _config.Config().raceRewardData; }

 private:
  Config::RaceRulesRemake GetRaceRules() const;

  const RaceDataConfigProviderRemake& _config;
  const RaceSegmentedDataConfigProviderRemake& _segments;
  const SegmentationConfigProvider& _segmentation;
  UserDataProvider& _user;
  std::vector<Record::RaceScheduleItem> _raceScheduleItems;
};

}  // namespace Tilvane
