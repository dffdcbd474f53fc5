/*
 * Turns the level data into analytics events. Start and finish list their fixed parameters first,
 * then let the shared helpers append the groups that depend on the kind of level, the league, the
 * streak and the config, and send the result once. Coins come from the live user data and the rest
 * mostly from the caller, so the balance is the one at the time of the call. A completed category
 * shares only the stage helper, and the remaining events are sent directly from their arguments.
 */
#include "Features/Common/Analytics/LevelAnalyticsSender.h"

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

using namespace AnalyticsConstants;

namespace {

// Adds the parameters of the day or of the live event, depending on the level's type. Other types
// get neither group, whatever the stage holds.
void AddStage(AnalyticsParams& params, AnalyticsLevelType type, const LevelStageData& stage) {
  // The data counts from 0 and the event from 1: stage 0 goes out as 1. The default of -1 would go
  // out as 0, so daily levels need dailyStageNum filled in.
  params.AddIf(type == AnalyticsLevelType::daily,
               {{DailyStageNumKey, stage.dailyStageNum + 1}, {DailyThemeNameKey, stage.dailyThemeName}});
  // Phase and stage are shifted in the same way: phase 1, stage 4 is reported as 2 and 5.
  params.AddIf(type == AnalyticsLevelType::liveops, {{LiveOpsIdKey, stage.eventId},
                                                     {PhaseNumKey, stage.eventPhaseNum + 1},
                                                     {StageNumKey, stage.eventStageNum + 1}});
}

// Used by start and finish alike, so a change here alters both events.
void AddStageAndLeague(AnalyticsParams& params, const LevelEventData& level) {
  using namespace LeagueAnalyticsConstants;
  AddStage(params, level.levelType, level.stage);
  // The flag alone decides. An active league with 0 stars is still reported.
  params.AddIf(level.isLeagueActive, {{LeagueName, level.leagueName}, {LeagueStars, level.leagueStars}});
}

void AddKindAndStreak(AnalyticsParams& params, const LevelEventData& level) {
  using namespace StreakAnalyticsConstants;
  params.Add({{PictureLevel, level.isPictureLevel}, {TextLevel, level.isTextLevel}});
  // An empty status drops the four streak parameters together. With a status the numbers go out as
  // they are, including a BurnedValue of -1.
  params.AddIf(!level.streak.status.empty(), {{StreakStatusKey, level.streak.status},
                                              {StreakDaysKey, level.streak.days},
                                              {StreakHoursLeftKey, level.streak.hoursLeft},
                                              {StreakMilestoneKey, level.streak.milestone}});
}

}  // namespace

// Reports the state at the start of a level. The locale is read from the current localization
// here, while the finish event takes it from its data.
void LevelAnalyticsSender::SendStartLevelEvent(const StartLevelData& data) {
  const LevelEventData& level = data.level;
  // The random level number is reduced to a flag: 0 gives false, 3 gives true.
  AnalyticsParams params{
      {LevelTypeKey, ToAnalytics(level.levelType)},
      {LevelStatusKey, level.levelStatus},
      {LevelIdKey, level.levelId},
      {LevelNumKey, level.levelNum},
      {RandomLevelKey, level.randomLevelNum > 0},
      {HintsAmountKey, level.hintsAmount},
      {PlacementKey, level.placement},
      {LevelAttemptNumKey, level.levelAttempt},
      {LevelSeedNumKey, level.seedNum},
      {LocaleNameKey, LocalizationGlobal::CurrentLocaleUpper()},
      {Difficulty, level.size},
      {Categories, level.categories},
      {CategoriesAvailable, level.categoriesAvailable},
  };
  params.AddIf(data.timeLeft >= -1, {{TimeLeftKey, data.timeLeft}});
  AddStageAndLeague(params, level);
  AddCoinsAndTiles(params, level);
  AddKindAndStreak(params, level);
  _analytics.SendEvent("g_start_level", params);
}

