#pragma once

#include <functional>
#include <map>

#include "Features/Common/Config/ConfigProviders.h"

namespace Tilvane {

class CipherWordsProvider;
class CurrencyService;
class UserDataProvider;

// Which kinds of hints the player can be given now.
class RewardBoosterStatusProvider {
 public:
  RewardBoosterStatusProvider(const ApplicationDataConfigProvider& application, UserDataProvider& user,
                              CipherWordsProvider& cipherWords)
      : _application(application), _user(user), _cipherWords(cipherWords) {}

  static bool IsColorHintAvailable() { return true; }
  bool IsCategoryHintAvailable() const;
  bool IsAnagramAvailable() const;
  bool IsBlanksAvailable() const;

 private:
  const ApplicationDataConfigProvider& _application;
  UserDataProvider& _user;
  CipherWordsProvider& _cipherWords;
};

// Adds an amount of one type of reward to the player's record.
using RewardProcessor = std::function<void(int amount)>;

class RewardProcessorProvider {
 public:
  RewardProcessorProvider(CurrencyService& currency, UserDataProvider& user,
                          RewardBoosterStatusProvider& boosters)
      : _currency(currency), _user(user), _boosters(boosters) {}

  // One for each type whose feature is on now.
  std::map<Config::RewardType, RewardProcessor> GetActiveRewardProcessors() const;

 private:
  CurrencyService& _currency;
  UserDataProvider& _user;
  RewardBoosterStatusProvider& _boosters;
};

}  // namespace Tilvane
