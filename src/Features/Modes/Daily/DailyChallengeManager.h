#pragma once

#include <optional>
#include <string>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Modes/Daily/DailyRules.h"

namespace Tilvane {

class UserDataProvider;

// The player's progress in the daily puzzles. Whatever changes it here saves it too.
class DailyChallengeManager {
 public:
  DailyChallengeManager(UserDataProvider& user, const DailyChallengeDataConfigProvider& config,
                        GalleryServiceProxy& gallery)
      : _user(user), _config(config), _gallery(gallery) {}

  Record::DailyChallengeData& Persistent() const;
  const Config::DailyChallengesData& Settings() const { return _config.Config(); }
  void Save();

  bool IsDailyAvailable() const;
  bool IsEnabledForLocale(const std::string& locale) const;

  // As of today on the game's clock, clamped to the daily range.
  DailyRules Rules() const;
  int CalcTotalCompletedLevels() const;  // in days

  bool TryMarkFirstDay(const Velmora::DateTime& date);
  void MarkDateAsAdsUnlocked(const Velmora::DateTime& date);

  // The next stage gets a fresh board record; the last one completes the day.
  void UpdateProgressByDate(const std::string& date, int stage);

  // Returns whether the day has completed its month, whose picture is then unlocked in the same save.
  bool RegisterDateAsCompleted(const Velmora::DateTime& date);

  // The day completed last, once: for the calendar's animation.
  std::optional<Velmora::DateTime> PopStashedDateForAnimation();

  // Unlocks the pictures of months that were completed while the gallery was switched off.
  void TryAcquireOldRewards();

 private:
  UserDataProvider& _user;
  const DailyChallengeDataConfigProvider& _config;
  GalleryServiceProxy& _gallery;
};

}  // namespace Tilvane
