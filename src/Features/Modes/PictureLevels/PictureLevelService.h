#pragma once

#include <optional>

#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/Tutorials/PictureLevelTutorialSettings.h"
#include "Modules/Di/Switchable.h"

namespace Tilvane {

// The sequence of picture levels, the player's place in it, and the state of their countdown.
class IPictureLevelService {
 public:
  virtual ~IPictureLevelService() = default;

  virtual bool PictureModeEnabled() const = 0;  // for players of this language
  virtual bool PictureModeActive() const = 0;   // and this player has come far enough
  virtual bool IsTimerEnabled() const = 0;

  virtual int LevelId() const = 0;         // from 1; it stays at the last level once that is won
  virtual bool IsRandomLevel() const = 0;  // the sequence is won, and levels repeat at random

  // The level to play next. None when there are no levels.
  virtual std::optional<LevelInfo> TryGetLevelData() = 0;
  virtual void IncrementLevel() = 0;

  // A level has been begun and its time has not run out.
  virtual bool HasLevelProgress() const = 0;
  virtual void ResetLevelProgress() = 0;  // keeps the attempts

  // Seconds left; -1 for none or unlimited. Setting it does not save.
  virtual float TimerSavedTime() const = 0;
  virtual void SetTimerSavedTime(float seconds) = 0;
  virtual void SaveData() = 0;

  virtual bool RequiredPictureLevelStartPopUp() const = 0;
  virtual void CompleteStartPopUp() = 0;
};

// What callers take: the service, or its twin while both the mode and the timer are switched off.
using PictureLevelServiceProxy = Velmora::Switchable<IPictureLevelService>;

class PictureLevelService : public IPictureLevelService, public IPictureLevelTutorialSettings {
 public:
  PictureLevelService(const IConfigsProvider& configs, UserDataProvider& user,
                      PictureLevelsContentSyncer& levels, Engine::Random& random)
      : _configs(configs), _user(user), _levels(levels), _random(random) {}

  // The timer alone is enough: levels of other modes may be picture levels too.
  bool IsEnabled() const { return IsTimerEnabled() || PictureModeEnabled(); }

  bool PictureModeEnabled() const override;
  bool PictureModeActive() const override;
  bool IsTimerEnabled() const override { return Settings().timerEnabled; }
  int LevelId() const override { return Data().levelId; }
  bool IsRandomLevel() const override { return Data().isRandomLevel; }
  std::optional<LevelInfo> TryGetLevelData() override;
  void IncrementLevel() override;
  bool HasLevelProgress() const override;
  void ResetLevelProgress() override;
  float TimerSavedTime() const override { return Data().savedTime; }
  void SetTimerSavedTime(float seconds) override { Data().savedTime = seconds; }
  void SaveData() override { _user.Save(); }
  bool RequiredPictureLevelStartPopUp() const override { return Data().requiredPictureLevelStartPopUp; }
  void CompleteStartPopUp() override;
  bool RequiredTutorialPopup() const override { return IsEnabled() && Data().requiredTutorialPopup; }
  void CompleteTutorial() override;

 private:
  const Config::Section<Config::PictureLevelsData>& Settings() const {
    return _configs.GetConfig().data.configs.pictureLevelsData;
  }
  Record::PictureLevelsData& Data() const { return _user.UserData().pictureLevelsData; }
  void CorrectStoredPlace(int levelsCount);
  void DrawRandomLevel(int levelsCount);

  const IConfigsProvider& _configs;
  UserDataProvider& _user;
  PictureLevelsContentSyncer& _levels;
  Engine::Random& _random;
};

class PictureLevelServiceNull : public IPictureLevelService {
 public:
  bool PictureModeEnabled() const override { return false; }
  bool PictureModeActive() const override { return false; }
  bool IsTimerEnabled() const override { return false; }
  int LevelId() const override { return 0; }
  bool IsRandomLevel() const override { return false; }
  std::optional<LevelInfo> TryGetLevelData() override { return {}; }
  void IncrementLevel() override {}
  bool HasLevelProgress() const override { return false; }
  void ResetLevelProgress() override {}
  float TimerSavedTime() const override { return _savedTime; }
  void SetTimerSavedTime(float seconds) override { _savedTime = seconds; }
  void SaveData() override {}
  bool RequiredPictureLevelStartPopUp() const override { return false; }
  void CompleteStartPopUp() override {}

 private:
  float _savedTime = -1;
};

}  // namespace Tilvane
