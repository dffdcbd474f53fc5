/*
 * Holds the fixed words that analytics events are put together from: parameter keys, values for
 * them, a few event names and the placements of rewarded videos. The senders reach them through a
 * using directive, the word converters by qualified name. Several constants share one text, and
 * one text can be a value of different keys: "standard" is a category type, a level type and a
 * tutorial type. Renaming a constant touches only the code, while editing its text changes what is
 * sent.
 */
#pragma once

// The words of the analytics events. Reports rely on their exact spelling.
namespace Tilvane {

namespace AnalyticsConstants {

// Parameter keys
inline constexpr const char* UserIdKey = "user_id";
// AnalyticLevelTypeKey below has the same text, so both write the same parameter.
inline constexpr const char* LevelTypeKey = "level_type";
inline constexpr const char* LevelStatusKey = "level_status";
inline constexpr const char* LevelIdKey = "level_id";
// The tutorial and forced-update senders put an integer under this key. The failed-ad sender puts
// a string under the same text, by way of AnalyticLevelNumKey.
inline constexpr const char* LevelNumKey = "level_num";
inline constexpr const char* ActionKey = "action";
// AnalyticPlacementKey and AnalyticConstants::ParameterPlacement have this text too. To rename the
// parameter, all three must change together.
inline constexpr const char* PlacementKey = "placement";
// Plural, unlike AnalyticConstants::ParameterHintAmount, which is "hint_amount". They are two
// different parameters and can't stand in for each other.
inline constexpr const char* HintsAmountKey = "hints_amount";
inline constexpr const char* HintsUseKey = "hints_use";
inline constexpr const char* HintsAnagramAmountKey = "hints_anagram_amount";
inline constexpr const char* HintsAnagramUseKey = "hints_anagram_use";
// The text says "blanks" where the constant's name says Blank; the anagram keys have the singular
// in both.
inline constexpr const char* HintsBlankAmountKey = "hints_blanks_amount";
inline constexpr const char* HintsBlankUseKey = "hints_blanks_use";
inline constexpr const char* SecCountKey = "sec_count";
inline constexpr const char* ResultKey = "result";
inline constexpr const char* ReasonKey = "reason";
inline constexpr const char* AdsRemovedKey = "ads_removed";
inline constexpr const char* LocaleNameKey = "locale_name";
// From here on some keys lack the Key suffix, and some values further down have it, such as
// RestartKey. The suffix doesn't tell keys from values.
inline constexpr const char* Difficulty = "difficulty";
inline constexpr const char* Categories = "categories";
inline constexpr const char* CategoriesAvailable = "categories_available";
inline constexpr const char* EnvironmentKey = "environment";
// The login event sends this as an integer, not as a text.
inline constexpr const char* AbTestIdKey = "ab_test_id";
// The one key in camel case. Bringing it in line with the others would make it a different
// parameter.
inline constexpr const char* SegmentTitleKey = "segmentTitle";
inline constexpr const char* ItemNameKey = "item_name";
inline constexpr const char* IsFreeKey = "is_free";
// Goes out as "item_source", which the constant's name doesn't show.
inline constexpr const char* CollectedTypeKey = "item_source";
inline constexpr const char* TutorialTypeKey = "tutorial_type";
inline constexpr const char* StepOrderKey = "step_order";
inline constexpr const char* LevelAttemptNumKey = "level_attempt_num";
// The text has no "level_" in front, unlike "level_attempt_num" above.
inline constexpr const char* LevelSeedNumKey = "seed_num";
inline constexpr const char* PopupType = "popup_type";
inline constexpr const char* DailyStageNumKey = "daily_stage_num";
inline constexpr const char* DailyThemeNameKey = "daily_theme_name";
inline constexpr const char* ThemeNameKey = "theme_name";
inline constexpr const char* TimeLeftKey = "time_left";
inline constexpr const char* LiveOpsIdKey = "liveops_id";
inline constexpr const char* PhaseNumKey = "phase_num";
inline constexpr const char* StageNumKey = "stage_num";
// The tutorial and forced-update senders send a bool here, made from the random level's number: 0
// gives false, 7 gives true. The number itself isn't sent.
inline constexpr const char* RandomLevelKey = "random_level";
inline constexpr const char* CoinsAmount = "coins_amount";
inline constexpr const char* FreeCoins = "free_coins";
inline constexpr const char* PaidCoins = "paid_coins";
inline constexpr const char* CategoryNameKey = "category_name";
inline constexpr const char* CategoryIdKey = "category_id";
inline constexpr const char* CategoryTypeKey = "category_type";
// Same text as AnalyticConstants::ParameterLiveopsKeys.
inline constexpr const char* LiveopsKeysCount = "liveops_keys";
// The failed-ad sender uses this and the next four. The first four repeat the texts of
// PlacementKey, LevelNumKey, LevelIdKey and LevelTypeKey, so its events share those parameters
// with the others.
inline constexpr const char* AnalyticPlacementKey = "placement";
inline constexpr const char* AnalyticLevelNumKey = "level_num";
inline constexpr const char* AnalyticLevelIdKey = "level_id";
inline constexpr const char* AnalyticLevelTypeKey = "level_type";
// Separate from ReasonKey, which is plain "reason".
inline constexpr const char* AnalyticFailReasonKey = "fail_reason";
inline constexpr const char* DoubleTilesAmount = "double_tiles_amount";
inline constexpr const char* AnalyticLives = "lives";
inline constexpr const char* PictureLevel = "picture_level";
inline constexpr const char* TextLevel = "text_level";

// Item names
inline constexpr const char* DefaultBoosterName = "booster_hint";
// The anagram and blank boosters have the same text as item name and as rewarded-video placement.
// The default booster doesn't: the item is "booster_hint", the placement "booster_rewarded".
inline constexpr const char* AnagramBoosterName = "booster_anagram";
inline constexpr const char* BlankBoosterName = "booster_blank";
inline constexpr const char* CategoryBoosterName = "booster_category";
// The item itself; CoinsAmount, FreeCoins and PaidCoins above are keys.
inline constexpr const char* Coins = "coins";

// Item sources and placements
inline constexpr const char* MainKey = "main";
inline constexpr const char* RewardGalleryKey = "reward_gallery";
inline constexpr const char* EventPopup = "event_popup";
inline constexpr const char* DailyReward = "daily_reward";
inline constexpr const char* PurchaseWithCoins = "purchase_with_coins";
inline constexpr const char* AdRewardedKey = "ad_rewarded";
inline constexpr const char* GetFromShopKey = "shop";
inline constexpr const char* GetStarterPackKey = "starter_pack_offer";
inline constexpr const char* GameScreenKey = "gamescreen";
inline constexpr const char* LiveopsKey = "liveops";
inline constexpr const char* TriviaKey = "trivia";

// Level-finish reasons and results
inline constexpr const char* RestartKey = "restart";
inline constexpr const char* QuitKey = "quit";
inline constexpr const char* FailKey = "fail";
inline constexpr const char* AddLive = "add_live";
// AdsAnalyticPlacements::OutOfTimeRewarded has the same text, and OutOfLivesKey has such a twin as
// well. Only the key they are sent under tells a finish reason from a video placement.
inline constexpr const char* OutOfTimeKey = "out_of_time";
inline constexpr const char* OutOfLivesKey = "out_of_lives";
// Also the text of AnalyticConstants::ResultWin and LevelStartPlacement::Win.
inline constexpr const char* Win = "win";
inline constexpr const char* Lose = "lose";

// Screens, popups and actions
inline constexpr const char* AutoKey = "auto";
inline constexpr const char* SoftUpdateKey = "soft_update";
inline constexpr const char* WinFakeStats = "win_fake_statistic";
inline constexpr const char* ActionClickKey = "click";
// Same text as AnalyticLevelStatus::Continue, which belongs to "level_status".
inline constexpr const char* ActionContinue = "continue";
inline constexpr const char* ActionPlay = "play";
inline constexpr const char* ActionClose = "close";
inline constexpr const char* ActionDaily = "daily_challenge";
inline constexpr const char* ActionEvent = "event";
inline constexpr const char* PictureModeStartPopup = "picture_mode_start";

// Category-type words
inline constexpr const char* CategoryTypeStandardKey = "standard";
// ToAnalytics returns these words for the category types, so a change here shows up in whatever is
// built from its result.
inline constexpr const char* CategoryTypeExtraKey = "extra";
inline constexpr const char* CategoryTypeDoubleSidedKey = "double_sided";

// Level-type words
inline constexpr const char* AnalyticLevelTypeStandardKey = "standard";
// ToAnalytics doesn't use the level-type words: it takes the enumerator's own name. Editing them
// leaves its result as it was.
inline constexpr const char* AnalyticLevelTypeDailyKey = "daily";
inline constexpr const char* AnalyticLevelTypeLiveopsKey = "liveops";

}  // namespace AnalyticsConstants

// The placements of rewarded videos.
namespace AdsAnalyticPlacements {
// ToAnalyticsPlacement gives this for both default and picture levels, so the placement alone
// can't tell those two apart.
inline constexpr const char* BoosterRewarded = "booster_rewarded";
inline constexpr const char* BoosterAnagramRewarded = "booster_anagram";
inline constexpr const char* BoosterBlankRewarded = "booster_blank";
inline constexpr const char* DailyBoosterRewarded = "daily_booster_rewarded";
// The text begins with "events", though the constant's name has the singular.
inline constexpr const char* EventBoosterRewarded = "events_booster_rewarded";
inline constexpr const char* SkipLevelRewarded = "skip_level";
inline constexpr const char* DailyDayUnlock = "day_unlock";
inline constexpr const char* OutOfTimeRewarded = "out_of_time";
inline constexpr const char* MoreTimeRewarded = "more_time";
inline constexpr const char* DailyOutOfTimeRewarded = "daily_out_of_time";
inline constexpr const char* DailyMoreTimeRewarded = "daily_more_time";
inline constexpr const char* EventsOutOfTimeRewarded = "events_out_of_time";
inline constexpr const char* EventsMoreTimeRewarded = "events_more_time";
// The name speaks of win-screen stars, but the text sent is "league_star_multiplier".
inline constexpr const char* LeagueWinScreenStarsRewarded = "league_star_multiplier";
inline constexpr const char* OutOfLivesRewarded = "out_of_lives";
}  // namespace AdsAnalyticPlacements

// Seasonal events, chest quests and races.
namespace AnalyticConstants {
// The namespace differs from AnalyticsConstants by a single letter. Many texts are the same in
// both, this one included, but "hint_amount" is not, so check which of the two a constant comes
// from.
inline constexpr const char* ParameterSecCount = "sec_count";
inline constexpr const char* ParameterHintAmount = "hint_amount";
inline constexpr const char* ParameterTimeLeft = "time_left";
inline constexpr const char* ParameterLiveopsKeys = "liveops_keys";
inline constexpr const char* ParameterLiveopsID = "liveops_id";
inline constexpr const char* ParameterStartDate = "start_date";
inline constexpr const char* ParameterEndDate = "end_date";
inline constexpr const char* ParameterPlacement = "placement";
inline constexpr const char* ParameterResult = "result";
inline constexpr const char* ParameterStageNum = "stage_num";
inline constexpr const char* ParameterPhaseNum = "phase_num";
inline constexpr const char* ResultWin = "win";
inline constexpr const char* ResultLose = "lose";
// The last four are names of whole events, with the same "g_" in front as "g_tutorial_step". They
// don't belong among the parameters.
inline constexpr const char* EventLiveopsPhaseFinish = "g_liveops_phase_finish";
inline constexpr const char* EventLiveopsPhaseStart = "g_liveops_phase_start";
inline constexpr const char* EventLiveopsFinish = "g_liveops_finish";
inline constexpr const char* EventLiveopsStart = "g_liveops_start";
}  // namespace AnalyticConstants

// The daily play streak.
namespace StreakAnalyticsConstants {
inline constexpr const char* StreakStatusKey = "streak_status";
inline constexpr const char* StreakDaysKey = "streak_days";
inline constexpr const char* StreakHoursLeftKey = "streak_hours_left";
inline constexpr const char* StreakMilestoneKey = "streak_milestone";
inline constexpr const char* StreakStatusActive = "active";
inline constexpr const char* StreakStatusInactive = "inactive";
inline constexpr const char* PopupNameStreak = "streak";
inline constexpr const char* PopupStatusStreakFirst = "streak_first";
// Carries the "streak_" prefix, whereas StreakStatusActive is plain "active". The popup status and
// the streak status are separate sets of words.
inline constexpr const char* PopupStatusStreakActive = "streak_active";
inline constexpr const char* PopupStatusStreakInactive = "streak_inactive";
inline constexpr const char* PlacementStreakPrize = "streak_prize";
// Same text as PopupNameStreak, kept apart so that one can change without the other.
inline constexpr const char* ItemSourceStreak = "streak";
inline constexpr const char* ActionNext = "next";
}  // namespace StreakAnalyticsConstants

// The weekly league.
namespace LeagueAnalyticsConstants {
inline constexpr const char* LeagueName = "league_name";
inline constexpr const char* LeagueStars = "league_stars";
}  // namespace LeagueAnalyticsConstants

// Values of "level_status".
namespace AnalyticLevelStatus {
inline constexpr const char* New = "new";
inline constexpr const char* Continue = "continue";
}  // namespace AnalyticLevelStatus

// Where a level was started from.
namespace LevelStartPlacement {
inline constexpr const char* Main = "main";
inline constexpr const char* Win = "win";
// The three placements repeat the texts of MainKey, Win and RestartKey in AnalyticsConstants.
inline constexpr const char* Restart = "restart";
}  // namespace LevelStartPlacement

// Values of "tutorial_type".
namespace TutorialType {
// SendTutorialEvent takes the type as a plain string and doesn't check it, so a misspelt word
// would be sent as it is. Using these constants prevents that.
inline constexpr const char* Standard = "standard";
inline constexpr const char* Extra = "extra";
inline constexpr const char* Daily = "daily";
inline constexpr const char* League = "league";
inline constexpr const char* Trivia = "trivia";
// This is "text", while AnalyticsConstants::TextLevel is "text_level". Under a using directive for
// AnalyticsConstants the bare name means the other one, so write the namespace here.
inline constexpr const char* TextLevel = "text";
inline constexpr const char* ExtraTextLevel = "extra_text";
}  // namespace TutorialType

}  // namespace Tilvane
