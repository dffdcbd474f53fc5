#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Shell/Developer/Cheats/CheatConsole.h"

namespace Velmora {
class IMediationSdk;
}

// The smaller groups of cheats, one for each feature.
namespace Tilvane {

class ChestQuestDataProvider;
class IAdsServiceFacade;
class IHapticsService;
class INotificationManager;
class UserDataProvider;
namespace Trivia {
class TriviaProgressDataProvider;
}

class SystemCheats : public CheatGroup {
 public:
  SystemCheats(CheatConsole& console, INotificationManager& notifications)
      : CheatGroup(console, "System"), _notifications(notifications) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void FireNotification();

  INotificationManager& _notifications;
};

class LeagueCheats : public CheatGroup {
 public:
  LeagueCheats(CheatConsole& console, UserDataProvider& user) : CheatGroup(console, "League"), _user(user) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void SetUserLevelsCount(int value);
  int PenaltyCountdown() const;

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
  void Advance(bool includesLastLevel);

  ChestQuestDataProvider& _quest;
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
  CurrencyCheats(CheatConsole& console, UserDataProvider& user) : CheatGroup(console, "Coins"), _user(user) {}

 private:
  std::vector<CheatEntry> Entries() override;

  UserDataProvider& _user;
};

class StreakCheats : public CheatGroup {
 public:
  explicit StreakCheats(CheatConsole& console) : CheatGroup(console, "Streak") {}

 private:
  std::vector<CheatEntry> Entries() override;
};

class AdsCheats : public CheatGroup {
 public:
  AdsCheats(CheatConsole& console, IAdsServiceFacade& ads, Velmora::IMediationSdk& mediation)
      : CheatGroup(console, "Ads"), _ads(ads), _mediation(mediation) {}

 private:
  std::vector<CheatEntry> Entries() override;
  void SetSelectionRule(bool& rule, bool isOn);

  IAdsServiceFacade& _ads;
  Velmora::IMediationSdk& _mediation;
  bool _isActiveAds = true;
  bool _isProfitableAds = true;
  bool _isAdsAnalytics = true;
};

}  // namespace Tilvane
