#pragma once

#include "Features/Common/Config/ConfigProviders.h"

namespace Tilvane {

class ILocalizationService;
class UserDataProvider;

class ILeagueSettings {
 public:
  virtual ~ILeagueSettings() = default;

  virtual bool IsEnabled() const = 0;    // in the player's language
  virtual bool IsAvailable() const = 0;  // enabled, and the player has come far enough
  // Null when none is configured. Valid until the configuration changes.
  virtual const Config::LeagueBalance* GetBalanceForLeague(Config::LeagueId id) const = 0;
};

// The settings for everybody.
class LeagueSettings : public ILeagueSettings {
 public:
  LeagueSettings(const LeagueDataConfigProvider& config, UserDataProvider& user,
                 const ILocalizationService& localization)
      : _config(config), _user(user), _localization(localization) {}

  const Config::LeagueData& LeagueData() const { return _config.Config(); }

  bool IsEnabled() const override;
  bool IsAvailable() const override;
  const Config::LeagueBalance* GetBalanceForLeague(Config::LeagueId id) const override;

 private:
  const LeagueDataConfigProvider& _config;
  UserDataProvider& _user;
  const ILocalizationService& _localization;
};

// While segmentation applies, the league waits for the player's segment and prefers that segment's balances.
class LeagueSegmentedSettingsDecorator : public ILeagueSettings {
 public:
  LeagueSegmentedSettingsDecorator(const LeagueSettings& settings, UserDataProvider& user,
                                   const LeagueSegmentedDataConfigProvider& segments,
                                   const SegmentationConfigProvider& segmentation)
      : _settings(settings), _user(user), _segments(segments), _segmentation(segmentation) {}

  bool IsEnabled() const override { return _settings.IsEnabled(); }
  bool IsAvailable() const override;
  const Config::LeagueBalance* GetBalanceForLeague(Config::LeagueId id) const override;

 private:
  const Config::LeagueSegmentedInfo* GetCurrentLeagueSegmentedInfo() const;

  const LeagueSettings& _settings;
  UserDataProvider& _user;
  const LeagueSegmentedDataConfigProvider& _segments;
  const SegmentationConfigProvider& _segmentation;
};

}  // namespace Tilvane
