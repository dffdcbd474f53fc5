/*
 * Groups the league's event methods with the senders and data they use. It is an aggregate, filled
 * by listing the references in field order, and it owns none of them, so they must outlive it.
 */
#pragma once

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Tilvane {

// The league's events. A plain struct, which needs no registration.
struct LeagueAnalytics {
  // The screen's name when it is shown, and the placement when the player goes back from it.
  static constexpr const char* LeagueScreenPlacement = "league";

  TutorialAnalyticsSender& tutorials;
  UserDataProvider& user;
  InLevelAnalyticsSender& items;
  UIAnalyticsSender& screens;
  const ILocalizationService& localization;
  AnalyticsWrapper& analytics;

  void SendTutorialAnalytics(int stepOrder, const std::string& placement, int secCount) const;
  void SendItemCollected(int rewardHintsCount, int currencyCount) const;  // after both are paid
  void SendLeagueScreenShow(const std::string& placement) const;
  void SendOpenPreviousScreen(const std::string& placement) const;
  void SendLeagueUpdate(const LeagueResult& result, const std::string& leagueNameNew) const;
};

}  // namespace Tilvane
