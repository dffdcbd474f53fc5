/*
 * Logs in through services that are built by the real installers but talk to a scripted HTTP
 * client. A login gathers data about the device, sends one request and, if it is accepted, fills
 * the session and raises Authorized; if it fails, a watchdog goes on trying. The fixture supplies
 * device, storage and clock, so the tests can compare whole requests and the times at which they
 * were sent. Time passes only through the loop, and replies have to be set before the request that
 * takes them.
 */
#include <gmock/gmock.h>

#include "Modules/Ads/AdsEcpmProvider.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Modules/Login/BackendLogin.h"
#include "Modules/Login/LoginInstallers.h"
#include "Modules/Login/LoginService.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/Storage/StorageService.h"
#include "Platform/BuildInfo.h"
#include "Platform/Device.h"
#include "Platform/DeviceIdentifier.h"
#include "Support/ScriptedBackend.h"
#include "Support/Started.h"

namespace Velmora {
namespace {

using namespace testing;
using Script = ScriptedHttpClient;

const WebReply Accepted = Script::Data(R"({"accessToken":"a","refreshToken":"r","accounts":[{"userId":7}]})");

// One object stands in for five services. Its values return in the request in another form: uk as
// Ukrainian, 1.25 as text.
struct Phone : Device,
               ISessionsTracker,
               IAdsEcpmProvider,
               IAppsFlyerIdProvider,
               IInternetReachabilityProvider {
  std::string Language() const override { return "uk"; }
  int SessionNumber() const override { return 1; }
  void Initialize() override {}
  double AdEcpm() const override { return 1.25; }
  std::string AppsFlyerId() const override { return "flyer"; }
  bool IsReachable() const override { return isOnline; }

  bool isOnline = true;
};

// A storage with room for a single text, whatever the key. The text is kept as the service hands
// it over, a JSON string with its quotes.
struct Place : Spi::IStorage {
  explicit Place(Velmora::StorageType type) : type(type) {}
  Velmora::StorageType StorageType() const override { return type; }
  Engine::Task<bool> TrySave(std::string key, std::string data) override {
    text = data;
    co_return true;
  }
  Engine::Task<std::optional<std::string>> TryLoad(std::string key) override {
    // The exchange clears the flag, so only the next load fails and the one after it works again.
    if (std::exchange(throwsOnce, false)) throw std::runtime_error("broken");
    co_return text;
  }
  Engine::Task<bool> TryDelete(std::string key) override { co_return false; }

  Velmora::StorageType type;
  std::optional<std::string> text;
  bool throwsOnce = false;
};

class LoginTest : public Test {
 protected:
  explicit LoginTest(bool hasServer = true) : backend(loop, hasServer) {
    // Fixes the id that would otherwise differ from run to run, because the requests are compared
    // with it.
    preferences.Set("device_id", "device");
    ContainerBuilder builder;
    builder.Instance(loop);
    builder.Instance(preferences);
    builder.Instance(LogWrapperManager::GetLogger());
    builder.Instance(phone)
        .As<Device, ISessionsTracker, IAdsEcpmProvider, IAppsFlyerIdProvider,
            IInternetReachabilityProvider>();
    builder.Instance(storage);
    builder.Single<DeviceIdentifier>();
    builder.Instance(backend.http).As<IHttpRequestService>();
    builder.Instance(backend.requestBuilder);
    builder.Instance(backend.session).As<IUserService, IUserUpdateService>();
    VelmoraLoginServiceInstaller().Install(builder);
    LoginWatchdogInstaller().Install(builder);
    BackendServiceInstaller::Install(builder);
    services = builder.Build();
  }

  IBackendLogin& Bridge() { return services->Get<IBackendLogin>(); }
  ILoginWatchdog& Watchdog() { return services->Get<ILoginWatchdog>(); }

  // Leaves exactly one reply for the request and calls the login service itself, not the bridge. A
  // fifth of a second has to be enough for the answer, since the result is read right after it.
  bool LogIn(WebReply reply = Accepted) {
    client.replies = {std::move(reply)};
    const Started login(services->Get<ILoginService>().Login({}, {}));
    loop.Advance(0.2);
    return *login;
  }

