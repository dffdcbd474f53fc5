/*
 * Checks the player's record from its stored text to the provider that the game works with. The
 * fixture keeps the storage, level list, configs and clock, while Start puts a new provider on top
 * of them, so calling it twice acts as a restart of the app. Tests put text into File() before
 * Start to set up an existing player. The tests without the fixture cover the parts of the record
 * that mend or limit their own values.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <stdlib.h>
#include <time.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Files.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {
namespace {

// One of everything that a player's file may hold.
std::string StoredRecord() {
  const auto file = ProjectFolder() + "/tests/Features/Common/User/user_data.json";
  // Parsing and dumping strips the layout of the file, while ordered_json keeps the order of its
  // keys, so the result can be compared with ToJson as plain text.
  return nlohmann::ordered_json::parse(Engine::ReadFile(file).value()).dump();
}

struct Levels : ILevelsConverterHandler {
  int LevelsCount() override { return count; }
  LevelInfo GetLevelData(int number) override { return {.uuid = "level-" + std::to_string(number)}; }
  // Tests change this while a provider is running, to play an update that adds or removes levels.
  int count = 500;
};

class UserDataTest : public testing::Test {
 protected:
  // The time zone is fixed so that local times do not depend on the machine. The three counts
  // differ, so a test can tell which setting a value came from.
  UserDataTest() {
    ::setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    ::tzset();
    configs->application.boosterCount = 5;
    configs->application.categoryHintDefaultCount = 2;
    configs->blanksData.boosterCount = 4;
  }

  // Ends the provider of an earlier call, so users has to be asked again for the record and the
  // level data afterwards. What was not saved is lost.
  void Start() {
    users = std::make_unique<UserDataProvider>(storage, levels, configs, random);
    scope.Start(users->Initialize());
  }
  // Creates the entry if there is none, so a test that expects an empty storage must not call it
  // just to look.
  std::string& File() { return storage.texts["user_data.sav"]; }

  MemoryStorage storage;
  Levels levels;
  FixedConfigs configs;
  Engine::Random random;
  Engine::Clock deviceClock{1'765'000'000};
  Velmora::Disposable clock = Velmora::DateTimeWrapper::SetDeviceClock(deviceClock);
  std::unique_ptr<UserDataProvider> users;
  Engine::TaskScope scope;
};

TEST_F(UserDataTest, AStoredRecordIsWrittenBackAsItWas) {
  const std::string text = StoredRecord();
  Record::UserData record;
  EXPECT_TRUE(Velmora::FromJson(text, record));
  EXPECT_EQ(Velmora::ToJson(record), text);
}

TEST_F(UserDataTest, AFirstStartIsUpToDate) {
  Start();
  // The clock stands still unless a test moves it, so the times can be compared exactly.
  const auto now = Velmora::DateTimeWrapper::Now();
  const Record::UserData& user = users->UserData();
  EXPECT_EQ(user.version, 3);
  EXPECT_EQ(user.firstAppInitialTime, now);
  EXPECT_EQ(user.previousAppSessionDate, now);
  EXPECT_EQ(user.currentAppSessionDate, now);
  EXPECT_EQ(user.lastSegmentUpdateStartTime, now);
  EXPECT_FALSE(user.isSegmentUpdated);
  EXPECT_EQ(user.boosterData->colorHintsCount, 5);
  EXPECT_EQ(user.boosterData->categoryHintsCount, 2);
  EXPECT_EQ(user.blanksData.hintsCount, 4);
  EXPECT_EQ(users->LevelNum(), 1);
  EXPECT_EQ(users->LevelNumInMap(), 1);
  // The count starts at 1, like the level number, although no level has been passed.
  EXPECT_EQ(users->CompletedLevelCount(), 1);
  EXPECT_FALSE(users->HasPassed(1));
  // Starting alone writes no file.
  EXPECT_TRUE(storage.texts.empty());
}

TEST_F(UserDataTest, AnOlderRecordIsBroughtUpToDate) {
  // A version 2 record with a segment already chosen, null for two objects and no count of
  // category hints.
  File() =
      R"({"version_data":2,"day_zero_segmented_id":"hard","last_segment_update_start_time":"2025-01-01T00:00:00",)"
      R"("booster_data":{"color_hints_count":1},"level_data":null,"league_data":null,)"
      R"("first_app_initial_time":"2024-01-01T00:00:00","current_app_session_date":"2025-01-02T00:00:00"})";
  Start();
  const Record::UserData& user = users->UserData();
  // The old segment id is enough to count as chosen, and its time starts again now instead of in
  // January 2025.
  EXPECT_TRUE(user.isSegmentUpdated);
  EXPECT_EQ(user.lastSegmentUpdateStartTime, Velmora::DateTimeWrapper::Now());
  EXPECT_EQ(Velmora::ToRoundTripText(user.firstAppInitialTime), "2024-01-01T00:00:00");
  // The session that was current in the file becomes the previous one.
  EXPECT_EQ(Velmora::ToRoundTripText(user.previousAppSessionDate), "2025-01-02T00:00:00");
  EXPECT_EQ(user.boosterData->colorHintsCount, 1);
  // A count missing from stored booster data is read as 3; the configured 2 is what a first start
  // gets.
  EXPECT_EQ(user.boosterData->categoryHintsCount, 3);
  // LevelData() can be dereferenced even though the file has null there.
  EXPECT_FALSE(users->LevelData()->HasLevelProgress());
}

TEST_F(UserDataTest, PastTheLastLevelTheyComeAtRandom) {
  File() = R"({"version_data":3,"level_id":500,"level_count":500,"last_map_level_id":500})";
  Start();
  EXPECT_FALSE(users->IsRandomLevel());
  users->UpdateLevelId();
  EXPECT_EQ(users->LevelNum(), 501);
  EXPECT_EQ(users->RandomLevelNum(), 1);
  for (int i = 0; i < 50; ++i) {
    // Level 501 of 500 has no place in the map, so one is drawn from 1 to 499; the last level is
    // not among them.
    EXPECT_THAT(users->LevelNumInMap(), testing::AllOf(testing::Ge(1), testing::Le(499)));
    users->UpdateLevelId();
    EXPECT_EQ(users->LevelNum(), 502 + i);
  }
  // New content goes on where the sequence ended.
  levels.count = 600;
  // The 50 rounds have taken the number to 551. With 600 levels it falls back to 501, the first
  // one that has not been played in sequence.
  EXPECT_EQ(users->LevelNumInMap(), 501);
  EXPECT_EQ(users->LevelNum(), 501);
  // The way back to 501 does not undo what has been passed.
  EXPECT_TRUE(users->HasPassed(550));

  // With no level or just one there is no range to draw from, yet the result must still be a valid
  // number.
  for (const int count : {0, 1}) {
    levels.count = count;
    users->UpdateLevelId();
    EXPECT_GE(users->LevelNumInMap(), 1);
  }
  EXPECT_EQ(users->LevelNumInMap(), 1);
}

TEST_F(UserDataTest, EveryKindOfLevelKeepsItsOwnProgress) {
  Start();
  const auto play = [&](const std::string& id) {
    Record::LevelData level;
    level.levelUniqId = id;
    level.tileData.resize(2);
    // Writes to the kind of level that was selected last, so the Select call has to come before
    // play. The default kind is selected after a start.
    users->SetNewLevelData(level);
  };
  play("default");
  users->SelectDailyLevelData("01062025");
  play("daily");
  users->SelectEventLevelData(3, 0);
  play("event");
  users->SelectPictureLevelData();
  play("picture");
  users->Save();
  Start();

  EXPECT_EQ(users->LevelData()->levelUniqId, "default");
  users->SelectDailyLevelData("01062025");
  EXPECT_EQ(users->LevelData()->levelUniqId, "daily");
  users->SelectDailyLevelData("02062025");
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
  // Selecting a date that is not there yet adds an entry for it.
  EXPECT_EQ(users->UserData().dailyData.progressByDates.size(), 2);
  users->SelectEventLevelData(3, 0);
  EXPECT_EQ(users->LevelData()->levelUniqId, "event");
  // Both numbers make up the key: the same event with another level starts empty.
  users->SelectEventLevelData(3, 1);
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
  users->SelectPictureLevelData();
  EXPECT_EQ(users->LevelData()->levelUniqId, "picture");

  // The win screen still reads the finished level.
  users->SelectDefaultLevelData();
  users->UpdateLevelId();
  EXPECT_EQ(users->LevelData()->levelUniqId, "default");
  // UpdateLevelId leaves the data of the finished level in place; it is this selection that
  // replaces it with an empty one.
  users->SelectDefaultLevelData();
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
}

TEST_F(UserDataTest, ClearedDataStaysAwayAndHarmsNoReader) {
  File() = StoredRecord();
  Start();
  users->ClearData();
  // The defaults come from the configs again, and the lists and the level data remain usable for
  // whoever reads them next.
  EXPECT_EQ(users->UserData().boosterData->colorHintsCount, 5);
  EXPECT_EQ(users->UserData().eventsData.LevelsStages().size(), 50);
  EXPECT_EQ(users->LevelData()->levelUniqId, "");
  // The change is made in memory, but it must not bring the file back.
  users->SetShopAsOpened();
  EXPECT_TRUE(users->UserData().shopNotifierShown);
  EXPECT_TRUE(storage.texts.empty());
}

TEST_F(UserDataTest, NothingIsSavedBeforeTheRecordIsRead) {
  File() = StoredRecord();
  // Start would also initialize. Without that the provider holds only a blank record, and saving
  // it would overwrite the player's file.
  users = std::make_unique<UserDataProvider>(storage, levels, configs, random);
  users->Save();
  EXPECT_EQ(File(), StoredRecord());
}

TEST_F(UserDataTest, TimesAreWholeSecondsAndStopAtTheLimit) {
  Start();
  // Halves go to the even number, so 2.5 gives 2 and 3.5 gives 4. The last value would not fit
  // into an int and is held at the limit.
  for (const auto& [time, seconds] : {std::pair{2.5f, 2}, {3.5f, 4}, {1e30f, 1'000'000'000}}) {
    users->UpdateLevelTime(time, false);
    EXPECT_EQ(users->LevelTime(), seconds);
  }
  Record::LevelData& level = *users->LevelData();
  level.tileData.resize(1);
  // A level without a time limit does not get one by an extension: the time left stays at -1.
  users->IncreaseLimitationTimeLimit(30);
  EXPECT_EQ(users->LimitationTimeLeft(), -1);
  EXPECT_TRUE(level.HasLevelProgress());
  level.limitationTimeLimitInitial = level.limitationTimeLimit = 60;
  users->IncreaseLimitationTimeLimit(30);
  // The limit is now 60 + 30 = 90, so 50 seconds leave 40, and the 100 below are cut to 90.
  users->UpdateLimitationTime(50, false);
  EXPECT_EQ(users->LimitationTimeLeft(), 40);
  users->UpdateLimitationTime(100, false);
  EXPECT_EQ(users->LimitationTimePassed(), 90);
  // A level whose time has run out is not one to go on with, although it has tiles.
  EXPECT_FALSE(level.HasLevelProgress());
  // An initial limit of -1 means no limit, so the time passed no longer matters.
  level.limitationTimeLimitInitial = -1;
  EXPECT_TRUE(level.HasLevelProgress());
}

TEST_F(UserDataTest, NobodyOwesHints) {
  configs->application.boosterCount = configs->blanksData.boosterCount = -5;
  // The empty text leads to the configured counts, the other one to a stored count. Both are
  // negative and must be raised to 0, or adding 3 would give -2.
  for (const char* file : {"", R"({"version_data":3,"booster_data":{"color_hints_count":-5}})"}) {
    File() = file;
    Start();
    users->UserData().boosterData->ChangeColorHint(3);
    EXPECT_EQ(users->UserData().boosterData->colorHintsCount, 3);
    EXPECT_EQ(users->UserData().blanksData.hintsCount, 0);
  }
}

TEST(UserResourceTest, ADebtInADamagedFileIsReadAsNoCoins) {
  Record::UserResource coins;
  // The sum of these two would overflow an int, so each has to become 0 on its own.
  ASSERT_TRUE(Velmora::FromJson(R"({"added_paid":-2147483648,"added_free":-1})", coins));
  coins.AddFree(10);
  EXPECT_EQ(coins.Balance(), 10);
}

TEST(UserResourceTest, PaysWithBoughtCoinsFirst) {
  using Change = Record::UserResourceBalanceChangeInfo;
  Record::UserResource coins;
  coins.AddPaid(3);
  coins.AddFree(10);
  // There are 13 coins. Too high a price and a negative one are both refused and take nothing,
  // while a price of 0 below is a success.
  EXPECT_EQ(coins.Spend(14), Change());
  EXPECT_EQ(coins.Spend(-1), Change());
  EXPECT_EQ(coins.Spend(0), (Change{true, 0, 0}));
  // The 3 paid coins go first and the other 2 come from the free ones, which leaves 8.
  EXPECT_EQ(coins.Spend(5), (Change{true, -3, -2}));
  EXPECT_EQ(coins.BalancePaid(), 0);
  EXPECT_EQ(coins.BalanceFree(), 8);
  coins.AddFree(2'147'483'647);
  coins.AddPaid(2'147'483'647);
  // Both the single balances and their sum stop at the largest int instead of wrapping round.
  EXPECT_EQ(coins.Balance(), 2'147'483'647);
}

TEST(EventsDataTest, ListsOfAnyLengthAreMended) {
  Record::EventsData events;
  EXPECT_TRUE(Velmora::FromJson(R"({"levels_stages":[1,2],"time_spent":[5.0,6.0]})", events));
  // A short list is filled up to 50 and keeps its values, whereas the times below are reset to
  // three zeros when their number is wrong.
  EXPECT_THAT(events.LevelsStages(), testing::AllOf(testing::SizeIs(50), testing::Contains(2)));
  EXPECT_THAT(events.LevelsStatuses(), testing::SizeIs(50));
  EXPECT_THAT(events.TimeSpent(), testing::ElementsAre(0, 0, 0));
}

TEST(EventsDataTest, AFinishedEventLeavesNothingToTheNext) {
  Record::EventsData events, unused;
  events.hasShownPopupForCurrentEvent = events.hasSentStartAnalytics = true;
  events.currentPart = 2;
  events.eventLevels[3].stage = 1;
  events.LevelsStatuses()[3] = events.TimeSpent()[1] = 0.5f;
  events.LevelsStages()[3] = 2;
  // The untouched record is cleared too, so that any difference in the texts can only be something
  // left over from the event.
  for (Record::EventsData* data : {&events, &unused}) data->ClearEventsProgress();
  EXPECT_EQ(Velmora::ToJson(events), Velmora::ToJson(unused));
}

TEST_F(UserDataTest, KnowsTheIdsOfTheFinishedAndTheNextLevel) {
  Start();
  users->UpdateLevelId(7);
  users->SelectDefaultLevelData();
  users->SetNewLevelData(Record::LevelData(levels.GetLevelData(7)));
  users->Save();
  Start();
  // The stored data is still that of level 7 while the number moves on to 8, which is why the two
  // ids differ.
  users->UpdateLevelId();
  EXPECT_EQ(users->CompletedUniqueLevelId(), "level-7");
  EXPECT_EQ(users->DefaultLevelUniqId(), "level-8");

  users->UpdateLevelId(501);
  EXPECT_EQ(users->DefaultLevelUniqId(), "level-1");  // no random level has been drawn yet
  users->ResetLevelsOnDelete();
  EXPECT_EQ(users->LevelNum(), 1);
  // No Save comes before this restart, so the reset has to write the record by itself.
  Start();
  EXPECT_EQ(users->LevelNum(), 1);
  EXPECT_EQ(users->CompletedLevelCount(), 1);
}

}  // namespace
}  // namespace Tilvane
