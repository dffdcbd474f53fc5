/*
 * Adapts the game's services to the common step interface, so that the start-up can run them from
 * one table. Most steps pass a single call on to a service, and the others add a condition, a log
 * message or a limit on the waiting. A step that ends with co_return is a coroutine, so an
 * exception from its service ends up in the task, where the StepRunner logs it. Steps hand nothing
 * to each other directly: what one prepares, a later one reads from a shared service, which is why
 * the order of the table matters.
 */
#pragma once

#include <optional>

#include "App/StartUp/ProcessorSteps.h"
#include "Engine/Async/Combine.h"
#include "Engine/Core/EnumName.h"
#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Shell/Loading/Preloader.h"
#include "Features/Shell/Notifications/NotificationManager.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Analytics/InHouseAnalyticsInitializer.h"
#include "Modules/AssetService/IAssetServiceClient.h"
#include "Modules/Attribution/Attribution.h"
#include "Modules/Consent/Consent.h"
#include "Modules/Logging/LogsToCrashlytics.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/StartUp/StartUpPhases.h"
#include "Modules/Tools/FirebaseExtensions.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/FacebookSdk.h"
#include "Platform/FirebaseSdk.h"

// The ordered steps of the start-up. Their order is the table in StartUpSequence.cpp.
namespace Tilvane {

// First in the table, because AnalyticsStep later reads the session number from the same tracker.
class SessionStep : public Velmora::IInitialSequenceStep {
 public:
  explicit SessionStep(Velmora::ISessionsTracker& sessions) : _sessions(sessions) {}

  Engine::Task<> Initialize() override { co_return _sessions.Initialize(); }

 private:
  Velmora::ISessionsTracker& _sessions;
};

// Settles consent before anything collects data. The start continues whatever the outcome.
class GdprStep : public Velmora::IInitialSequenceStep {
 public:
  explicit GdprStep(Velmora::IConsentService& consent) : _consent(consent) {}

  // This may wait for the player's answer, so the table runs the step with no limit.
  Engine::Task<> Initialize() override { co_await _consent.TryShow(/*isUserUnderAgeOfConsent=*/false); }

 private:
  Velmora::IConsentService& _consent;
};

// If the SDK fails, the start continues without it.
class FacebookInitStep : public Velmora::IInitialSequenceStep {
 public:
  FacebookInitStep(Velmora::FacebookSdk& facebook, Velmora::ILogger& logger)
      : _facebook(facebook), _logger(logger) {}

  Engine::Task<> Initialize() override {
    // The SDK may be running already, and then Init is skipped but the app is still activated
    // below.
    if (!_facebook.IsInitialized()) co_await _facebook.Init();
    // Asked again, because the end of Init doesn't tell whether it succeeded. ActivateApp is
    // called only on an initialized SDK.
    if (!_facebook.IsInitialized()) co_return _logger.Warning("Failed to initialize the Facebook SDK");
    _facebook.ActivateApp();
  }

 private:
  Velmora::FacebookSdk& _facebook;
  Velmora::ILogger& _logger;
};

// Starts crash reporting, if Firebase can run on this device.
class FirebaseInitStep : public Velmora::IInitialSequenceStep {
 public:
  FirebaseInitStep(Velmora::FirebaseSdk& firebase, Velmora::CrashReporter& crashReporter,
                   Engine::Preferences& preferences, Velmora::ILogger& logger)
      : _firebase(firebase), _crashReporter(crashReporter), _preferences(preferences), _logger(logger) {}

  Engine::Task<> Initialize() override {
    // The calls below need Firebase's dependencies, so any status other than Available ends the
    // step with a warning and leaves collection as it was.
    const auto status = co_await _firebase.CheckAndFixDependencies();
    if (status != Velmora::FirebaseSdk::DependencyStatus::Available) {
      co_return _logger.Warning("Could not resolve all Firebase dependencies: {0}", Engine::NameOf(status));
    }
    try {
      _firebase.SetLogLevel(Velmora::FirebaseSdk::LogLevel::Error);
      _crashReporter.SetCollectionEnabled(true);
      Velmora::SetCrashlyticsUserID(_crashReporter, _preferences);
      // Created last, so if one of the calls above throws, no logs are forwarded.
      _forwarder.emplace(_crashReporter);
    } catch (const std::exception& error) {
      _logger.Error("Error occured while try get FirebaseApp. See console for details {0}", error.what());
    }
  }

