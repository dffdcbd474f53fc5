/*
 * Answers questions about the extra modes from the configs and the player's progress. It keeps no
 * copies: each call reads the settings through the providers, which must outlive this object.
 */
#pragma once

#include <algorithm>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Meta/GenericGameModes/GenericGameModesData.h"

namespace Tilvane {

class UserDataProvider;

// Decides which extra mode the main menu offers, and hands the trivia mode its settings.
class GenericGameModesDataProvider {
 public:
  GenericGameModesDataProvider(const GenericGameModesDataConfigProvider& modes,
                               const TriviaModeDataConfigProvider& trivia, const IConfigsProvider& configs,
                               UserDataProvider& user)
      : _modes(modes), _trivia(trivia), _configs(configs), _user(user) {}

  // The struct's name is qualified because the accessor of the same name hides it inside this
  // class.
  Tilvane::GenericGameModesData GetGenericFeatureData() const;

  bool IsGenericFeatureEnabled() const;  // for players of this language
  // Asks whether trivia is allowed, not whether it is the configured mode, so it can be true while
  // the menu offers pictures.
  bool IsTriviaFeatureEnabled() const { return IsGenericFeatureEnabled() && TriviaModeData().enabled; }

  const Config::Section<Config::GenericGameModesData>& GenericGameModesData() const {
    return _modes.Config();
  }
  const Config::TriviaModeData& TriviaModeData() const { return _trivia.Config(); }
  // Keeps the amount from 1 to 9 whatever the config says: 0 becomes 1, and 12 becomes 9.
  int TriviaHealthAmount() const { return std::clamp(TriviaModeData().healthAmount, 1, 9); }
  bool TriviaHintEnabled() const { return TriviaModeData().hintEnabled; }

 private:
  const Config::RemoteConfigs& Configs() const { return _configs.GetConfig().data.configs; }

  const GenericGameModesDataConfigProvider& _modes;
  const TriviaModeDataConfigProvider& _trivia;
  const IConfigsProvider& _configs;
  UserDataProvider& _user;
};

}  // namespace Tilvane
