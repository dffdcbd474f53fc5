#pragma once

#include <optional>
#include <string>

#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

namespace Tilvane {

class DoubleSidedTileService;
class IChestQuestService;
class StreakAnalyticsTracker;

// How a level has ended, for its finish event.
struct LevelEnd {
  std::string placement;
  std::string reason;
  std::string result;  // "win", "fail" or "quit"
  int hintsUsed = 0;
  int cipherHintsUsed = 0;
  int categoryHintsUsed = 0;
  int timerHintsUsed = 0;
  std::optional<StreakAnalyticsDto> streakBeforeWin;
  int coinsReportedLater = 0;
};

// Builds a level's analytics events from its payload and from the selected level record. Keeps no state.
class LevelAnalyticsTracker {
 public:
  LevelAnalyticsTracker(UserDataProvider& user, const IConfigsProvider& configs, LevelAnalyticsSender& sender,
                        const LeagueService& league, CipherWordsProvider& cipherWords,
                        const ILocalizationService& localization, const IChestQuestService& chestQuest,
                        const StreakAnalyticsTracker& streak, const DoubleSidedTileService& doubleSidedTiles)
      : _user(user),
        _configs(configs),
        _sender(sender),
        _league(league),
        _cipherWords(cipherWords),
        _localization(localization),
        _chestQuest(chestQuest),
        _streak(streak),
        _doubleSidedTiles(doubleSidedTiles) {}

  // The level must be loaded, so requesters leave this to the payload's analytics callback.
  void SendStartLevel(const CoreStatePayload& payload, const std::string& placement);
  CoreStatePayload WithStartEvent(CoreStatePayload payload, std::string placement);

  // With the result "win", the win must have been counted and no other level record selected since.
  void SendFinishLevel(const CoreStatePayload& payload, const LevelEnd& end);

  // What a category event says about the level. Only valid until the level's win is counted.
  CompleteCategoryData PrepareCategoryEvent(const CoreStatePayload& payload) const;

  // Whether the level in play has this flag and the variant is switched on for the player.
  bool IsCipherActive(CipherWordsType type) const;

 private:
  LevelEventData Describe(const CoreStatePayload& payload, const std::string& placement) const;
  int LevelNum(const CoreStatePayload& payload) const;
  int WonLevelNum(const CoreStatePayload& payload) const;
  int RandomLevelNum(const CoreStatePayload& payload) const;
  int PictureTimeLeft(const CoreStatePayload& payload) const;
  bool IsCipherLevel() const;
  int GetDoubleSidedTileCountOnLevel() const;

  UserDataProvider& _user;
  const IConfigsProvider& _configs;
  LevelAnalyticsSender& _sender;
  const LeagueService& _league;
  CipherWordsProvider& _cipherWords;
  const ILocalizationService& _localization;
  const IChestQuestService& _chestQuest;
  const StreakAnalyticsTracker& _streak;
  const DoubleSidedTileService& _doubleSidedTiles;
};

}  // namespace Tilvane