 private:
  Velmora::FirebaseSdk& _firebase;
  Velmora::CrashReporter& _crashReporter;
  Engine::Preferences& _preferences;
  Velmora::ILogger& _logger;
  // Empty until Firebase has been set up. It's a member, because the forwarding has to last longer
  // than Initialize.
  std::optional<Velmora::LogsToCrashlytics> _forwarder;
};

// Runs in a row before AnalyticsStep, which asks for the AppsFlyer id.
class AppsflyerInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit AppsflyerInitStep(Velmora::IAppsflyerService& appsflyer) : _appsflyer(appsflyer) {}

  Engine::Task<> Initialize() override { co_return _appsflyer.Init(); }

 private:
  Velmora::IAppsflyerService& _appsflyer;
};

// Prepares the configuration before RemoteConfigsFetchStep tries to update it through the same
// syncer.
class RemoteConfigsInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit RemoteConfigsInitStep(ConfigsContentSyncer& configs) : _configs(configs) {}

  Engine::Task<> Initialize() override { return _configs.Init(); }

 private:
  ConfigsContentSyncer& _configs;
};

// Runs beside the other steps of its row, so it can't count on any of them having ended.
class DeviceDataInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit DeviceDataInitStep(DeviceDataProvider& device) : _device(device) {}

  Engine::Task<> Initialize() override { co_return _device.TryLoad(); }

 private:
  DeviceDataProvider& _device;
};

// Comes after the session and attribution steps, since it passes the results of both to the
// in-house analytics.
class AnalyticsStep : public Velmora::IInitialSequenceStep {
 public:
  static constexpr const char* AppOpenEvent = "app_open";

  AnalyticsStep(Velmora::IInHouseAnalyticsInitializer& inHouse,
                const Velmora::IAppsFlyerIdProvider& attribution, const Velmora::ISessionsTracker& sessions,
                Velmora::IAnalyticsService& analytics)
      : _inHouse(inHouse), _attribution(attribution), _sessions(sessions), _analytics(analytics) {}

  Engine::Task<> Initialize() override {
    // This must come before the event, which is sent to the in-house analytics alone.
    _inHouse.Initialize({_attribution.AppsFlyerId(), _sessions.SessionNumber()});
    _analytics.SendEvent(AppOpenEvent, {}, Velmora::AnalyticsType::InHouse);
    co_return;
  }

 private:
  Velmora::IInHouseAnalyticsInitializer& _inHouse;
  const Velmora::IAppsFlyerIdProvider& _attribution;
  const Velmora::ISessionsTracker& _sessions;
  Velmora::IAnalyticsService& _analytics;
};

// Signs in as the first step of the background row. It reports no result: RemoteConfigsFetchStep
// asks the user service whether the player is authorized.
class LoginStep : public Velmora::IInitialSequenceStep {
 public:
  explicit LoginStep(RemoteConnectionService& connection) : _connection(connection) {}

  Engine::Task<> Initialize() override { co_await _connection.TryAuthorize(); }

 private:
  RemoteConnectionService& _connection;
};

// Must follow LoginStep, and the background row keeps that order even after the start has stopped
// waiting. If the two take 7 seconds together, the start goes on after 5, and AdsInitState reads
// the configuration before this update has ended.
class RemoteConfigsFetchStep : public Velmora::IInitialSequenceStep {
 public:
  RemoteConfigsFetchStep(ConfigsContentSyncer& configs, const Velmora::IUserService& session,
                         Velmora::ILogger& logger)
      : _configs(configs), _session(session), _logger(logger) {}

  Engine::Task<> Initialize() override {
    // Without a session there is no update, and the start goes on with the configuration it has.
    if (_session.IsAuthorized()) {
      co_await _configs.TryUpdate();
    } else {
      _logger.Warning("RemoteConfigsFetchState couldn't be initialized. IsUserAuthorized = false");
    }
  }

 private:
  ConfigsContentSyncer& _configs;
  const Velmora::IUserService& _session;
  Velmora::ILogger& _logger;
};

