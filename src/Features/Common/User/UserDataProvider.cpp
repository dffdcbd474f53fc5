/*
 * Keeps the player record consistent and saves changes to it. Initialize has to run first: it
 * loads the record, fills in what is missing, migrates it and then raises the signal, and Save
 * refuses to write before the load. The selected level shares its object with the record, so a
 * change made through LevelData() is stored by the next Save, until a win gives the record a new
 * object. Progress runs through the sequence and then through random levels; which of the two
 * applies is worked out from the current number of levels each time, not stored.
 */
#include "Features/Common/User/UserDataProvider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Console.h"
#include "Engine/Core/Saturate.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Engine::Increase;
using Velmora::DateTime;
using Velmora::DateTimeWrapper;

namespace {

// Raising this makes the version block in Initialize run once more for existing records, which
// restarts their segment period.
constexpr int UserDataVer = 3;

void WriteError(const std::string& text) { Engine::Console::Write(Engine::ConsoleLevel::Error, text); }

// Rounds to the nearest second. The clamp keeps the result within int, since converting a larger
// float would be out of range; the -1 that means no limit passes through unchanged.
int WholeSeconds(float time) { return static_cast<int>(std::lrint(std::clamp(time, -1e9f, 1e9f))); }

}  // namespace

UserDataProvider::UserDataProvider(Velmora::IStorage& storage, ILevelsConverterHandler& levels,
                                   const IConfigsProvider& configs, Engine::Random& random)
    : _user(storage, Velmora::StoragePaths::FileUserStorageKey),
      _levels(levels),
      _configs(configs),
      _random(random) {}

Engine::Task<> UserDataProvider::Initialize() {
  _user.Load();
  // Has to be set before the signal below, because Save only reports an error until then and a
  // handler may want to save.
  _isInitialized = true;
  CreateMissing();
  FollowLevels();
  const DateTime now = DateTimeWrapper::Now();
  // A default DateTime stands for a date that was never recorded.
  const auto orNow = [&](const DateTime& date) { return date == DateTime() ? now : date; };
  // Uses the previous session as the best known first launch, so it must run before the next line
  // overwrites that date. A new player gets the current time.
  if (_user->version < 1) _user->firstAppInitialTime = orNow(_user->previousAppSessionDate);
  _user->previousAppSessionDate = orNow(_user->currentAppSessionDate);
  _user->currentAppSessionDate = now;
  if (_user->version < UserDataVer) {
    _user->lastSegmentUpdateStartTime = now;
    _user->isSegmentUpdated = !_user->segmentedId.empty();
    _user->version = UserDataVer;
  }
  _completedUniqueLevelId = _level->levelUniqId;
  UserDataInitalized();
  co_return;
}

void UserDataProvider::Save() {
  if (_isInitialized) {
    _user.Save();
  } else {
    WriteError("UserData is null, cannot save data.");
  }
}

void UserDataProvider::Count(int& value) {
  Increase(value);
  Save();
}

void UserDataProvider::ClearData() {
  _user.Clear();
  CreateMissing();
}

void UserDataProvider::CreateMissing() {
  const Config::RemoteConfigs& configs = _configs.GetConfig().data.configs;
  // Granted once: a later change of the configuration leaves existing counts alone.
  if (!_user->boosterData) {
    const int count = std::max(configs.application.boosterCount, 0);
    _user->boosterData =
        Record::BoosterData{.colorHintsCount = count,
                            .openCategoryHintsCount = count,
                            .categoryHintsCount = std::max(configs.application.categoryHintDefaultCount, 0)};
  }
  // With 3 configured, -1 becomes 3 and 0 stays 0. A negative configured count is taken as 0, so
  // the marker is gone and the grant is not repeated at the next start.
  const auto giveFirst = [](int& hints, int count) {
    if (hints < 0) hints = std::max(count, 0);
  };
  giveFirst(_user->anagramData.anagramHintsCount, configs.anagramData.boosterAnagramCount);
  giveFirst(_user->blanksData.hintsCount, configs.blanksData.boosterCount);
  giveFirst(_user->pictureLevelsData.timerHintCount, configs.pictureLevelsData.hintCount);
  if (!_user->defaultLevelData) _user->defaultLevelData = std::make_shared<Record::LevelData>();
  // Points the selection at the current record; after ClearData it would otherwise still hold the
  // level of the discarded one.
  _level = _user->defaultLevelData;
  for (int* number : {&_user->completedLevelCount, &_user->levelIdInMap}) *number = std::max(*number, 1);
}

