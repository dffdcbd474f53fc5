#pragma once

#include <string>

#include "Features/Common/Analytics/AnalyticsWords.h"

// What the level events report. Fill these with designated initializers.
namespace Tilvane {

struct StreakAnalyticsDto {
  static constexpr int BurnedValue = -1;

  std::string status;  // empty: the event has no streak parameters
  int days = 0;
  int hoursLeft = 0;
  int milestone = 0;
};

// Where a daily or event level stands in its day or event. Stages and phases count from 0.
struct LevelStageData {
  int dailyStageNum = -1;
  std::string dailyThemeName;
  std::string eventId;
  int eventPhaseNum = -1;
  int eventStageNum = -1;
};

// What the start and the finish of a level both report.
struct LevelEventData {
  AnalyticsLevelType levelType = AnalyticsLevelType::standard;
  std::string placement;
  std::string levelStatus;
  std::string levelId;
  int levelNum = 0;
  int randomLevelNum = 0;
  int hintsAmount = 0;
  int levelAttempt = 0;
  int seedNum = 0;
  std::string size;
  int categories = 0;
  int categoriesAvailable = 0;
  LevelStageData stage;
  bool isLeagueActive = false;
  std::string leagueName;
  int leagueStars = 0;
  int doubleSidedTileCountOnLevel = 0;
  bool isPictureLevel = false;
  bool isTextLevel = false;
  StreakAnalyticsDto streak;
  int coinsReportedLater = 0;  // paid already, but the balance leaves them out
};

struct StartLevelData {
  LevelEventData level;
  int timeLeft = -1;  // seconds; -1 without a timer
};

struct FinishLevelData {
  LevelEventData level;
  float timeLeft = -1;  // seconds; -1 without a timer
  int hintsUse = 0;
  int secCount = 0;
  std::string result;
  std::string reason;
  bool adsRemoved = false;
  std::string localeName;
  int lives = 0;

  bool isChestQuestActive = false;
  std::string chestQuestId;
  int chestQuestKeys = 0;

  bool isCipherLevel = false;
  std::string cipherType;  // "Anagram" or "Blanks"
  int hintsCipherUse = 0;
  int hintsCipherAmount = 0;

  bool categoryHintEnabled = false;
  int categoryHintsUse = 0;
  int categoryHintsCount = 0;

  bool pictureTimerEnabled = false;
  int pictureTimerHintsUse = 0;
  int pictureTimerHintsCount = 0;
};

struct CompleteCategoryData {
  std::string categoryName;
  int levelNumber = 0;
  std::string levelId;
  int levelAttempt = 0;
  int hintUsed = 0;
  std::string localeName;
  AnalyticsCategoryType categoryType = AnalyticsCategoryType::Standard;
  int randomLevel = 0;
  AnalyticsLevelType levelType = AnalyticsLevelType::standard;
  int categoryIndex = 0;
  int timeLeft = 0;
  std::string size;
  int categories = 0;
  int categoriesAvailable = 0;
  LevelStageData stage;
};

}  // namespace Tilvane
