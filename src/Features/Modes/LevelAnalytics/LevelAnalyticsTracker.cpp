/*
 * Turns a level's payload and the player's selected level record into start, finish and category
 * events. Describe collects what the start and the finish share, and SendFinishLevel then replaces
 * the values that a counted win has changed. The record is read at the moment of each call and
 * dereferenced unchecked, so a level must be selected first. Timing matters: the start and the
 * category event need the record before the win is counted, the finish of a won level needs it
 * afterwards.
 */
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"

#include <cmath>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Saturate.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Meta/Streak/StreakAnalyticsTracker.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

namespace {

constexpr int LastDailyStage = 2;

// The same `stage` fills both the daily and the event number, whatever the level type, so a reader
// must look at the type to know which one applies.
LevelStageData StageOf(const CoreStatePayload& payload) {
  return {.dailyStageNum = payload.stage,
          .dailyThemeName = payload.dailyDate,
          .eventId = payload.eventId,
          .eventPhaseNum = payload.eventPage,
          .eventStageNum = payload.stage};
}

}  // namespace

void LevelAnalyticsTracker::SendStartLevel(const CoreStatePayload& payload, const std::string& placement) {
  _sender.SendStartLevelEvent({.level = Describe(payload, placement), .timeLeft = PictureTimeLeft(payload)});
}

// Puts the start event into the payload's callback, to be sent when the callback runs. It replaces
// a callback that was already set.
CoreStatePayload LevelAnalyticsTracker::WithStartEvent(CoreStatePayload payload, std::string placement) {
  // The lambda copies the payload before the new callback is assigned, so the copy doesn't contain
  // the lambda itself. It also holds `this`, so the tracker must outlive the payload.
  payload.analyticsCallback = [this, payload, placement = std::move(placement)] {
    SendStartLevel(payload, placement);
  };
  return payload;
}

void LevelAnalyticsTracker::SendFinishLevel(const CoreStatePayload& payload, const LevelEnd& end) {
  const Config::RemoteConfigs& configs = _configs.GetConfig().data.configs;
  const Record::UserData& user = _user.UserData();
  LevelEventData level = Describe(payload, end.placement);
  // Describe numbers the level as if it were still being played, which after a counted win would
  // be wrong for the types whose number comes from the record.
  if (end.result == AnalyticsConstants::Win) level.levelNum = WonLevelNum(payload);
  // Given only when the caller kept the streak from before the win; otherwise the current streak
  // from Describe stays.
  if (end.streakBeforeWin) level.streak = *end.streakBeforeWin;
  level.coinsReportedLater = end.coinsReportedLater;
  // A limit of -1 means that the timer is switched off. The used hints come from `end`, while the
  // remaining amounts are read from the player's data now.
  _sender.SendFinishLevelEvent({
      .level = std::move(level),
      .timeLeft = configs.timer.isEnabled ? std::rint(_user.LevelData()->limitationTimeLimitInitial) : -1,
      .hintsUse = end.hintsUsed,
      .secCount = _user.LevelTime(),
      .result = end.result,
      .reason = end.reason,
      .adsRemoved = !_user.UserData().noAdsData.activeId.empty(),
      .localeName = _localization.GetCurrentLocaleUpper(),
      .isChestQuestActive = _chestQuest.IsQuestAvailable(),
      .chestQuestId = _chestQuest.CurrentQuestId(),
      .chestQuestKeys = _chestQuest.LastCollectedKeysCount(),
      .isCipherLevel = IsCipherLevel(),
      .cipherType = std::string(Engine::NameOf(_cipherWords.Type())),
      .hintsCipherUse = end.cipherHintsUsed,
      .hintsCipherAmount = _cipherWords.HintsCount(),
      .categoryHintEnabled = configs.application.categoryHintEnabled,
      .categoryHintsUse = end.categoryHintsUsed,
      .categoryHintsCount = user.boosterData->categoryHintsCount,
      .pictureTimerEnabled = configs.pictureLevelsData.timerEnabled,
      .pictureTimerHintsUse = end.timerHintsUsed,
      .pictureTimerHintsCount = user.pictureLevelsData.timerHintCount,
  });
}

// Except for event levels, the number comes from LevelNum, which moves on with the record, so
// calling this after the win would name the next level. An event level with index 4 is reported as
// 4 here, but as 5 at its start and finish.
CompleteCategoryData LevelAnalyticsTracker::PrepareCategoryEvent(const CoreStatePayload& payload) const {
  const Record::LevelData& level = *_user.LevelData();
  // Unlike the start and the finish, a category reports an event level's index from 0.
  return {.levelNumber = payload.levelType == LevelType::Events ? payload.levelNumber : LevelNum(payload),
          .levelId = level.levelUniqId,
          .levelAttempt = level.levelAttempt,
          .localeName = _localization.GetCurrentLocaleUpper(),
          .randomLevel = RandomLevelNum(payload),
          .levelType = ToAnalytics(payload.levelType),
          .timeLeft = PictureTimeLeft(payload),
          .size = level.size,
          .categories = level.CategoryCountWithExtra(),
          .categoriesAvailable = level.categoriesAvailableInitially,
          .stage = StageOf(payload)};
}

