/*
 * Checks how analytics values turn into text, what the Firebase and Facebook elements hand to
 * their SDKs, and how attribution behaves once its installer has filled a container. The SDK tests
 * call an element directly and look at the parameters or console text that come out. For
 * attribution the fixture itself plays the AppsFlyer SDK: Init reaches its Initialize and Start,
 * and the tests then fire callbacks and deep links back into the installed service.
 */
#include <gmock/gmock.h>

#include "Modules/Analytics/AnalyticsValueText.h"
#include "Modules/Analytics/SdkAnalyticsElements.h"
#include "Modules/Attribution/AppsflyerServiceInstaller.h"
#include "Modules/Attribution/Attribution.h"
#include "Platform/AnalyticsStandIns.h"
#include "Support/ConsoleLines.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr BuildKind Developer{.isDeveloper = true};

TEST(AnalyticsValueTextTest, ValuesBecomeTextsAndDecimalCommasBecomePoints) {
  // A lone comma in a text that reads as a number is a decimal comma, never a thousands separator,
  // so "1,234" becomes "1.234". Only then is the text tidied: " -1 234,5 kr" loses its spaces and
  // unit, and "(1,5)" or "1,5-" turns negative. Anything else stays as it was: two commas, an open
  // bracket, an exponent without digits or as large as in "1,5e99", and texts with no comma, which
  // is why "007" keeps its zeros while "007," gives "7".
  const std::pair<AnalyticsValue, const char*> cases[] = {{{}, ""},
                                                          {true, "True"},
                                                          {false, "False"},
                                                          {7, "7"},
                                                          {std::int64_t{-5'000'000'000}, "-5000000000"},
                                                          {1.5f, "1.5"},
                                                          {0.99f, "0.99"},
                                                          {2.75, "2.75"},
                                                          {1e6, "1000000"},
                                                          {0.0001, "0.0001"},
                                                          {0.00001, "1E-05"},
                                                          {"", ""},
                                                          {"1,5", "1.5"},
                                                          {"2,75", "2.75"},
                                                          {"1,234", "1.234"},
                                                          {"1,50", "1.50"},
                                                          {",05", "0.05"},
                                                          {"007,", "7"},
                                                          {" -1 234,5 kr", "-1234.5"},
                                                          {"1,5-", "-1.5"},
                                                          {"(1,5)", "-1.5"},
                                                          {"1,5e3", "1500"},
                                                          {"1,5E-2", "0.015"},
                                                          {"a,b", "a,b"},
                                                          {",", ","},
                                                          {"1,2,3", "1,2,3"},
                                                          {"1, 2", "1, 2"},
                                                          {"(1,5", "(1,5"},
                                                          {"1,5e", "1,5e"},
                                                          {"1,5e99", "1,5e99"},
                                                          {"007", "007"}};
  for (const auto& [value, text] : cases) EXPECT_EQ(AnalyticsValueText(value), text);
}

TEST(SdkElementsTest, FirebaseGetsIntegersDoublesAndTexts) {
  struct Sdk : FirebaseStandIn {
    using FirebaseStandIn::FirebaseStandIn;
    // The list belongs to the caller and is only borrowed for the call, so it is copied to be
    // compared afterwards.
    void LogEvent(const std::string&, const std::vector<FirebaseParameter>& sent) override {
      parameters = sent;
    }
    std::vector<FirebaseParameter> parameters;
  } sdk(Developer);
  // 1.25 has an exact binary form, so the float equals the double 1.25 after widening. A value
  // such as 0.99f would not match its double.
  FirebaseAnalyticsElement(sdk).InternalSendEvent(
      "e", {{"z", 200}, {"f", 1.25f}, {"b", true}, {"n", {}}, {"t", "1,5"}});
  // Numbers keep their type, while a bool and a missing value arrive as the texts "True" and
  // "NULL". The text "1,5" keeps its comma here, as Firebase gets texts unchanged.
  const std::vector<FirebaseParameter> expected{
      {"z", 200}, {"f", 1.25}, {"b", "True"}, {"n", "NULL"}, {"t", "1,5"}};
  EXPECT_EQ(sdk.parameters, expected);
}

TEST(SdkElementsTest, FacebookSumsTheValueAndDropsAnEventWhoseValueIsNoNumber) {
  // The number in brackets is the sum, taken from the parameter named "value". The text "0,99"
  // counts as 0.99, "1 word" is no number and silences the whole event, and an event without a
  // value is sent without a sum.
  const std::pair<AnalyticsParams, const char*> cases[] = {
      {{{"a", 1}, {"value", 0.99}, {"b", "x"}}, "[Facebook] e (0.99) a=1 value=0.99 b=x\n"},
      {{{"value", "0,99"}}, "[Facebook] e (0.99)\n"},
      {{{"value", "1 word"}}, ""},
      {{{"a", 1}}, "[Facebook] e a=1\n"}};
  FacebookStandIn sdk(Developer);
  ConsoleLines console;
  for (const auto& [params, line] : cases) {
    FacebookAnalyticsElement(sdk).InternalSendEvent("e", params);
    // Take has to return just what was written since the last call, or the lines of earlier cases
    // would show up here.
    EXPECT_EQ(console.Take(), line);
  }
}

// The SDK is a protected base, so the test bodies, which are derived classes, can raise
// DeepLinkReceived, and Build can register the fixture as the SDK.
class AttributionTest : public testing::Test, protected AppsFlyerSdk {
 protected:
  void Initialize(const std::string& devKey, const std::string& appId,
                  IAppsFlyerConversionData& data) override {
    calls.push_back("Initialize " + devKey + "/" + appId);
    // Not owned. It is null until Init has run, so a test must call Init before it uses a
    // callback.
    receiver = &data;
  }
  void Start() override {
    calls.emplace_back("Start");
    // The link arrives while Init is still running, so a test that wants to see it must subscribe
    // before Init.
    DeepLinkReceived({AppsFlyerDeepLink::Status::Found, true, {{"at", "start"}}});
  }

  // May be called again within a test. The old container is destroyed once the new one is ready,
  // so references taken from it end there.
  void Build(bool isDebugging, bool isEnableDeeplink) {
    AppsflyerServiceInstaller installer;
    // The settings have entries for two platforms only. Android picks "secret" and "2", and
    // Desktop finds nothing.
    installer.settings = {
        {{RuntimePlatform::IPhone, "other", "1"}, {RuntimePlatform::Android, "secret", "2"}},
        isDebugging,
        isEnableDeeplink};
    ContainerBuilder builder;
    builder.Instance<AppsFlyerSdk>(*this);
    builder.Instance(platform);
    installer.Install(builder);
    services = builder.Build();
  }

  RuntimePlatform platform = RuntimePlatform::Android;
  std::vector<std::string> calls;
  IAppsFlyerConversionData* receiver = nullptr;
  ConsoleLines console;
  // Declared last and so destroyed first, while the console, the platform and the call list still
  // exist.
  std::unique_ptr<Engine::Container> services;
};

TEST_F(AttributionTest, TheSdkStartsWithThePlatformsKeyWhichIsNeverLogged) {
  Build(true, false);
  services->Get<IAppsflyerService>().Init();
  // Debugging is on, so the start is logged, with the id in clear and the key as asterisks.
  EXPECT_THAT(console.Take(),
              testing::AllOf(HasSubstr("key : ***; id : 2"), testing::Not(HasSubstr("secret"))));
  // With deep links switched off the listener is not registered at all, so TryGet finds nothing.
  EXPECT_FALSE(services->TryGet<IDeeplinkListener>());

  platform = RuntimePlatform::Desktop;
  Build(false, false);
  services->Get<IAppsflyerService>().Init();
  // The list covers both builds. Without an entry for Desktop the SDK is still started, with an
  // empty key and id.
  EXPECT_THAT(calls, ElementsAre("Initialize secret/2", "Start", "Initialize /", "Start"));
  EXPECT_EQ(console.Take(), "");
}

TEST_F(AttributionTest, EachCallbackRaisesItsEvent) {
  Build(false, false);
  services->Get<IAppsflyerService>().Init();
  auto& notifier = services->Get<IAppsFlyerConversionNotifier>();
  using Data = IAppsFlyerConversionData;
  // The four callbacks share one signature, as do their events, so the pairs have one type and fit
  // in one list.
  for (const auto& [callback, event] :
       {std::pair(&Data::onConversionDataSuccess, &notifier.ConversionDataReceivedSuccess),
        std::pair(&Data::onConversionDataFail, &notifier.ConversionDataFailed),
        std::pair(&Data::onAppOpenAttribution, &notifier.AppOpenedAttribution),
        std::pair(&Data::onAppOpenAttributionFailure, &notifier.AppOpenedAttributionFailure)}) {
    std::string received;
    // The text is appended, so an event raised twice would give "{}{}" and fail.
    const auto connection = event->Subscribe([&](const std::string& text) { received += text; });
    (receiver->*callback)("{}");
    EXPECT_EQ(received, "{}");
  }
}

TEST_F(AttributionTest, OnlyALinkThatIsFoundReplacesTheStoredOne) {
  Build(true, true);
  auto& links = services->Get<IDeeplinkListener>();
  std::vector<DeeplinkType> types;
  const auto connection = links.DeeplinkUpdated.Subscribe([&](DeeplinkType type) { types.push_back(type); });
  services->Get<IAppsflyerService>().Init();

  using enum AppsFlyerDeepLink::Status;
  // Start has already delivered a found link marked true, which counts as Deferred. This one is
  // marked false, counts as Direct and replaces it. The next two raise no update and leave "level"
  // stored, even though the last is marked true.
  DeepLinkReceived({Found, false, {{"level", "48"}}});
  DeepLinkReceived({NotFound, false, {{"a", "b"}}});
  DeepLinkReceived({Error, true, {{"a", "b"}}});
  EXPECT_THAT(types, ElementsAre(DeeplinkType::Deferred, DeeplinkType::Direct));
  EXPECT_THAT(links.GetActual().deepLinkParams, ElementsAre(testing::Pair("level", "48")));
  EXPECT_THAT(console.Take(), HasSubstr("[AppsflyerDeeplinkProcessor] Deep link error"));
}

}  // namespace
}  // namespace Velmora
