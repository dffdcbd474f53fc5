/*
 * Tests how a player's record is read, brought up to date, changed and saved, along with the value
 * types inside it. The fixture keeps files in memory; Start builds a new provider over them and
 * initializes it, so a second Start acts like a relaunch with the saved file. A test that needs an
 * existing record fills File before Start. The last two tests work on the coin balance and the
 * event lists directly, without a provider.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <stdlib.h>
#include <time.h>

#include "Engine/Async/TaskScope.h"
#include "Features/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"

namespace Tilvane {
namespace {

// One of everything that a player's file may hold.
constexpr const char* StoredRecord = R"({
  "level_id": 12, "level_count": 11, "last_map_level_id": 12, "random_level_num": 1, "win_stats_num": 2,
  "levels_completed_till_segment_update": 3,
  "level_data": {
    "tile_data": [{
      "word": "CAT", "category": "ANIMALS", "coordinates": {"x": 5, "y": 1}, "picture_category": true,
      "extra_category": true, "is_picture_category_completed": true, "is_color_category_completed": true,
      "is_general_category_completed": false, "open_category_hint": false, "color_hint": false,
      "is_color_hint_activate": true, "is_category_indicator_activate": true, "is_category_text_activate": true,
      "is_cipher_word_revealed": true
    }],
    "all_categories": ["ANIMALS"], "level_category": "x", "extra_category": "PETS", "category_count": 4,
    "level_id": "lvl-a", "level_hash": "wNLjCZWQeKYOoLAdsRhq3g==", "level_seed_num": 2, "size": "6x4",
    "session_level_time": 1.5, "total_level_time": 2.5, "difficulty": "easy", "hard_level": true,
    "anagram_level": true, "blank_level": true, "picture_level": true, "text_level": true, "double_sided": true,
    "double_sided_tiles": ["DOG"], "completed_category_count": 3, "completed_extra_category_count": 1,
    "is_has_extra_category": true, "level_attempt": 5, "limitation_time_passed": 6.5,
    "limitation_time_limit_initial": 90.0, "limitation_time_limit": 120.0, "availableCategoriesAtStart": 2,
    "hinted_categories": ["PETS"]
  },
  "booster_data": {
    "color_hints_count": 4, "open_category_hints_count": 5, "open_category_hints": {"a": 1},
    "color_hints": {"b": 2}, "category_hints_count": 6
  },
  "anagram_data": {"has_shown_tutorial": true, "anagram_hints_count": 7, "AnagramHintsCount": 7},
  "noads_data": {
    "active_id": "no_ads_7", "purchase_date": "2025-06-01T12:00:00+02:00", "expiry_date": "2025-06-08T12:00:00+02:00"
  },
  "daily_data": {
    "introduction_screen_shown": true, "introduction_banner_screen_shown": true, "has_checked_old_rewards": true,
    "first_day": "01062025", "completed_dates": ["01062025"],
    "progress_by_dates": {
      "02062025": {
        "Date": "02062025", "Stage": 2, "CategoriesProgress": 0.0, "CalendarProgress": 0.6666667, "LevelData": null,
        "IsCompleted": false
      }
    },
    "ads_unlocked_dates": ["03062025"], "stashed_date_for_animation": "01062025"
  },
  "picture_levels_data": {
    "level_data": null, "level_id": 8, "random_level_id": 9, "required_tutorial_popup": false, "timer_hint_count": 3,
    "required_picture_level_start_popUp": false, "saved_time": 30.25, "is_random_level": true
  },
  "event_data": {
    "current_event_id": "spring", "last_event_id": "winter", "is_last_event_completed": true,
    "has_shown_popup_for_current_event": true, "has_shown_popup_for_last_event": true, "has_shown_tutorial": true,
    "has_sent_start_analytics": true, "current_part": 1, "event_reward_data": {"EventId": "winter", "PartIndex": 2},
    "levels_statuses": [1.0, 0.5], "levels_stages": [3, 1], "time_spent": [60.0, 5.5, 0.0],
    "event_levels_data": {"3": {"Level": 3, "Stage": 1, "LevelData": null}}
  },
  "league_data": {
    "complete_levels_count": 5,
    "current_league_balance": {
      "id": 30, "penalty_countdown": 3600,
      "level_ranges": [{"index": 1, "min": 2, "max": 9, "bot_amount": 20}]
    },
    "start_date": "2025-06-02T00:00:00", "end_date": "2025-06-09T00:00:00", "required_league_result_screen": true,
    "has_shown_tutorial": true,
    "league_members": [{"name": "Ann", "levels_count": 5, "stars_count": 50, "max_level": 9, "is_bot": true}],
    "league_last_win_date": "2025-06-03T08:15:00.1234567+02:00",
    "league_result": {
      "result_members": [{"name": "You", "levels_count": 1, "stars_count": 2, "max_level": 3, "is_bot": false}],
      "user_place": 4, "result_state": 2, "result_league_id": 20
    },
    "required_loading_screen": true, "is_active_for_win": true, "is_penalty_apply": true,
    "rewarded_complete_levels_count": 1
  },
  "race_user_data_remake": {
    "race_state": 2, "race_event_end_time": "2025-06-07T20:00:00+02:00",
    "race_event_start_time": "2025-06-06T20:00:00+02:00", "race_event_goal": 10, "race_level_completed_for_start": 1,
    "race_tutorial_shown": true,
    "race_member_data_list": [{
      "race_player_id": 1, "race_player_name": "Bo", "race_player_progress": 2, "race_player_position": 3,
      "race_is_player": true, "race_player_winner": true
    }],
    "race_rival_member_data": {
      "2": {"race_rival_position": 90, "race_rival_rank": 40, "race_rival_out_of_behaviour": true}
    },
    "current_race_schedule_item_list": {
      "id_title": "race_1", "start_date": "2025-06-06T00:00:00", "end_date": "2025-06-08T00:00:00"
    },
    "previous_race_schedule_id": "race_0"
  },
  "rewards_gallery_data": {"is_intro_shown": true, "rewards_ids": ["a"], "new_rewards_ids": ["b"]},
  "currency": {
    "balance": {"added_paid": 3, "added_free": 10}, "initial_reward_given": true,
    "last_date_daily_reward": "01062025", "last_date_rv": "2025-06-01T12:00:00+02:00", "used_rvs": 1,
    "last_date_hint_rv": "02062025", "used_hint_rvs": 2
  },
  "win_stats": {"lastTiers": [1, 2]},
  "delete_data": true, "win_showed": true, "level_time": 2.5, "tutorial_time": 3.5, "version_data": 3,
  "first_tutorial_completed": true, "first_tutorial_text_level_completed": true, "second_tutorial_completed": true,
  "second_tutorial_text_level_completed": true, "category_hint_tutorial_completed": true,
  "shop_notifier_available": true, "current_app_session_date": "2025-12-01T12:00:00+01:00",
  "previous_app_session_date": "2025-11-30T12:00:00+01:00", "first_app_initial_time": "2025-01-01T00:00:01+01:00",
  "last_segment_update_start_time": "2025-11-01T12:00:00+01:00", "last_soft_update_show_date": "0001-01-01T00:00:00",
  "day_zero_segmented_id": "hard", "is_segment_updated": true,
  "streak_data": {
    "is_activated": true, "current_streak_day": 6, "last_active_date": "2025-12-01T00:00:00+01:00",
    "last_claimed_milestone_day": 3
  },
  "blanks_data": {"has_shown_tutorial": true, "hints_count": 2},
  "books_data": {
    "current_book_id": "sea", "current_book_progress": 4, "unlocked_books": ["wood"], "is_start_popup_shown": true,
    "has_new_books": true, "reward_claimed_books_count": 1, "has_earned_book_progress": true
  },
  "LastMapLevelId": 12
})";

// A plain source of levels whose count a test can change under a running provider, as if content
// had been added or withdrawn.
struct Levels : ILevelsConverterHandler {
  int LevelsCount() override { return count; }
  std::string GetLevelId(int levelNumber) override { return "level-" + std::to_string(levelNumber); }
  int count = 500;
};

class UserDataTest : public testing::Test {
 protected:
  // The zone is fixed because the stored times carry the offsets of Central European time, +01:00
  // in winter and +02:00 in summer, and local times must not depend on the machine. tzset makes
  // the C library take up the new value.
  UserDataTest() {
    ::setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    ::tzset();
    // These differ from the 4 and 6 hints in StoredRecord, so a test can tell a default from a
    // stored value.
    configs->application.boosterCount = 5;
    configs->application.categoryHintDefaultCount = 2;
  }

  void Start() {
    // The old provider is replaced but storage stays, so nothing that was not saved survives this
    // call.
    users = std::make_unique<UserDataProvider>(storage, levels, config, random);
    scope.Start(users->Initialize());
  }
  // Subscripting creates a missing entry, so a test that expects empty storage has to look at
  // texts and not call this.
  std::string& File() { return storage.texts["user_data.sav"]; }

  MemoryStorage storage;
  Levels levels;
  FixedConfigs configs;
  ApplicationDataConfigProvider config{configs};
  Engine::Random random;
  Engine::Clock deviceClock{1'765'000'000};
  // Now() reads the fixed device clock from here on, which lets tests compare stored times with it
  // exactly. It is declared after the clock it points to, so it is released before that clock is
  // destroyed.
  Velmora::Disposable clock = Velmora::DateTimeWrapper::SetDeviceClock(deviceClock);
  // Declared below what it is built from, so it goes before the storage, levels, config and random
  // source.
  std::unique_ptr<UserDataProvider> users;
  Engine::TaskScope scope;
};

TEST_F(UserDataTest, AStoredRecordIsWrittenBackAsItWas) {
  // The ordered parser keeps the keys in file order and dump drops the whitespace. The comparison
  // is therefore of exact text: key order, explicit nulls, 90.0 against 90, 0.6666667 and the
  // seven decimals of a second all have to survive.
  const std::string text = nlohmann::ordered_json::parse(StoredRecord).dump();
  Record::UserData record;
  EXPECT_TRUE(Velmora::FromJson(text, record));
  EXPECT_EQ(Velmora::ToJson(record), text);
}

TEST_F(UserDataTest, AFirstStartIsUpToDate) {
  Start();
  const auto now = Velmora::DateTimeWrapper::Now();
  const Record::UserData& user = users->UserData();
  EXPECT_EQ(user.version, 3);
  // Comparing for equality works because the clock stands still between Start and this check.
  EXPECT_EQ(user.firstAppInitialTime, now);
  EXPECT_EQ(user.previousAppSessionDate, now);
  EXPECT_EQ(user.currentAppSessionDate, now);
  EXPECT_EQ(user.lastSegmentUpdateStartTime, now);
  EXPECT_FALSE(user.isSegmentUpdated);
  EXPECT_EQ(user.boosterData->colorHintsCount, 5);
  EXPECT_EQ(user.boosterData->categoryHintsCount, 2);
  EXPECT_EQ(users->LevelNum(), 1);
  // Starting and asking for the level number write nothing. The call to LevelNumInMap below is
  // what causes the first save, so the order of these checks matters.
  EXPECT_TRUE(storage.texts.empty());
  EXPECT_EQ(users->LevelNumInMap(), 1);
  EXPECT_FALSE(storage.texts.empty());
}

TEST_F(UserDataTest, AnOlderRecordIsBroughtUpToDate) {
  // A version 2 record with gaps: the level and league are null, the booster data lacks its
  // category hints, and the times have no offset.
  File() =
      R"({"version_data":2,"day_zero_segmented_id":"hard","last_segment_update_start_time":"2025-01-01T00:00:00",)"
      R"("booster_data":{"color_hints_count":1},"level_data":null,"league_data":null,)"
      R"("first_app_initial_time":"2024-01-01T00:00:00","current_app_session_date":"2025-01-02T00:00:00"})";
  Start();
  const Record::UserData& user = users->UserData();
  EXPECT_TRUE(user.isSegmentUpdated);
  EXPECT_EQ(user.lastSegmentUpdateStartTime, Velmora::DateTimeWrapper::Now());
  EXPECT_EQ(Velmora::ToRoundTripText(user.firstAppInitialTime), "2024-01-01T00:00:00");
  // The session that was current in the file becomes the previous one.
  EXPECT_EQ(Velmora::ToRoundTripText(user.previousAppSessionDate), "2025-01-02T00:00:00");
  EXPECT_EQ(user.boosterData->colorHintsCount, 1);
  // The stored colour hint count of 1 is kept, while the missing category hints come to 3 and not
  // to the 2 of a first start.
  EXPECT_EQ(user.boosterData->categoryHintsCount, 3);
  // A null level in the file must still give callers an object to ask, one without progress.
  EXPECT_FALSE(users->LevelData()->HasLevelProgress());
}

TEST_F(UserDataTest, PastTheLastLevelTheyComeAtRandom) {
  // The player is on level 500 of 500, the last one that belongs to the sequence.
  File() = R"({"version_data":3,"level_id":500,"level_count":500,"last_map_level_id":500})";
  Start();
  EXPECT_FALSE(users->IsRandomLevel());
  users->UpdateLevelId();
  EXPECT_EQ(users->LevelNum(), 501);
  EXPECT_EQ(users->RandomLevelNum(), 1);
  for (int i = 0; i < 50; ++i) {
    // The number shown goes on rising while the level actually played is drawn from 1 to 499.
    EXPECT_THAT(users->LevelNumInMap(), testing::AllOf(testing::Ge(1), testing::Le(499)));
    users->UpdateLevelId();
    // The count stood at 501 before the loop, so the first pass gives 502 and the last one 551.
    EXPECT_EQ(users->LevelNum(), 502 + i);
  }
  // New content goes on where the sequence ended.
  levels.count = 600;
  // With 600 levels the player returns to 501, the first one not yet played in sequence, and the
  // level number drops from 551 to 501 with it.
  EXPECT_EQ(users->LevelNumInMap(), 501);
  EXPECT_EQ(users->LevelNum(), 501);

  // With no level or a single one there is no range to draw from, and the result must still be a
  // valid number, at least 1.
  for (const int count : {0, 1}) {
    levels.count = count;
    users->UpdateLevelId();
    EXPECT_GE(users->LevelNumInMap(), 1);
  }
  EXPECT_EQ(users->LevelNumInMap(), 1);
}

TEST_F(UserDataTest, EveryKindOfLevelKeepsItsOwnProgress) {
  Start();
  // The new level goes to whichever kind was selected last, so each call below must follow its own
  // Select call. The default kind is selected after a start.
  const auto play = [&](const std::string& id) {
    Record::LevelData level;
    level.levelUniqId = id;
    level.tileData.resize(2);
    users->SetNewLevelData(level);
  };
  play("default");
  users->SelectDailyLevelData("01062025");
  play("daily");
  users->SelectEventLevelData(3, 0);
  play("event");
  users->SelectPictureLevelData();
  play("picture");
  // The second Start reads the file again, so the checks that follow prove that the four levels
  // were saved and not just held in memory.
  users->Save();
  Start();

  EXPECT_EQ(users->LevelData()->levelUniqId, "default");
  users->SelectDailyLevelData("01062025");
  EXPECT_EQ(users->LevelData()->levelUniqId, "daily");
  // Selecting a date not seen before gives an empty level and adds an entry for it, which makes
  // two dates.
  users->SelectDailyLevelData("02062025");
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
  EXPECT_EQ(users->UserData().dailyData.progressByDates.size(), 2);
  users->SelectEventLevelData(3, 0);
  EXPECT_EQ(users->LevelData()->levelUniqId, "event");
  // Progress in an event belongs to a level and a stage together, so stage 1 must not show the
  // level begun at stage 0.
  users->SelectEventLevelData(3, 1);
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
  users->SelectPictureLevelData();
  EXPECT_EQ(users->LevelData()->levelUniqId, "picture");

  // The win screen still reads the finished level.
  users->SelectDefaultLevelData();
  users->UpdateLevelId();
  // Moving on does not take the level away from its readers; selecting the default kind again is
  // what yields an empty one.
  EXPECT_EQ(users->LevelData()->levelUniqId, "default");
  users->SelectDefaultLevelData();
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
}

TEST_F(UserDataTest, ClearedDataStaysAwayAndHarmsNoReader) {
  File() = StoredRecord;
  Start();
  users->ClearData();
  // The stored count was 4; after clearing, the configured default of 5 applies as on a first
  // start.
  EXPECT_EQ(users->UserData().boosterData->colorHintsCount, 5);
  // The lists and the level must remain readable after clearing, as screens may still ask for
  // them.
  EXPECT_EQ(users->UserData().eventsData.LevelsStages().size(), 50);
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
  // A change made afterwards shows in memory, but it must not bring the deleted file back.
  users->SetShopAsOpened();
  EXPECT_TRUE(users->UserData().shopNotifierShown);
  EXPECT_TRUE(storage.texts.empty());
}

TEST_F(UserDataTest, NothingIsSavedBeforeTheRecordIsRead) {
  File() = StoredRecord;
  // Built by hand instead of through Start, because Start would read the record at once.
  users = std::make_unique<UserDataProvider>(storage, levels, config, random);
  // If this were to write, a record of defaults would replace the player's progress.
  users->Save();
  EXPECT_EQ(File(), StoredRecord);
}

TEST_F(UserDataTest, TimesAreWholeSecondsAndStopAtTheLimit) {
  Start();
  // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4, where rounding up would give
  // 3 for the first and cutting off 3 for the second. A float such as 1e30 does not fit an
  // integer, so it stops at a thousand million.
  for (const auto& [time, seconds] : {std::pair{2.5f, 2}, {3.5f, 4}, {1e30f, 1'000'000'000}}) {
    users->UpdateLevelTime(time, false);
    EXPECT_EQ(users->LevelTime(), seconds);
  }
  // A reference into the provider's own record, so the fields set below are what its methods work
  // with.
  Record::LevelData& level = *users->LevelData();
  level.tileData.resize(1);
  // A level without a limit must not gain one through an extension; -1 means that no limit
  // applies.
  users->IncreaseLimitationTimeLimit(30);
  EXPECT_EQ(users->LimitationTimeLeft(), -1);
  EXPECT_TRUE(level.HasLevelProgress());
  level.limitationTimeLimitInitial = level.limitationTimeLimit = 60;
  users->IncreaseLimitationTimeLimit(30);
  users->UpdateLimitationTime(50, false);
  // The limit of 60 grows by 30 to 90, and 50 of those have passed, which leaves 40.
  EXPECT_EQ(users->LimitationTimeLeft(), 40);
  users->UpdateLimitationTime(100, false);
  // Time beyond the limit is cut to 90, so the time left cannot fall below zero.
  EXPECT_EQ(users->LimitationTimePassed(), 90);
  // Once the time is used up there is nothing to resume. With the initial limit at -1 the level
  // counts as unlimited, and the same tiles are progress again.
  EXPECT_FALSE(level.HasLevelProgress());
  level.limitationTimeLimitInitial = -1;
  EXPECT_TRUE(level.HasLevelProgress());
}

TEST(UserResourceTest, PaysWithBoughtCoinsFirst) {
  using Change = Record::UserResourceBalanceChangeInfo;
  Record::UserResource coins;
  coins.AddPaid(3);
  coins.AddFree(10);
  // 14 is more than the 13 coins held, so nothing may be taken; a default Change stands for a
  // refusal. A negative price is refused as well, since it would add coins.
  EXPECT_EQ(coins.Spend(14), Change());
  EXPECT_EQ(coins.Spend(-1), Change());
  // A price of zero succeeds without moving a coin, which sets it apart from a refusal.
  EXPECT_EQ(coins.Spend(0), (Change{true, 0, 0}));
  // The three bought coins go first and two free ones cover the rest, leaving 0 and 8.
  EXPECT_EQ(coins.Spend(5), (Change{true, -3, -2}));
  EXPECT_EQ(coins.BalancePaid(), 0);
  EXPECT_EQ(coins.BalanceFree(), 8);
  coins.AddFree(2'147'483'647);
  coins.AddPaid(2'147'483'647);
  // Both parts are now near the largest 32-bit integer, so their sum has to stop there instead of
  // wrapping to a negative number.
  EXPECT_EQ(coins.Balance(), 2'147'483'647);
}

TEST(EventsDataTest, ListsOfAnyLengthAreMended) {
  Record::EventsData events;
  EXPECT_TRUE(Velmora::FromJson(R"({"levels_stages":[1,2],"time_spent":[5.0,6.0]})", events));
  // Short lists are filled up to 50 and keep their values, and a missing list comes out at 50 too.
  // The stored record above expects lists of two back unchanged, so reading and writing must not
  // lengthen them by themselves.
  EXPECT_THAT(events.LevelsStages(), testing::AllOf(testing::SizeIs(50), testing::Contains(2)));
  EXPECT_THAT(events.LevelsStatuses(), testing::SizeIs(50));
  // Times follow another rule: a list of two is not filled up but replaced by three zeros, and 5
  // and 6 are dropped.
  EXPECT_THAT(events.TimeSpent(), testing::ElementsAre(0, 0, 0));
}

}  // namespace
}  // namespace Tilvane