int UserDataProvider::LevelNum() const {
  // With 50 levels, winning the last one shows 51, and the first random win after it shows 52. The
  // sum saturates instead of overflowing.
  return std::max(Engine::AddSaturated(_user->lastMapLevelId, _user->randomLevelNum), 1);
}

int UserDataProvider::LevelNumInMap() {
  FollowLevels();
  return _user->levelIdInMap;
}

// A download or another language can change the number of levels at any time.
void UserDataProvider::FollowLevels() {
  // If 50 levels grow to 80 while lastMapLevelId is 51, the player leaves the random levels and
  // continues at 51. If the content shrinks below a drawn level, another is drawn. The result is
  // not saved here.
  if (!IsRandomLevel()) {
    _user->randomLevelNum = 0;
    _user->levelIdInMap = LastLevelInMapNumber();
  } else if (_user->levelIdInMap > _levels.LevelsCount()) {
    DrawRandomLevel();
  }
}

int UserDataProvider::LastLevelInMapNumber() const { return std::max(_user->lastMapLevelId, 1); }

bool UserDataProvider::IsRandomLevel() const { return _levels.LevelsCount() < _user->lastMapLevelId; }

int UserDataProvider::RandomLevelNum() const {
  return IsRandomLevel() ? std::max(_user->randomLevelNum, 1) : 0;
}

int UserDataProvider::GetLevelNumberByType(LevelType levelType) {
  switch (levelType) {
    case LevelType::Default:
    case LevelType::Daily:
    // Daily and event levels report the default sequence's number. This is more than a query, as
    // it may change levelIdInMap to fit the content.
    case LevelType::Events: return LevelNumInMap();
    case LevelType::Picture: return _user->pictureLevelsData.levelId;
    case LevelType::Trivia: break;
  }
  WriteError("LevelType Trivia not supported.");
  return 0;
}

// Never draws the last level, and does nothing while there are no levels.
void UserDataProvider::DrawRandomLevel() {
  const int count = _levels.LevelsCount();
  // The upper bound is exclusive, so 50 levels give 1 to 49. A single level is handled apart
  // because the range from 1 to 1 would be empty.
  if (count > 0) _user->levelIdInMap = count == 1 ? 1 : _random.NextInt(1, count);
}

void UserDataProvider::UpdateLevelId() {
  // Turns an unset 0 into 1 first, so that winning the first level leads to 2 and not back to 1.
  _user->lastMapLevelId = LastLevelInMapNumber();
  Increase(_user->completedLevelCount);
  // Tested before lastMapLevelId grows, so winning level 50 of 50 still counts as a step in the
  // sequence and sets both numbers to 51. FollowLevels then replaces the 51 in levelIdInMap with a
  // drawn level.
  if (IsRandomLevel()) {
    DrawRandomLevel();
    Increase(_user->randomLevelNum);
  } else {
    Increase(_user->lastMapLevelId);
    _user->levelIdInMap = _user->lastMapLevelId;
    _user->randomLevelNum = 0;
  }
  ResetDefaultLevel();
}

void UserDataProvider::UpdateLevelId(int levelId) {
  // The win count follows the jump, so after a jump to 20 HasPassed(19) is true and HasPassed(20)
  // is false.
  _user->levelIdInMap = _user->completedLevelCount = _user->lastMapLevelId = std::max(levelId, 1);
  if (IsRandomLevel()) _user->randomLevelNum = std::max(_user->randomLevelNum, 1);
  ResetDefaultLevel();
}

void UserDataProvider::ResetDefaultLevel() {
  // _level is left alone and keeps the finished level alive; SelectDefaultLevelData must be called
  // to move on to the new one.
  _user->defaultLevelData = std::make_shared<Record::LevelData>();
  Save();
}

void UserDataProvider::ResetLevelsOnDelete() {
  _user->randomLevelNum = 0;
  _user->levelIdInMap = _user->completedLevelCount = _user->lastMapLevelId = 1;
  ResetDefaultLevel();
}

std::string UserDataProvider::DefaultLevelUniqId() const { return _levels.GetLevelId(_user->levelIdInMap); }

// Takes the record's own pointer by reference, so that a level created here is stored in the
// record as well as selected.
void UserDataProvider::Select(std::shared_ptr<Record::LevelData>& levelData) {
  if (!levelData) levelData = std::make_shared<Record::LevelData>();
  _level = levelData;
}

void UserDataProvider::SelectDefaultLevelData() { Select(_user->defaultLevelData); }