// Reports the outcome of a level along with the hints of each kind. Each optional group has its
// own condition, so the set of parameters differs between levels.
void LevelAnalyticsSender::SendFinishLevelEvent(const FinishLevelData& data) {
  const LevelEventData& level = data.level;
  AnalyticsParams params{
      {LevelTypeKey, ToAnalytics(level.levelType)},
      {LevelStatusKey, level.levelStatus},
      {LevelNumKey, level.levelNum},
      {RandomLevelKey, level.randomLevelNum > 0},
      {LevelIdKey, level.levelId},
      {HintsUseKey, data.hintsUse},
      {SecCountKey, data.secCount},
      {PlacementKey, level.placement},
      {ResultKey, data.result},
      {ReasonKey, data.reason},
      {AdsRemovedKey, data.adsRemoved},
      {LocaleNameKey, data.localeName},
      {HintsAmountKey, level.hintsAmount},
      {LevelAttemptNumKey, level.levelAttempt},
      {LevelSeedNumKey, level.seedNum},
      {Difficulty, level.size},
      {Categories, level.categories},
      {CategoriesAvailable, level.categoriesAvailable},
  };
  // The default of -1 stands for no timer and is left out, but 0 is sent.
  params.AddIf(data.timeLeft > -1, {{TimeLeftKey, data.timeLeft}});
  AddStageAndLeague(params, level);
  // With 0 lives the parameter is missing, not 0.
  params.AddIf(data.lives > 0, {{AnalyticLives, data.lives}});
  // LiveOpsIdKey is also written by AddStage for liveops levels. Limiting the chest quest to
  // standard levels keeps the two from meeting in one event.
  params.AddIf(data.isChestQuestActive && level.levelType == AnalyticsLevelType::standard,
               {{LiveOpsIdKey, data.chestQuestId}, {LiveopsKeysCount, data.chestQuestKeys}});
  // The same two counters go out under different keys for each cipher type. The text must match
  // exactly, and any other type adds no cipher hints.
  params.AddIf(data.isCipherLevel && data.cipherType == "Anagram",
               {{HintsAnagramUseKey, data.hintsCipherUse}, {HintsAnagramAmountKey, data.hintsCipherAmount}});
  params.AddIf(data.isCipherLevel && data.cipherType == "Blanks",
               {{HintsBlankUseKey, data.hintsCipherUse}, {HintsBlankAmountKey, data.hintsCipherAmount}});
  params.AddIf(data.categoryHintEnabled, {{"hints_category_use", data.categoryHintsUse},
                                          {"hints_category_amount", data.categoryHintsCount}});
  AddCoinsAndTiles(params, level);
  // Needs both the feature and a picture level, unlike the category hints above, which need only
  // their switch.
  params.AddIf(
      data.pictureTimerEnabled && level.isPictureLevel,
      {{"hints_timer_use", data.pictureTimerHintsUse}, {"hints_timer_amount", data.pictureTimerHintsCount}});
  AddKindAndStreak(params, level);
  _analytics.SendEvent("g_finish_level", params);
}

// Reports one finished category within a level. It carries no coins, league or streak, and its
// time left is sent without a condition, so 0 goes out as well.
void LevelAnalyticsSender::SendCompleteCategoryEvent(const CompleteCategoryData& data) {
  AnalyticsParams params{
      {LevelNumKey, data.levelNumber},
      {RandomLevelKey, data.randomLevel > 0},
      {LevelTypeKey, ToAnalytics(data.levelType)},
      {LevelAttemptNumKey, data.levelAttempt},
      {LocaleNameKey, data.localeName},
      {CategoryIdKey, data.categoryIndex},
      {CategoryNameKey, data.categoryName},
      {CategoryTypeKey, ToAnalytics(data.categoryType)},
      {TimeLeftKey, data.timeLeft},
      {LevelIdKey, data.levelId},
      {HintsUseKey, data.hintUsed},
      {Difficulty, data.size},
      {Categories, data.categories},
      {CategoriesAvailable, data.categoriesAvailable},
  };
  // CompleteCategoryData has no LevelEventData inside, so AddStage is called directly with its
  // type and stage.
  AddStage(params, data.levelType, data.stage);
  _analytics.SendEvent("g_complete_category", params);
}

// Takes the level type as finished text, so the caller must pass the word that the events use. The
// ad break event converts the enum itself.
void LevelAnalyticsSender::SendRateUsShownEvent(const std::string& levelType, int levelOrder,
                                                int randomLevel) {
  _analytics.SendEvent(
      "g_rateus_shown",
      {{LevelTypeKey, levelType}, {LevelNumKey, levelOrder}, {RandomLevelKey, randomLevel > 0}});
}

// Sends what the shown event does, plus the player's answer as "yes" or "no".
void LevelAnalyticsSender::SendRateUsViewedEvent(const std::string& levelType, int levelOrder,
                                                 int randomLevel, bool action) {
  _analytics.SendEvent("g_rateus_viewed", {{LevelTypeKey, levelType},
                                           {ActionKey, action ? "yes" : "no"},
                                           {LevelNumKey, levelOrder},
                                           {RandomLevelKey, randomLevel > 0}});
}

void LevelAnalyticsSender::SendAdBreakEvent(int levelOrder, int randomLevel, AnalyticsLevelType levelType) {
  _analytics.SendEvent(
      "adbreak_icon_showed",
      {{LevelNumKey, levelOrder}, {LevelTypeKey, ToAnalytics(levelType)}, {RandomLevelKey, randomLevel > 0}});
}

// A member, unlike the other helpers, because it needs the config and the user data.
void LevelAnalyticsSender::AddCoinsAndTiles(AnalyticsParams& params, const LevelEventData& level) const {
  // Sends the total balance, not free and paid apart. With 200 coins and 30 reported later the
  // event says 170. While the currency is disabled in the config, the parameter is missing.
  params.AddIf(_configs.GetConfig().data.configs.currencyData.enabled,
               {{CoinsAmount, _user.UserData().currencyData.balance.Balance() - level.coinsReportedLater}});
  params.AddIf(level.doubleSidedTileCountOnLevel > 0,
               {{DoubleTilesAmount, level.doubleSidedTileCountOnLevel}});
}

}  // namespace Tilvane