  // Seconds since 1970. The request repeats this as ts in milliseconds, 1700000000000, and as the
  // install date in seconds.
  Engine::Loop loop{1'700'000'000};
  Engine::Preferences preferences;
  Phone phone;
  Place native{StorageType::NativeStorage}, stored{StorageType::Preferences};
  StorageService storage{Engine::All<Spi::IStorage>({&native, &stored})};
  ScriptedBackend backend;
  Script& client = backend.client;
  // Declared last and so destroyed first, while the objects it was given by reference still exist.
  std::unique_ptr<Engine::Container> services;
};

TEST_F(LoginTest, TellsTheBackendAboutTheDeviceAndStoresTheSession) {
  client.replies = {Accepted};
  std::optional<UserInfo> accountWhenRaised;
  // Reads the account inside the handler, because listeners rely on the session being filled
  // before the event is raised.
  const auto raised =
      Bridge().Authorized.Subscribe([&] { accountWhenRaised = backend.session.DefaultAccount(); });
  const Started login(Bridge().Initialize());
  // Far longer than the login needs. The single request counted below shows that nothing keeps
  // trying after a success.
  loop.Advance(60);
  EXPECT_TRUE(*login);
  EXPECT_TRUE(Bridge().IsLoggedIn());
  EXPECT_EQ(backend.session.Token(), (TokenPair{"a", "r"}));
  EXPECT_EQ(accountWhenRaised.value().userId, 7);

  ASSERT_EQ(client.sent.size(), 1);
  EXPECT_EQ(client.sent[0].path, "https://server/game/api/secure/login/device");
  EXPECT_EQ(client.sent[0].header[0], (Header{"X-API-KEY", ""}));
  EXPECT_THAT(
      client.sent[0].content,
      HasSubstr(R"({"ts":"1700000000000","installation_token":"device","facebook_access_token":"",)"
                R"("device_id":"device","application_id":"com.velmora.tilvane","appsflyer_id":"flyer",)"
                R"("version":")" +
                LoadBuildInfo().version +
                R"(","language":"Ukrainian","platform":"Android","install_date":1700000000,)"
                R"("is_old":false,"campaign":"","traffic_type":"","inter_ecpm":"1.25"})"));

