/*
 * Drives the consent flow, the request to delete a player's data and the advertising identifier
 * against scripted platforms. A consent flow first asks the platform to update its information and
 * then waits for the form to be dismissed. The tests answer each step by its callback from another
 * thread and run the loop, which brings the answer back to the flow. The cleaner goes through the
 * scripted backend, so refused tokens and lost connections can be played out in simulated time.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Modules/AdsIdentifier/AdsIdentifierProvider.h"
#include "Modules/Consent/ConsentCleanerService.h"
#include "Modules/Consent/ConsentService.h"
#include "Platform/AdvertisingIdClient.h"
#include "Platform/BuildInfo.h"
#include "Support/ConsoleLines.h"
#include "Support/ScriptedBackend.h"
#include "Support/ScriptedConsent.h"
#include "Support/Started.h"

namespace Velmora {
namespace {

using testing::HasSubstr;
using Client = ScriptedHttpClient;

class ConsentTest : public testing::Test {
 protected:
  // Each call builds a new container and destroys the one before, so a reference from an earlier
  // call must no longer be used.
  IConsentService& Install(const ConsentSettings& settings = {}) {
    ContainerBuilder builder;
    builder.Instance(loop);
    builder.Instance(build);
    builder.Instance<ConsentPlatform>(platform);
    ConsentServiceInstaller installer;
    installer.settings = settings;
    installer.Install(builder);
    services = builder.Build();
    return services->Get<IConsentService>();
  }
  // As the real platform does, on a thread of its own.
  void Answer(const ConsentPlatform::Callback& callback, std::optional<std::string> error = {}) {
    // Joining ends the callback before the loop runs. The frames after it are needed for the flow
    // to take up the answer.
    std::jthread(callback, std::move(error)).join();
    loop.Advance(0.1);
  }

  Engine::Loop loop;
  BuildKind build;
  ScriptedConsent platform;
  // Declared last and so destroyed first, while the loop and platform that the services refer to
  // still exist.
  std::unique_ptr<Engine::Container> services;
};

TEST_F(ConsentTest, WaitsForTheFormWithoutALimitAndRunsOneFlowAtATime) {
  IConsentService& consent = Install();
  const Started flow(consent.TryShow(true));
  // A call during a running flow does not wait or start another. It returns at once with the
  // status reached so far: Pending here, Updated once the form is awaited.
  EXPECT_EQ(*Started(consent.TryShow(true)), ConsentStatus::Pending);
  Answer(platform.updated);
  // A minute is far beyond the limit for the update, so that limit does not apply to a form that
  // the player is still reading.
  loop.Advance(60);
  EXPECT_EQ(*Started(consent.TryShow(true)), ConsentStatus::Updated);
  Answer(platform.dismissed);
  EXPECT_EQ(*flow, ConsentStatus::Success);
  ASSERT_EQ(platform.requests.size(), 1);
  EXPECT_TRUE(platform.requests[0].tagForUnderAgeOfConsent);
}

TEST_F(ConsentTest, AnErrorEndsTheFlowAndTheNextCallRunsItAgain) {
  IConsentService& consent = Install();
  const Started first(consent.TryShow(false));
  Answer(platform.updated, "No network");
  EXPECT_EQ(*first, ConsentStatus::Error);
  // The form was never requested, since the flow stopped at the failed update.
  EXPECT_FALSE(platform.dismissed);

  const Started second(consent.TryShow(false));
  Answer(platform.updated);
  EXPECT_FALSE(second.IsDone());
  Answer(platform.dismissed, "No form");
  EXPECT_EQ(*second, ConsentStatus::Error);
}

TEST_F(ConsentTest, GivesUpOnASilentPlatformAfterFourSecondsAndIgnoresItsLateAnswer) {
  IConsentService& consent = Install();
  const Started flow(consent.TryShow(false));
  // The two steps stop at 3.9 and 4.1 seconds, on either side of the limit of four.
  loop.Advance(3.9);
  EXPECT_FALSE(flow.IsDone());
  loop.Advance(0.2);
  EXPECT_EQ(*flow, ConsentStatus::Canceled);
  // The callback must still be callable after the flow has given up, but it may neither change the
  // status nor open a form.
  Answer(platform.updated);
  EXPECT_EQ(consent.ConsentStatus(), ConsentStatus::Canceled);
  EXPECT_FALSE(platform.dismissed);
}

TEST_F(ConsentTest, AnOpenFormIsRecordedAfterItsCallerHasGone) {
  // Without the timeout the ten seconds of silence below do not cancel the flow.
  IConsentService& consent = Install({.useTimeoutLogic = false});
  {
    const Started flow(consent.TryShow(false));
    loop.Advance(10);
    Answer(platform.updated);
  }
  // Destroying the Started marks the flow as canceled while the form is open. The player's answer
  // is still taken when it comes.
  EXPECT_EQ(consent.ConsentStatus(), ConsentStatus::Canceled);
  Answer(platform.dismissed);
  EXPECT_EQ(consent.ConsentStatus(), ConsentStatus::Success);
}

TEST_F(ConsentTest, AStatusThatItDoesNotKnowIsUnknown) {
  IConsentService& consent = Install();
  EXPECT_EQ(consent.ConsentFormStatus(), ConsentFormStatus::Required);
  // A number outside the known statuses must be mapped and not merely cast.
  platform.status = 4;
  EXPECT_EQ(consent.ConsentFormStatus(), ConsentFormStatus::Unknown);
}

TEST_F(ConsentTest, TestModeWorksOnlyForDevelopers) {
  for (const bool isDeveloper : {false, true}) {
    // Set before Install so that the new service sees this kind of build. Test mode then adds
    // debug settings and writes to the console, and without a developer build the setting has no
    // effect.
    build.isDeveloper = isDeveloper;
    ConsoleLines console;
    const Started flow(Install({.isTestModeEnabled = true}).TryShow(false));
    EXPECT_EQ(platform.requests.back().debugSettings.has_value(), isDeveloper);
    EXPECT_EQ(console.Take().empty(), !isDeveloper);
  }
}

class ConsentCleanerTest : public testing::Test {
 protected:
  ConsentCleanerTest() { backend.LogIn(); }

  GdprStatus Clean(std::deque<WebReply> replies) {
    backend.client.replies = std::move(replies);
    const Started status(cleaner.CleanGdprData());
    // Slightly more than ten seconds, so a request that is still being retried has reached the
    // cleaner's limit.
    loop.Advance(10.02);
    return *status;
  }

  Engine::Loop loop;
  ScriptedBackend backend{loop};
  ConsentCleanerService cleaner{backend.authorized, backend.requestBuilder, loop,
                                LogWrapperManager::GetLogger()};
  ConsoleLines console;
};

TEST_F(ConsentCleanerTest, AsksAgainWithTheRefreshedToken) {
  // The replies are used in order: the refusal of the first attempt, the refresh, and the answer
  // to the repeated request.
  EXPECT_EQ(Clean({Client::Refusal("ApiJwtException"), Client::Data(R"({"accessToken":"new"})"),
                   Client::Data(R"({"gdprStatus":2})")}),
            GdprStatus::Completed);
  const auto& sent = backend.client.sent.back();
  EXPECT_EQ(sent.path, "https://server/game/api/gdpr/create");
  EXPECT_THAT(sent.content, HasSubstr(R"("type":"delete")"));
  EXPECT_THAT(sent.header, testing::Contains(Header{"X-API-KEY", "new"}));
  EXPECT_EQ(console.Take(), "");
}

TEST_F(ConsentCleanerTest, EveryFailureIsLoggedAndCanceledWithinTenSeconds) {
  // The last reply is a lost connection, which is retried until the time limit ends it, hence
  // RequestCanceled. The others fail on their first answer.
  const std::pair<WebReply, std::string> cases[] = {{Client::Refusal("Undefined"), "WebRequestError"},
                                                    {Client::Data("null"), "NoResponseError"},
                                                    {Client::Text("<html>"), "Unknown"},
                                                    {Client::NoConnection(), "RequestCanceled"}};
  for (const auto& [reply, error] : cases) {
    EXPECT_EQ(Clean({reply}), GdprStatus::Canceled);
    EXPECT_THAT(console.Take(), HasSubstr("Clean Gdpr data failed with error " + error));
  }
  // Without a token the cleaner finishes at once, so the result is read without running the loop.
  backend.session.UpdateToken({});
  EXPECT_EQ(*Started(cleaner.CleanGdprData()), GdprStatus::Canceled);
}

struct PlayServices : IAdvertisingIdClient {
  // A missing service is reported by an exception, which the provider must turn into an empty
  // identifier.
  std::string GetId() override { return isInstalled ? "id" : throw std::runtime_error("Missing"); }
  bool IsLimitAdTrackingEnabled() override { return isLimited; }
  bool isInstalled = true, isLimited = false;
};

TEST(AdsIdentifierTest, FollowsThePlatformAtEveryRead) {
  PlayServices client;
  ContainerBuilder builder;
  builder.Instance<IAdvertisingIdClient>(client);
  builder.Instance(LogWrapperManager::GetLogger());
  AdsIdentifierInstaller::Install(builder);
  const auto services = builder.Build();
  auto& provider = services->Get<IAdsIdentifierProvider>();

  EXPECT_TRUE(provider.IsEnabled());
  client.isLimited = true;
  EXPECT_FALSE(provider.IsEnabled());
  EXPECT_EQ(provider.AdsId(), "id");
  // Tracking is no longer limited here, so it is the missing service alone that disables the
  // identifier.
  client.isLimited = client.isInstalled = false;
  EXPECT_FALSE(provider.IsEnabled());
  EXPECT_EQ(provider.AdsId(), "");
}

TEST(AdsIdentifierTest, OnIosTrackingNeedsThePlayersAuthorization) {
  // Registered in place of the advertising client of the test above, with the same installer.
  struct : IAppTrackingClient {
    std::string GetId() override { return "id"; }
    Status GetAuthorizationStatus() override { return status; }
    Status status = Status::NotDetermined;
  } client;
  ContainerBuilder builder;
  builder.Instance<IAppTrackingClient>(client);
  AdsIdentifierInstaller::Install(builder);
  const auto services = builder.Build();
  auto& provider = services->Get<IAdsIdentifierProvider>();

  Engine::TaskScope startUp;
  startUp.Start(provider.Initialize());
  // The identifier is given out even before the player has decided. Only IsEnabled depends on the
  // authorization, and it is asked again at each read.
  EXPECT_EQ(provider.AdsId(), "id");
  EXPECT_FALSE(provider.IsEnabled());
  client.status = IAppTrackingClient::Status::Authorized;
  EXPECT_TRUE(provider.IsEnabled());
}

}  // namespace
}  // namespace Velmora