void UserDataProvider::SelectDailyLevelData(const std::string& date) {
  // Creates the entry for a date not seen before, which is why the date is also written into it.
  Record::DailyDayData& day = _user->dailyData.progressByDates[date];
  day.date = date;
  Select(day.levelData);
}

void UserDataProvider::SelectEventLevelData(int level, int stage) {
  Record::EventLevelElement& element = _user->eventsData.eventLevels[level];
  // A level laid out for another stage is dropped and Select creates an empty one; the same stage
  // resumes its saved level.
  if (element.stage != stage) element.levelData = nullptr;
  element.level = level;
  element.stage = stage;
  Select(element.levelData);
  _completedUniqueLevelId = _level->levelUniqId;
  Save();
}

void UserDataProvider::SelectPictureLevelData() {
  Select(_user->pictureLevelsData.levelData);
  Save();
}

// Assigns into the shared object instead of replacing the pointer, so the record and the selection
// still refer to the same level.
void UserDataProvider::SetNewLevelData(Record::LevelData levelData) {
  *LevelData() = std::move(levelData);
  _completedUniqueLevelId = _level->levelUniqId;
}

void UserDataProvider::IncreaseLevelAttempts() { Count(LevelData()->levelAttempt); }
void UserDataProvider::ResetLevelAttempts() { Set(LevelData()->levelAttempt, 0); }

int UserDataProvider::GetCategoryIndex(const std::string& category) const {
  return static_cast<int>(std::ranges::find(LevelData()->allCategories, category) -
                          LevelData()->allCategories.begin());
}

int UserDataProvider::LevelTime() const { return WholeSeconds(_user->levelTime); }
int UserDataProvider::TutorialTime() const { return WholeSeconds(_user->tutorialTime); }
int UserDataProvider::LimitationTimePassed() const { return WholeSeconds(LevelData()->limitationTimePassed); }
int UserDataProvider::LimitationTimeLeft() const { return WholeSeconds(LevelData()->LimitationTimeLeft()); }

void UserDataProvider::UpdateLevelTime(float time, bool save) {
  _user->levelTime = time;
  if (save) Save();
}

void UserDataProvider::UpdateTutorialTime(float time, bool save) {
  _user->tutorialTime = time;
  if (save) Save();
}

void UserDataProvider::UpdateLimitationTime(float time, bool save) {
  // Capped at the limit including bought time: 65 seconds against a limit of 60 are stored as 60.
  LevelData()->limitationTimePassed = std::min(time, LevelData()->limitationTimeLimit);
  if (save) Save();
}

void UserDataProvider::IncreaseLimitationTimeLimit(float seconds) {
  LevelData()->IncreaseLimitationTimeLimit(seconds);
  Save();
}

void UserDataProvider::CompleteFirstTutorial(bool isTextLevel) {
  Set(isTextLevel ? _user->firstTutorialTextLevelCompleted : _user->firstTutorialCompleted, true);
}
void UserDataProvider::CompleteSecondTutorial(bool isTextLevel) {
  Set(isTextLevel ? _user->secondTutorialTextLevelCompleted : _user->secondTutorialCompleted, true);
}
void UserDataProvider::CompleteCategoryHintTutorial() { Set(_user->categoryHintTutorialCompleted, true); }

void UserDataProvider::SetShopAsOpened() { Set(_user->shopNotifierShown, true); }
void UserDataProvider::SetLastSoftUpdateDate(const DateTime& date) {
  Set(_user->lastSoftUpdateShowDate, date);
}

int UserDataProvider::WinStatsNum() const { return std::max(_user->winStatsNum, 0); }
void UserDataProvider::IncrementWinStats() { Count(_user->winStatsNum); }

void UserDataProvider::StartNextSegmentUpdateAndSave(const DateTime& lastSegmentUpdateTime) {
  _user->isSegmentUpdated = false;
  _user->levelsCompletedTillSegmentUpdate = 0;
  _user->lastSegmentUpdateStartTime = lastSegmentUpdateTime;
  Save();
}

void UserDataProvider::SetPlayerSegmentedID(std::string segmentedId) {
  // Has to come before the move below, which may leave the string empty.
  _user->isSegmentUpdated = !segmentedId.empty();
  _user->segmentedId = std::move(segmentedId);
  Save();
}

void UserDataProvider::IncrementLevelsCompletedTillSegmentUpdate() {
  Increase(_user->levelsCompletedTillSegmentUpdate);
}

}  // namespace Tilvane