  services->Get<ILoginService>().Flush();
  EXPECT_FALSE(Bridge().IsLoggedIn());
  EXPECT_FALSE(backend.session.DefaultAccount());
}

TEST_F(LoginTest, ASocialLoginHasItsOwnRouteAndToken) {
  const Started login(services->Get<ISocialLoginService>().Login({{}, "social"}, {.timeoutSeconds = 9}));
  // Read without running a frame: the request leaves as soon as the login is started.
  EXPECT_THAT(client.sent.at(0).path, EndsWith("/api/secure/login/facebook"));
  EXPECT_THAT(client.sent[0].content,
              AllOf(HasSubstr(R"("facebook_access_token":"social")"), HasSubstr(R"("inter_ecpm":"0")")));
  EXPECT_EQ(client.sent[0].timeout, 9);
}

TEST_F(LoginTest, AFailureLeavesTheSessionAsItWas) {
  // Gives the session tokens of its own, access and refresh, which every failed login below must
  // leave in place.
  backend.LogIn();
  const auto raised = Bridge().Authorized.Subscribe([] { ADD_FAILURE(); });
  // A refusal, an empty body, an object without tokens, something that is not JSON, and an answer
  // without its access token.
  for (const WebReply& reply : {Script::Refusal("ApiSigException"), Script::Text(""), Script::Text("{}"),
                                Script::Text("<html>"), Script::Data(R"({"refreshToken":"r"})")}) {
    EXPECT_FALSE(LogIn(reply)) << reply.body;
    EXPECT_EQ(backend.session.Token(), (TokenPair{"access", "refresh"}));
  }
}

TEST_F(LoginTest, TheInstallDateIsKeptUnlessItIsDamaged) {
  // Only the first is a usable number. The others are empty, end in a letter or exceed 64 bits,
  // and are replaced by the current time.
  for (const std::string text : {"12345", "", "12x", "99999999999999999999"}) {
    preferences.Set("install_date", text);
    // Each login moves the clock on a little, so it is set again for every round.
    loop.WallTime().SkipTo(1'700'000'000);
    EXPECT_TRUE(LogIn());
    const std::string expected = text == "12345" ? text : "1700000000";
    EXPECT_THAT(client.sent.back().content, HasSubstr("\"install_date\":" + expected + ","));
    EXPECT_EQ(preferences.Get<std::string>("install_date"), expected);
  }
}

// The native storage is asked first, then the preferences, then the device id is used; an empty
// string counts as missing. The chosen token always ends up in the native storage, while a token
// that the preferences already hold stays as it is, even if it differs.
TEST_F(LoginTest, TheInstallationTokenIsTheFirstThatIsStored) {
  const struct {
    std::optional<std::string> inNative, inPreferences;
    std::string token, preferencesAfter;
  } cases[]{{R"("n")", R"("p")", R"("n")", R"("p")"},
            {{}, R"("p")", R"("p")", R"("p")"},
            {{}, R"("")", R"("device")", R"("device")"},
            {{}, {}, R"("device")", R"("device")"}};
  for (const auto& [inNative, inPreferences, token, preferencesAfter] : cases) {
    native.text = inNative;
    stored.text = inPreferences;
    LogIn();
    EXPECT_THAT(client.sent.back().content, HasSubstr("\"installation_token\":" + token));
    EXPECT_EQ(native.text, token);
    EXPECT_EQ(stored.text, preferencesAfter);
  }
}

TEST_F(LoginTest, AfterAFailedLoginTheWatchdogTriesEveryTenSeconds) {
  client.answerTime = 0;
  const Started login(Bridge().Initialize());
  loop.Advance(14);
  EXPECT_FALSE(*login);
  // At 14 seconds. A second loop would show up below as requests at 14 and 24.
  Watchdog().Run({});  // starts no second loop
  loop.Advance(10);
  // Set at 24 seconds, so the attempt at 33 is the one that succeeds. The rest of the minute has
  // to stay silent.
  client.replies = {Accepted};
  loop.Advance(60);
  const auto at = [](double time) { return Field(&Script::Sent::time, DoubleNear(time, 0.1)); };
  EXPECT_THAT(client.sent, ElementsAre(at(0), at(3), at(13), at(13), at(23), at(33)));
  EXPECT_THAT(client.sent.back().content, HasSubstr(R"("inter_ecpm":"1.25")"));
  EXPECT_TRUE(Bridge().IsLoggedIn());
}

TEST_F(LoginTest, ALoginJoinsTheOneThatIsRunning) {
  client.replies = {Script::Refusal("Undefined"), Accepted};
  const Started twice([](IBackendLogin& login) -> Engine::Task<bool> {
    co_await login.Initialize();
    // Two requests in all: the first is refused, and this call shares the answer to the second
    // instead of sending a third.
    co_return co_await login.Initialize();  // the watchdog has begun the next one by now
  }(Bridge()));
  loop.Advance(1);
  EXPECT_TRUE(*twice);
  EXPECT_EQ(client.sent.size(), 2);
}

TEST_F(LoginTest, TheWatchdogWaitsForANetwork) {
  phone.isOnline = false;
  // The attempts are skipped while there is no network, but the loop stays alive: within ten
  // seconds of its return the login is done.
  Bridge().KeepTrying();
  loop.Advance(25);
  EXPECT_THAT(client.sent, IsEmpty());
  client.replies = {Accepted};
  phone.isOnline = true;
  loop.Advance(10);
  EXPECT_TRUE(Bridge().IsLoggedIn());
}

TEST_F(LoginTest, ARefusedSessionIsReplaced) {
  backend.LogIn();
  EXPECT_TRUE(Bridge().IsLoggedIn());
  // The first attempt to replace the session fails, so the refusal must start something that
  // repeats, not a single login.
  client.replies = {Script::NoConnection(), Accepted};
  backend.session.SetRefused();
  EXPECT_FALSE(Bridge().IsLoggedIn());
  loop.Advance(11);
  EXPECT_EQ(backend.session.Token(), (TokenPair{"a", "r"}));
}

TEST_F(LoginTest, ABackendThatRefusesItsOwnTokensGetsOneLoginInTenSeconds) {
  client.otherwise = [](const auto&) { return Accepted; };
  // Every accepted login is refused again at once, which could turn into an endless burst.
  // Attempts at about 0, 10, 20 and 30 seconds make four in 35.
  const auto refuse = Bridge().Authorized.Subscribe([this] { backend.session.SetRefused(); });
  Bridge().KeepTrying();
  loop.Advance(35);
  EXPECT_EQ(client.sent.size(), 4);
}

TEST_F(LoginTest, TheWatchdogStartsAfterAnErrorToo) {
  // The error strikes while the stored token is read, so the login throws instead of returning
  // false. The watchdog must start in both cases.
  native.throwsOnce = true;
  client.replies = {Accepted};
  const Started login(Bridge().Initialize());
  EXPECT_EQ(login.Failure(), "broken");
  loop.Advance(1);
  EXPECT_TRUE(Bridge().IsLoggedIn());
}

TEST_F(LoginTest, TheLoginGoesOnWhenItsCallerStopsWaiting) {
  client.replies = {Script::Refusal("Undefined"), Accepted};
  {
    // Going out of scope ends the caller's wait while the first request is still unanswered. That
    // request is refused, so the login below can only come from the attempt that follows it.
    const Started login(Bridge().Initialize());
  }
  loop.Advance(1);
  EXPECT_TRUE(Bridge().IsLoggedIn());
}

TEST_F(LoginTest, TheWatchdogCanRunAgainAfterAnotherLoginWasQuickerOrAfterAnError) {
  Watchdog().Run({});
  loop.Advance(1);
  // This login comes from elsewhere while the watchdog waits between two attempts. It has to
  // notice that and stop, which leaves its first request the only one.
  backend.LogIn();
  loop.Advance(30);
  EXPECT_EQ(client.sent.size(), 1);

  services->Get<ILoginService>().Flush();
  // Makes the next run fail before it sends anything, so the count stays at one. If the watchdog
  // still took itself for running after that, the last call would be ignored; instead it sends at
  // once.
  native.throwsOnce = true;
  Watchdog().Run({});
  loop.Advance(30);
  EXPECT_EQ(client.sent.size(), 1);

  Watchdog().Run({});
  EXPECT_EQ(client.sent.size(), 2);
}

// The same services, but with a backend that has no server configured.
struct LoginWithoutServerTest : LoginTest {
  LoginWithoutServerTest() : LoginTest(false) {}
};

TEST_F(LoginWithoutServerTest, AnswersAtOnceAndStartsNothing) {
  const Started login(Bridge().Initialize());
  EXPECT_FALSE(*login);
  loop.Advance(30);
  EXPECT_THAT(client.sent, IsEmpty());
  // The login gave up before it collected its data, as collecting would have stored a date.
  EXPECT_FALSE(preferences.Has("install_date"));
}

}  // namespace
}  // namespace Velmora
