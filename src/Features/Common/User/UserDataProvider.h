#pragma once

#include <memory>
#include <string>

#include "Engine/Async/Task.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Common/Level/LevelsConverterHandler.h"
#include "Features/Common/User/UserData.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

// Owns the player record. Features change their own part of UserData() in place and call Save. The operations
// here save by themselves unless noted otherwise.
class UserDataProvider {
 public:
  UserDataProvider(Velmora::IStorage& storage, ILevelsConverterHandler& levels,
                   const IConfigsProvider& configs, Engine::Random& random);

  // Loads and migrates the record; the next Save writes the migrated form.
  Engine::Task<> Initialize();
  Engine::Signal<> UserDataInitalized;

  Record::UserData& UserData() { return *_user; }
  void Save();

  // Deletes the file and starts a new record, which is not saved in this run.
  void ClearData();

  // Whether the player has won that level of the default sequence. Whatever opens after a level asks this:
  // it stays true when levels repeat at random and when new ones arrive.
  bool HasPassed(int level) const { return CompletedLevelCount() > level; }

  // The player's progress in the default sequence. After its last level, levels repeat at random.
  int LevelNum() const;  // as players see it
  int LevelNumInMap();   // the level of the content to play next
  int LastLevelInMapNumber() const;
  int CompletedLevelCount() const { return _user->completedLevelCount; }  // from 1; every win adds one
  bool IsRandomLevel() const;
  int RandomLevelNum() const;  // 0 unless IsRandomLevel
  int GetLevelNumberByType(LevelType levelType);

  void UpdateLevelId();             // a level of the sequence is won
  void UpdateLevelId(int levelId);  // jumps to that level
  void ResetDefaultLevel();
  void ResetLevelsOnDelete();  // back to the first level

  std::string DefaultLevelUniqId() const;  // of the sequence's level to play next

  // Of the level that was laid out last; a win does not change it.
  const std::string& CompletedUniqueLevelId() const { return _completedUniqueLevelId; }
  void SetCompletedUniqueLevelId(std::string id) { _completedUniqueLevelId = std::move(id); }

  // The selected level. After a win it stays the won level until another is selected, although the record
  // already holds a new one. Never null.
  const std::shared_ptr<Record::LevelData>& LevelData() const {
    _user.RequireLoaded();
    return _level;
  }

  void SelectDefaultLevelData();                       // does not save
  void SelectDailyLevelData(const std::string& date);  // does not save
  void SelectEventLevelData(int level, int stage);
  void SelectPictureLevelData();

  // Replaces the selected level, which invalidates any board that shows it. Does not save.
  void SetNewLevelData(Record::LevelData levelData);
  void IncreaseLevelAttempts();
  void ResetLevelAttempts();
  // The category's index in the level, or the category count when it is not found.
  int GetCategoryIndex(const std::string& category) const;

  // Whole seconds.
  int LevelTime() const;
  int TutorialTime() const;
  int LimitationTimePassed() const;
  int LimitationTimeLeft() const;
  void UpdateLevelTime(float time, bool save);
  void UpdateTutorialTime(float time, bool save);
  void UpdateLimitationTime(float time, bool save);
  void IncreaseLimitationTimeLimit(float seconds);

  void CompleteFirstTutorial(bool isTextLevel);
  void CompleteSecondTutorial(bool isTextLevel);
  void CompleteCategoryHintTutorial();
  void SetShopAsOpened();
  void SetLastSoftUpdateDate(const Velmora::DateTime& date);
  int WinStatsNum() const;
  void IncrementWinStats();

  void StartNextSegmentUpdateAndSave(const Velmora::DateTime& lastSegmentUpdateTime);
  void SetPlayerSegmentedID(std::string segmentedId);
  void IncrementLevelsCompletedTillSegmentUpdate();  // does not save

 private:
  template <class T>
  void Set(T& value, std::type_identity_t<T> newValue) {
    value = std::move(newValue);
    Save();
  }
  void Count(int& value);
  void CreateMissing();
  void FollowLevels();
  void DrawRandomLevel();
  void Select(std::shared_ptr<Record::LevelData>& levelData);

  Velmora::SavedRecord<Record::UserData> _user;
  ILevelsConverterHandler& _levels;
  const IConfigsProvider& _configs;
  Engine::Random& _random;
  bool _isInitialized = false;
  std::shared_ptr<Record::LevelData> _level;
  std::string _completedUniqueLevelId;
};

}  // namespace Tilvane
