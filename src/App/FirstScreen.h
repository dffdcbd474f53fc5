#pragma once

#include <optional>

#include "Engine/Assets/Preferences.h"
#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/BuildInfo.h"

namespace Tilvane {

// What happens between the end of the start-up and the first screen.
struct FirstScreen {
  const IConfigsProvider& configs;
  UserDataProvider& user;
  const Velmora::IUserService& session;
  ILocalizationService& localization;
  LoginAnalyticsSender& loginAnalytics;
  LevelAnalyticsTracker& levelAnalytics;
  IAdsServiceFacade& ads;
  BooksFacade& books;
  const Velmora::BuildKind& build;
  Velmora::CrashReporter& crashReporter;
  Engine::Preferences& preferences;

  // Shows the banner, reports the login and sees to it that wins have a book to fill.
  void Prepare() const;

  // The level that a new player starts in. Empty for everybody else, who starts in the menu.
  std::optional<CoreStatePayload> FirstLevel() const;
};

}  // namespace Tilvane