bool LevelAnalyticsTracker::IsCipherActive(CipherWordsType type) const {
  const Record::LevelData& level = *_user.LevelData();
  // Every type other than Anagram is checked against the blanks flag. The level's flag alone is
  // not enough, since the variant may be switched off in its settings.
  return (type == CipherWordsType::Anagram ? level.isAnagramLevel : level.isBlankLevel) &&
         _cipherWords.GetSettingsFor(type).isEnabled;
}

bool LevelAnalyticsTracker::IsCipherLevel() const {
  return IsCipherActive(CipherWordsType::Anagram) || IsCipherActive(CipherWordsType::Blanks);
}

int LevelAnalyticsTracker::GetDoubleSidedTileCountOnLevel() const {
  const Record::LevelData& level = *_user.LevelData();
  // An active cipher level reports 0 even if its record lists double-sided tiles.
  if (!_doubleSidedTiles.Enabled() || !level.doubleSided || IsCipherLevel()) return 0;
  return static_cast<int>(level.doubleSidedTiles.size());
}

// Shared by the start and the finish. The level number is the one for a level still in play, so a
// win must correct it afterwards.
LevelEventData LevelAnalyticsTracker::Describe(const CoreStatePayload& payload,
                                               const std::string& placement) const {
  const Record::LevelData& level = *_user.LevelData();
  return {.levelType = ToAnalytics(payload.levelType),
          .placement = placement,
          .levelStatus = payload.analyticLevelStatus,
          .levelId = level.levelUniqId,
          .levelNum = LevelNum(payload),
          .randomLevelNum = RandomLevelNum(payload),
          .hintsAmount = _user.UserData().boosterData->colorHintsCount,
          .levelAttempt = level.levelAttempt,
          .seedNum = level.levelSeedNum,
          .size = level.size,
          .categories = level.CategoryCountWithExtra(),
          .categoriesAvailable = level.categoriesAvailableInitially,
          .stage = StageOf(payload),
          .isLeagueActive = _league.IsActive(),
          .leagueName = _league.CurrentLeagueName(),
          .leagueStars = _league.StarsAmount(),
          .doubleSidedTileCountOnLevel = GetDoubleSidedTileCountOnLevel(),
          .isPictureLevel = payload.isPictureLevel,
          .isTextLevel = payload.isTextLevel,
          .streak = _streak.Describe()};
}

int LevelAnalyticsTracker::LevelNum(const CoreStatePayload& payload) const {
  switch (payload.levelType) {
    case LevelType::Picture: return _user.UserData().pictureLevelsData.levelId;
    // The payload holds an index from 0. The saturating addition keeps the largest int from
    // overflowing.
    case LevelType::Events: return Engine::AddSaturated(payload.levelNumber, 1);
    // The daily in play counts as one more than those completed: with 4 completed dates it is
    // number 5.
    case LevelType::Daily: return static_cast<int>(_user.UserData().dailyData.completedDates.size()) + 1;
    default: return _user.LevelNum();
  }
}

// The player's record has already moved on to the next level.
int LevelAnalyticsTracker::WonLevelNum(const CoreStatePayload& payload) const {
  switch (payload.levelType) {
    // Subtracting 1 from the record wouldn't work here, because IncrementLevel leaves the stored
    // level in place after the last one. The payload still names the level that was played.
    case LevelType::Picture: return payload.levelNumber;
    // This number comes from the payload, not the record, so a win doesn't shift it.
    case LevelType::Events: return LevelNum(payload);
    // The date counts as completed only with the last stage. With 4 dates before, stages 0 and 1
    // give 4 + 1 = 5, and stage 2 gives 5 + 1 - 1 = 5, so all three share one number.
    case LevelType::Daily: return LevelNum(payload) - (payload.stage == LastDailyStage ? 1 : 0);
    default: return LevelNum(payload) - 1;
  }
}

// For picture levels this is the stored index from 0, and also 0 while the sequence is still
// played in order. DrawRandomLevel picks 0 only when there is no second level.
int LevelAnalyticsTracker::RandomLevelNum(const CoreStatePayload& payload) const {
  if (payload.levelType != LevelType::Picture) return _user.RandomLevelNum();
  const Record::PictureLevelsData& pictures = _user.UserData().pictureLevelsData;
  return pictures.isRandomLevel ? pictures.randomLevelId : 0;
}

// Gives -1 for a level that isn't a picture level or when the picture timer is off; otherwise the
// saved seconds, rounded to the nearest whole number.
int LevelAnalyticsTracker::PictureTimeLeft(const CoreStatePayload& payload) const {
  if (!payload.isPictureLevel || !_configs.GetConfig().data.configs.pictureLevelsData.timerEnabled) return -1;
  return static_cast<int>(std::lrint(_user.UserData().pictureLevelsData.savedTime));
}

}  // namespace Tilvane
