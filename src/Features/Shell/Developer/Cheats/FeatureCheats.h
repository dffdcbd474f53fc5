/*
 * Declares groups of developer commands, each of them a CheatGroup that passes the console and a
 * title to its base and supplies its commands through a private override of Entries. A group holds
 * plain references to the services that it acts on and owns none of them, so they must outlive it.
 * The services are only declared here, and the sources that define the methods need their full
 * types.
 */
#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Shell/Developer/Cheats/CheatConsole.h"

namespace Velmora {
class AdScript;
class IMediationSdk;
}  // namespace Velmora

namespace Engine {
class Loop;
}

// The smaller groups of cheats, one for each feature.
namespace Tilvane {

class ChestQuestDataProvider;
class CurrencyService;
class IAdsServiceFacade;
class IHapticsService;
class INotificationManager;
class StreakPopupPresenter;
class StreakService;
class UserDataProvider;
struct RaceEventDataProvider;
struct SkippedTime;
namespace Trivia {
class TriviaProgressDataProvider;
}

class SystemCheats : public CheatGroup {
 public:
  SystemCheats(CheatConsole& console, INotificationManager& notifications, SkippedTime& skipped,
               Engine::Loop& loop)
      : CheatGroup(console, "System"), _notifications(notifications), _skipped(skipped), _loop(loop) {}

 private:
  // Private here, so outside code reaches the override through the base class and not through this
  // type.
  std::vector<CheatEntry> Entries() override;
  void FireNotification();
  void SkipHours(int hours);

  INotificationManager& _notifications;
  SkippedTime& _skipped;
  Engine::Loop& _loop;
};

class LeagueCheats : public CheatGroup {
 public:
  LeagueCheats(CheatConsole& console, UserDataProvider& user) : CheatGroup(console, "League"), _user(user) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void SetUserLevelsCount(int value);
  int PenaltyCountdown() const;
  void EndWeek();

  UserDataProvider& _user;
};

class ChestQuestCheats : public CheatGroup {
 public:
  ChestQuestCheats(CheatConsole& console, ChestQuestDataProvider& quest)
      : CheatGroup(console, "Chest quest"), _quest(quest) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void PreCompleteQuest() { Advance(false); }
  void CompleteQuest() { Advance(true); }
  // Both commands above end here and differ only in the flag: false stops short of the last level,
  // true takes it in as well.
  void Advance(bool includesLastLevel);

  ChestQuestDataProvider& _quest;
};

class RaceCheatsRemake : public CheatGroup {
 public:
  RaceCheatsRemake(CheatConsole& console, const RaceEventDataProvider& race)
      : CheatGroup(console, "Race"), _race(race) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void EndRace();

  // A const reference, unlike the data providers of the other groups: EndRace can call const
  // members alone and cannot assign to the provider's fields through it.
  const RaceEventDataProvider& _race;
};

class HapticsCheats : public CheatGroup {
 public:
  HapticsCheats(CheatConsole& console, IHapticsService& haptics)
      : CheatGroup(console, "Haptics"), _haptics(haptics) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void PlayHapticsFeedback();

  IHapticsService& _haptics;
};

class TriviaCheats : public CheatGroup {
 public:
  TriviaCheats(CheatConsole& console, Trivia::TriviaProgressDataProvider& progress,
               ChangeRootStateNotifier& notifier)
      : CheatGroup(console, "Trivia"), _progress(progress), _notifier(notifier) {}

 private:
  std::vector<CheatEntry> Entries() override;

  Trivia::TriviaProgressDataProvider& _progress;
  ChangeRootStateNotifier& _notifier;
};

class CurrencyCheats : public CheatGroup {
 public:
  CurrencyCheats(CheatConsole& console, UserDataProvider& user, CurrencyService& coins)
      : CheatGroup(console, "Coins"), _user(user), _coins(coins) {}

 private:
  std::vector<CheatEntry> Entries() override;
  // Both amounts are plain ints with the paid one first, so swapped arguments would still compile.
  void SetBalance(int paid, int free);

  UserDataProvider& _user;
  CurrencyService& _coins;
};

class StreakCheats : public CheatGroup {
 public:
  StreakCheats(CheatConsole& console, StreakPopupPresenter& popups, const StreakService& streak)
      : CheatGroup(console, "Streak"), _popups(popups), _streak(streak) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void ShowPopup();

  StreakPopupPresenter& _popups;
  const StreakService& _streak;
  // Held by value, so the scope ends with the group. It is declared last and therefore destroyed
  // before the other members.
  Engine::TaskScope _showing;
};

class AdsCheats : public CheatGroup {
 public:
  AdsCheats(CheatConsole& console, IAdsServiceFacade& ads, Velmora::IMediationSdk& mediation,
            Velmora::AdScript& script)
      : CheatGroup(console, "Ads"), _ads(ads), _mediation(mediation), _script(script) {}

 private:
  std::vector<CheatEntry> Entries() override;
  // The rule is a non-const reference, so the method can change the caller's own flag in place. A
  // literal or a temporary does not bind to it.
  void SetSelectionRule(bool& rule, bool isOn);

  IAdsServiceFacade& _ads;
  Velmora::IMediationSdk& _mediation;
  Velmora::AdScript& _script;
  // These start as true in each new group. The constructor asks neither the SDK nor the script for
  // their current state.
  bool _isActiveAds = true;
  bool _isProfitableAds = true;
  bool _isAdsAnalytics = true;
};

}  // namespace Tilvane
