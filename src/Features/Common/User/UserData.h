/*
 * Describes the saved player as plain structs nested in UserData, with defaults that stand for a
 * player who has not started yet. The same Fields template serves reading and writing, so the
 * order of its calls and the key strings matter, and code that should run only on loading has to
 * test isReading. Several defaults are markers rather than usable values: -1 hint counts, an empty
 * boosterData and version 0 are resolved by UserDataProvider when it initializes. Levels are held
 * by shared pointer because the provider's selected level points to the same object as the record.
 */
#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Saturate.h"
#include "Features/Common/User/CurrencyData.h"
#include "Features/Common/User/DailyChallengeData.h"
#include "Features/Common/User/EventsData.h"
#include "Features/Common/User/LeagueData.h"
#include "Features/Common/User/LevelData.h"
#include "Features/Common/User/RaceData.h"

namespace Tilvane::Record {

using Velmora::DateTime;

// The provider sets all three counts from the configuration when it creates the first BoosterData,
// so a new player's counts do not come from the 3s below.
struct BoosterData {
  int colorHintsCount = 3;
  int openCategoryHintsCount = 3;
  std::map<std::string, int> openCategoryHints;
  std::map<std::string, int> colorHints;
  int categoryHintsCount = 3;

  // The count may be negative.
  void ChangeColorHint(int count) { Engine::Increase(colorHintsCount, count); }
  void ChangeOpenCategoryHint(int count) { Engine::Increase(openCategoryHintsCount, count); }
  void ChangeCategoryHint(int count) { Engine::Increase(categoryHintsCount, count); }

  void Fields(auto& field) {
    field("color_hints_count", colorHintsCount);
    field("open_category_hints_count", openCategoryHintsCount);
    field("open_category_hints", openCategoryHints);
    field("color_hints", colorHints);
    field("category_hints_count", categoryHintsCount);
    // Writing goes through this function too, and must not alter the live record. By this point
    // the fields have been read, so a count of -4 in the file becomes 0 while 3 stays 3.
    if (!field.isReading) return;
    // As with coins, only a damaged file holds a debt.
    for (int* count : {&colorHintsCount, &openCategoryHintsCount, &categoryHintsCount})
      *count = std::max(*count, 0);
  }
};

// The cipher hint counts are -1 until the player receives the first ones.
struct AnagramData {
  bool hasShownTutorial = false;
  // A negative value asks UserDataProvider::CreateMissing for the initial grant. Zero means that
  // the hints are used up and is not refilled there, so spending must not take the count below
  // zero.
  int anagramHintsCount = -1;

  void Fields(auto& field) {
    field("has_shown_tutorial", hasShownTutorial);
    field("anagram_hints_count", anagramHintsCount);
    // A second key bound to the same member. It is visited after anagram_hints_count, so the order
    // of these two lines matters when a file holds both.
    field("AnagramHintsCount", anagramHintsCount);
  }
};

struct BlanksData {
  bool hasShownTutorial = false;
  int hintsCount = -1;

  void Fields(auto& field) {
    field("has_shown_tutorial", hasShownTutorial);
    field("hints_count", hintsCount);
  }
};

struct BooksData {
  std::string activeBookId;
  int activeBookProgress = 0;  // won levels
  std::vector<std::string> completedBooks;
  bool isStartPopupShown = false;
  bool hasNewBooksInLibrary = false;
  int rewardClaimedBooksCount = 0;
  bool hasEarnedBookProgress = false;

  // Some keys differ from the member names, such as unlocked_books for completedBooks, so look for
  // the key when inspecting a saved record.
  void Fields(auto& field) {
    field.OrNull("current_book_id", activeBookId);
    field("current_book_progress", activeBookProgress);
    field("unlocked_books", completedBooks);
    field("is_start_popup_shown", isStartPopupShown);
    field("has_new_books", hasNewBooksInLibrary);
    field("reward_claimed_books_count", rewardClaimedBooksCount);
    field("has_earned_book_progress", hasEarnedBookProgress);
  }
};

// The period without ads that the player has bought.
struct NoAdsData {
  std::string activeId;  // the product
  DateTime purchaseDate;
  DateTime expiryDate;

  void Fields(auto& field) {
    field("active_id", activeId);
    field("purchase_date", purchaseDate);
    field("expiry_date", expiryDate);
  }
};

struct PictureLevelsData {
  // Null until a picture level is first selected; the provider then creates it and shares the
  // pointer, so changes to the selected level reach this record.
  std::shared_ptr<LevelData> levelData;
  int levelId = 1;
  int randomLevelId = 1;  // replayed once the sequence is won
  bool requiredTutorialPopup = true;
  int timerHintCount = -1;  // -1 until the initial hints are granted
  bool requiredPictureLevelStartPopUp = true;
  float savedTime = -1;  // of the countdown; -1 for none
  bool isRandomLevel = false;

  void Fields(auto& field) {
    field("level_data", levelData);
    field("level_id", levelId);
    field("random_level_id", randomLevelId);
    field("required_tutorial_popup", requiredTutorialPopup);
    field("timer_hint_count", timerHintCount);
    field("required_picture_level_start_popUp", requiredPictureLevelStartPopUp);
    field("saved_time", savedTime);
    field("is_random_level", isRandomLevel);
  }
};

struct RewardsGalleryData {
  bool isIntroShown = false;
  std::vector<std::string> rewardIds;
  std::vector<std::string> newRewardIds;  // not seen yet

