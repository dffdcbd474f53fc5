#pragma once

#include <cmath>
#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Core/Random.h"
#include "Features/Modes/Trivia/Content/TriviaLevelConfig.h"
#include "Features/Modes/Trivia/World/RootGameEventObserver.h"
#include "Features/Modes/Trivia/World/TriviaLevelSaveDelta.h"

namespace Tilvane {
class ICurrencyCore;
class ICurrencyHints;
class InLevelAnalyticsSender;
class LevelAnalyticsSender;
}  // namespace Tilvane

namespace Tilvane::Trivia {

class TriviaProgressDataProvider;

class ITriviaTimerController {
 public:
  virtual ~ITriviaTimerController() = default;
  virtual float ElapsedTime() const = 0;  // seconds spent in the level
  int WholeSeconds() const { return static_cast<int>(std::lrint(ElapsedTime())); }  // halves to even
};

// The colour hints in the player's record.
class IHintStock {
 public:
  virtual ~IHintStock() = default;
  virtual int HintAmount() const = 0;                         // never negative
  virtual void UpdateColorHintBalance(bool isHintSpend) = 0;  // by one, and saves
};

struct TriviaLevelData {
  TriviaLevelConfig RawLevelData;
  // Already fitted to the level: it is consistent, has no free place to fill, and every index is in range.
  std::optional<TriviaLevelSaveDelta> SaveDelta;
  bool IsRandomLevel = false;
  std::string LocaleName;

  bool HasSaveDelta() const { return SaveDelta.has_value(); }
};

struct TriviaGameStateData {
  IRootGameEventObserver& RootGameEventObserver;
  LevelAnalyticsSender& LevelAnalytics;
  InLevelAnalyticsSender& InLevelAnalytics;
  const ITriviaTimerController& TimerController;
  ICurrencyCore& CurrencyCore;
  ICurrencyHints& CurrencyHints;
  Engine::Random& Random;
};

struct TriviaRemoteConfigData {
  std::uint16_t HealthAmount = 0;
  float AdBreakDelayTime = 0;
};

// As it was when the level started.
struct TriviaUserData {
  TriviaProgressDataProvider& ProgressDataProvider;
  int AttemptAmount = 0;
  int TotalLevelsCompleted = 0;
  bool IsNoAdsActive = false;
  bool IsLevelContinue = false;
};

struct TriviaResourceData {
  bool HintEnabled = false;
  IHintStock& HintStock;
};

struct TriviaCheatData {
  bool IsCheatEnabled = false;  // in developer builds only
  bool AutoCompleteEnabled = false;
};

// What the systems of one round are given. It outlives them.
struct TriviaLogicContext {
  TriviaLevelData LevelData;
  TriviaGameStateData GameStateData;
  TriviaRemoteConfigData RemoteConfig;
  TriviaUserData UserData;
  TriviaResourceData ResourceData;
  TriviaCheatData CheatData;
};

}  // namespace Tilvane::Trivia