// Waits only for the call itself. Whatever the shop continues afterwards doesn't hold the start.
class InAppPurchasesInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit InAppPurchasesInitStep(IShopService& shop) : _shop(shop) {}

  Engine::Task<> Initialize() override { co_return _shop.Initialize(); }

 private:
  IShopService& _shop;
};

// Doesn't wait: the system may be asking the player for the permission.
class NotificationInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit NotificationInitStep(INotificationManager& notifications) : _notifications(notifications) {}

  // The step ends as soon as the task has started, so the runner's limit doesn't apply to the
  // player's answer.
  Engine::Task<> Initialize() override { co_return _work.Start(_notifications.Initialize()); }

 private:
  INotificationManager& _notifications;
  // Holds the running task, so the step object must stay alive after Initialize has ended. The
  // list in StartUpSequence keeps it.
  Engine::TaskScope _work;
};

// Comes before GameDataInitStep, so the asset client has been initialized, or has failed, by the
// time the content starts.
class DynamicAssetStep : public Velmora::IInitialSequenceStep {
 public:
  explicit DynamicAssetStep(Velmora::IAssetServiceClient& assetService) : _assetService(assetService) {}

  Engine::Task<> Initialize() override { co_return _assetService.Initialize(); }

 private:
  Velmora::IAssetServiceClient& _assetService;
};

// Shares a row with GameDataInitStep, so neither may rely on the other being ready.
class LocalizationInitStep : public Velmora::IInitialSequenceStep {
 public:
  explicit LocalizationInitStep(LocalizationService& localization) : _localization(localization) {}

  Engine::Task<> Initialize() override { return _localization.InitializeAsync(); }

 private:
  LocalizationService& _localization;
};

// Waits for new levels only as long as the login and the configuration have left over, so that a slow server
// holds the start once and not twice. The download continues in the background.
class GameDataInitStep : public Velmora::IInitialSequenceStep {
 public:
  GameDataInitStep(IContentProvider& content, GalleryIconLoader& galleryIcons,
                   Trivia::TriviaProgressDataProvider& trivia,
                   const BackgroundLoadingProvider& backgroundLoading)
      : _content(content),
        _galleryIcons(galleryIcons),
        _trivia(trivia),
        _backgroundLoading(backgroundLoading) {}

  Engine::Task<> Initialize() override {
    // Neither this call nor the next is awaited; the step waits for the content alone.
    _galleryIcons.Preload();
    _trivia.Initialize();
    // Ends with whichever comes first. If the background row took 4 seconds, the content gets 1
    // more; if that row used up its 5, the start doesn't wait here at all.
    co_await Engine::AnyOf(_content.Initialize(), _backgroundLoading.RestOfWaitingTime());
  }

 private:
  IContentProvider& _content;
  GalleryIconLoader& _galleryIcons;
  Trivia::TriviaProgressDataProvider& _trivia;
  // Const, because this step only reads the time that is left and doesn't add its own waiting to
  // it.
  const BackgroundLoadingProvider& _backgroundLoading;
};

// Holds the start until there are levels. The player record is checked against their number.
class RequiredLevelsStep : public Velmora::IInitialSequenceStep {
 public:
  RequiredLevelsStep(ILevelsConverterHandler& levels, Velmora::IInstanceContainer<Preloader>& splash)
      : _levels(levels), _splash(splash) {}

  // The loop loads nothing itself: it counts again after each prompt, so levels that have arrived
  // meanwhile let the start go on. With levels present from the beginning, no prompt appears. The
  // table gives this step no limit, as it may wait for the player any number of times.
  Engine::Task<> Initialize() override {
    while (_levels.LevelsCount() == 0) co_await AskToTryAgain(_splash, "The game's levels are missing.");
  }

 private:
  ILevelsConverterHandler& _levels;
  Velmora::IInstanceContainer<Preloader>& _splash;
};

// An ordered step, because the bootstrap initializers read the player record.
class UserDataBootstrap : public Velmora::IInitialSequenceStep {
 public:
  explicit UserDataBootstrap(UserDataProvider& user) : _user(user) {}

  // Last in the table, after RequiredLevelsStep, so the number of levels is above zero when the
  // record is checked.
  Engine::Task<> Initialize() override { return _user.Initialize(); }

 private:
  UserDataProvider& _user;
};

}  // namespace Tilvane