  void Fields(auto& field) {
    field("is_intro_shown", isIntroShown);
    field("rewards_ids", rewardIds);
    field("new_rewards_ids", newRewardIds);
  }
};

struct StreakUserData {
  bool isActivated = false;
  int currentStreakDay = 0;
  DateTime lastActiveDate;
  int lastClaimedMilestoneDay = 0;

  void Fields(auto& field) {
    field("is_activated", isActivated);
    field("current_streak_day", currentStreakDay);
    field("last_active_date", lastActiveDate);
    field("last_claimed_milestone_day", lastClaimedMilestoneDay);
  }
};

struct WinStatsData {
  std::vector<int> lastTiers;  // shown already

  void Fields(auto& field) { field("lastTiers", lastTiers); }
};

// The player record.
struct UserData {
  // Equals lastMapLevelId while the sequence lasts, and is a drawn level afterwards. With 50
  // levels and lastMapLevelId 51 it may be 17. The provider raises 0 to 1 and draws again when the
  // content no longer has this level.
  int levelIdInMap = 0;  // the content's level to play next
  // Starts at 1 once the provider has initialized the record, so it is one more than the number of
  // wins: the first win makes it 2, and HasPassed(1) becomes true. It also grows with random
  // levels, unlike lastMapLevelId.
  int completedLevelCount = 0;
  // A value above the number of available levels is what switches on random levels. Winning level
  // 50 of 50 makes it 51, where it stays through random wins; if more levels arrive, the sequence
  // resumes at 51.
  int lastMapLevelId = 0;  // the furthest level of the sequence; past its end, levels come at random
  // Goes back to 0 when the sequence can continue, because LevelNum adds it to lastMapLevelId.
  int randomLevelNum = 0;  // random levels won
  int winStatsNum = 0;
  int levelsCompletedTillSegmentUpdate = 0;
  // A win replaces this object instead of clearing it, so the provider's selected level can go on
  // showing the won one.
  std::shared_ptr<LevelData> defaultLevelData = std::make_shared<LevelData>();
  std::optional<BoosterData> boosterData;  // created from the configuration at the first start
  AnagramData anagramData;
  NoAdsData noAdsData;
  DailyChallengeData dailyData;
  PictureLevelsData pictureLevelsData;
  EventsData eventsData;
  LeagueData leagueData;
  RaceUserDataRemake raceUserDataRemake;
  RewardsGalleryData rewardsGalleryData;
  CurrencyData currencyData;
  WinStatsData winStatsData;
  bool deletedData = false;
  bool winShowed = false;
  float levelTime = 0;  // seconds
  float tutorialTime = 0;
  // Stays 0 until Initialize has migrated the record, which lets it tell apart records that still
  // need the first-launch time.
  int version = 0;
  bool firstTutorialCompleted = false;
  bool firstTutorialTextLevelCompleted = false;
  bool secondTutorialCompleted = false;
  bool secondTutorialTextLevelCompleted = false;
  bool categoryHintTutorialCompleted = false;
  bool shopNotifierShown = false;
  DateTime currentAppSessionDate;
  DateTime previousAppSessionDate;
  DateTime firstAppInitialTime;
  DateTime lastSegmentUpdateStartTime;
  DateTime lastSoftUpdateShowDate;
  std::string segmentedId;
  // Set together with segmentedId, and true when that id is not empty. Starting the next segment
  // update clears this flag but keeps the id.
  bool isSegmentUpdated = false;
  StreakUserData streakData;
  BlanksData blanksData;
  BooksData booksData;

  void Fields(auto& field) {
    field("level_id", levelIdInMap);
    field("level_count", completedLevelCount);
    field("last_map_level_id", lastMapLevelId);
    field("random_level_num", randomLevelNum);
    field("win_stats_num", winStatsNum);
    field("levels_completed_till_segment_update", levelsCompletedTillSegmentUpdate);
    field("level_data", defaultLevelData);
    field("booster_data", boosterData);
    field("anagram_data", anagramData);
    field("noads_data", noAdsData);
    field("daily_data", dailyData);
    field("picture_levels_data", pictureLevelsData);
    field("event_data", eventsData);
    field("league_data", leagueData);
    field("race_user_data_remake", raceUserDataRemake);
    field("rewards_gallery_data", rewardsGalleryData);
    field("currency", currencyData);
    field("win_stats", winStatsData);
    field("delete_data", deletedData);
    field("win_showed", winShowed);
    field("level_time", levelTime);
    field("tutorial_time", tutorialTime);
    field("version_data", version);
    field("first_tutorial_completed", firstTutorialCompleted);
    field("first_tutorial_text_level_completed", firstTutorialTextLevelCompleted);
    field("second_tutorial_completed", secondTutorialCompleted);
    field("second_tutorial_text_level_completed", secondTutorialTextLevelCompleted);
    field("category_hint_tutorial_completed", categoryHintTutorialCompleted);
    // The key suggests the opposite of the member, but the value is stored without inversion: true
    // means that the shop has been opened.
    field("shop_notifier_available", shopNotifierShown);
    field("current_app_session_date", currentAppSessionDate);
    field("previous_app_session_date", previousAppSessionDate);
    field("first_app_initial_time", firstAppInitialTime);
    field("last_segment_update_start_time", lastSegmentUpdateStartTime);
    field("last_soft_update_show_date", lastSoftUpdateShowDate);
    field.OrNull("day_zero_segmented_id", segmentedId);
    field("is_segment_updated", isSegmentUpdated);
    field("streak_data", streakData);
    field("blanks_data", blanksData);
    field("books_data", booksData);
    // A second key for the member bound to last_map_level_id above; being visited last, it must
    // stay after that line.
    field("LastMapLevelId", lastMapLevelId);
  }
};

}  // namespace Tilvane::Record
