/*
 * Maps each reward type that can be granted now to a function that adds an amount of it to the
 * player's record. Availability comes from the currency service for coins and from
 * RewardBoosterStatusProvider for hints, which looks at the config, the player's progress and the
 * settings of the word puzzles. The map is built anew on every call, so a level passed since the
 * last call shows in the next map. The functions change the record but don't save it.
 */
#include "Features/Meta/Rewards/RewardProcessorProvider.h"

#include "Engine/Core/Saturate.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

namespace Tilvane {

bool RewardBoosterStatusProvider::IsCategoryHintAvailable() const {
  const auto& config = _application.Config();
  return config.categoryHintEnabled && _user.HasPassed(config.categoryHintActivateAfterLevel);
}

bool RewardBoosterStatusProvider::IsAnagramAvailable() const {
  return _cipherWords.GetSettingsFor(CipherWordsType::Anagram).isEnabled;
}

bool RewardBoosterStatusProvider::IsBlanksAvailable() const {
  return _cipherWords.GetSettingsFor(CipherWordsType::Blanks).isEnabled;
}

std::map<Config::RewardType, RewardProcessor> RewardProcessorProvider::GetActiveRewardProcessors() const {
  using enum Config::RewardType;
  std::map<Config::RewardType, RewardProcessor> active;
  // An unavailable type gets no entry at all, so callers read availability from the keys.
  const auto add = [&](Config::RewardType type, bool isAvailable, RewardProcessor processor) {
    if (isAvailable) active.emplace(type, std::move(processor));
  };
  // This function and those below capture this, so the map must not outlive the provider.
  add(GameCurrency, _currency.IsEnabled(),
      [this](int amount) { _currency.Core().AddFromRewardProcessor(amount); });
  add(ColorHint, RewardBoosterStatusProvider::IsColorHintAvailable(),
      [this](int amount) { _user.UserData().boosterData->ChangeColorHint(amount); });
  add(CategoryHint, _boosters.IsCategoryHintAvailable(),
      [this](int amount) { _user.UserData().boosterData->ChangeCategoryHint(amount); });
  add(Anagram, _boosters.IsAnagramAvailable(),
      [this](int amount) { Engine::Increase(_user.UserData().anagramData.anagramHintsCount, amount); });
  add(Blanks, _boosters.IsBlanksAvailable(),
      [this](int amount) { Engine::Increase(_user.UserData().blanksData.hintsCount, amount); });
  return active;
}

}  // namespace Tilvane
