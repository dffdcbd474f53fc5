#include <gtest/gtest.h>
#include <thread>

#include "Features/Common/Config/ConfigInstaller.h"
#include "Features/Common/Content/ContentInstaller.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Content/IconsRemoteHandler.h"
#include "Features/Common/Localization/LocalizationFontsController.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Logging/LogManager.h"
#include "Support/FixedConfigs.h"
#include "Support/IdleServices.h"
#include "Support/MemoryStorage.h"
#include "Support/ScriptedBackend.h"
#include "Support/ScriptedConfigs.h"
#include "Support/ShippedAssets.h"
#include "Support/SoundLevel.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {
namespace {

struct Network : Velmora::IInternetReachabilityProvider {
  bool IsReachable() const override { return isReachable; }
  bool isReachable = true;
};

struct NoAnalytics : Velmora::IAnalyticsService {
  void SendEvent(const std::string&, const Velmora::AnalyticsParams&, Velmora::AnalyticsType) override {}
};

// Initialize waits until a test sets the answer, so a login can succeed, fail or stay open.
// KeepTrying only leaves a note of the call, and a later success comes from the test through
// Succeed.
struct Login : Velmora::IBackendLogin {
  Engine::Task<bool> Initialize() override {
    if (co_await answer.Wait()) Succeed();
    co_return isLoggedIn;
  }
  void KeepTrying() override { isTrying = true; }
  bool IsLoggedIn() const override { return isLoggedIn; }
  void Succeed() {
    // The flag is set before the event is raised, so a subscriber that asks at once already sees
    // the login.
    isLoggedIn = true;
    Authorized();
  }

  bool isLoggedIn = false, isTrying = false;
  Engine::Completion<bool> answer;
};

// Has a level of every kind, and takes its time.
struct Backend : Velmora::IAuthorizedHttpRequestService {
  explicit Backend(Engine::Loop& loop) : loop(loop) {}
  Engine::Task<Velmora::HttpResponse<std::string>> Send(BuildRequest, Velmora::BodyParser parse) override {
    ++requests;
    // The request counts as running from here until its delay is over, so mostAtOnce rises above 1
    // as soon as two of them overlap.
    mostAtOnce = std::max(mostAtOnce, ++atOnce);
    co_await loop.GameTime().Delay(answerTime);
    --atOnce;
    // Every request gets this answer, since the one who asks is not looked at. The map is JSON
    // text inside a JSON string, hence the escaped quotes.
    const std::string levels = R"({"library":{"hash":"h","value":)" +
                               Velmora::ToJson(LibraryOf(SoundLevel("sent"))) +
                               R"(},"map":{"hash":"h","value":"[\"1\"]"}})";
    parse(R"({"data":)" + (hasLevels ? levels : R"({"library":{},"map":{}})") + "}");
    co_return {""};
  }

  Engine::Loop& loop;
  int requests = 0, atOnce = 0, mostAtOnce = 0;
  double answerTime = 0;
  bool hasLevels = true;
};

class ContentServiceTest : public testing::Test {
 protected:
  ContentServiceTest() {
    LocalizationGlobal::UpdateLocale({"en"});
    // One update in three wins; the patterns of x and - further down depend on this number.
    configs->contentData.levelsToUpdateData = 3;
    configs->contentData.defaultContent = {{"levels", "order"}};
    configs->contentData.dailyContent = {{"daily", "order"}};
    configs->contentData.eventContent = {{"events", "order"}};
    // The login succeeds without a wait unless a test replaces this completion with a new one.
    login.answer.Set(true);
    Engine::ContainerBuilder builder;
    builder.Instance(loop);
    builder.Instance(catalog);
    builder.Instance(scene);
    builder.Single<LocalizationFontsController>();
    builder.Instance(storage).As<Velmora::IStorage>();
    builder.Instance(folder);
    builder.Instance(Velmora::LogWrapperManager::GetLogger());
    ConfigInstaller::Install(builder);
    builder.Single<ScriptedSegmentation>().As<Velmora::IRemoteSegmentationInitialization>();
    builder.Single<ScriptedConfigs::Network>().As<Velmora::INetworkQualityService>();
    Velmora::HttpServiceProviderInstaller::Install(builder);
    builder.Instance(requestBuilder);
    ContentInstaller::Install(builder);
    builder.Single<LevelsChangeServiceNull>().As<ILevelsChangeService>();
    builder.Replace<AssetHost>(noHost);
    builder.Single<Velmora::ScriptedHttpClient>().As<Velmora::IHttpClient>();
    builder.Single<Velmora::Downloader>();
    builder.Single<NoAnalytics>().As<Velmora::IAnalyticsService>();
    // Tests change this object after the container has been built and expect the services to
    // follow, so the services must read the same one.
    builder.Replace<IConfigsProvider>(configs);
    builder.Instance(network).As<Velmora::IInternetReachabilityProvider>();
    builder.Instance(login).As<Velmora::IBackendLogin>();
    builder.Instance(backend).As<Velmora::IAuthorizedHttpRequestService>();
    services = builder.Build();
  }

  IContentProvider& Content() { return services->Get<IContentProvider>(); }

  // Lets the workers finish, too.
  void Wait(double seconds) {
    // Each frame is a tenth of a second of game time and at least a millisecond of real time for
    // the worker threads. Wait(1) takes about ten frames and ten real milliseconds.
    for (const double end = loop.GameTime().Now() + seconds; loop.GameTime().Now() < end;) {
      loop.RunFrame(0.1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }

  // The container refers to the objects above it, so it is declared after them and goes before
  // them. The task scope comes last, as its tasks use the services and must end first.
  TemporaryFolder device;
  Velmora::DataFolder folder{device.path};
  Engine::Loop loop;
  Engine::Catalog catalog{ShippedAssets()};
  Engine::DrawResources resources{catalog};
  Engine::Scene scene{loop, resources, {1080, 1920}};
  MemoryStorage storage;
  FixedConfigs configs;
  AssetHost noHost;
  Network network;
  Login login;
  Backend backend{loop};
  Velmora::AuthorizedRequestBuilder requestBuilder{{}, loop};
  std::unique_ptr<Engine::Container> services;
  Engine::TaskScope work;
};

TEST_F(ContentServiceTest, TheStartWaitsFiveSecondsAtMost) {
  backend.hasLevels = false;
  const struct {
    bool isReachable;
    double answerTime;  // to each of three requests
    double wait;
  } cases[] = {{false, 0, 0}, {true, 0, 0}, {true, 1, 3}, {true, 3, 5}};
  for (const auto& [isReachable, answerTime, wait] : cases) {
    network.isReachable = isReachable;
    backend.answerTime = answerTime;
    // The cases share one provider, so each has to ask for a new initialisation, and Initialize
    // must take the flag back.
    Content().SetRequiresReInit(true);
    const double start = loop.GameTime().Now();
    work.Start(Content().Initialize());
    while (!work.IsIdle()) loop.RunFrame(0.1);
    EXPECT_NEAR(loop.GameTime().Now() - start, wait, 0.5) << answerTime;
    EXPECT_FALSE(Content().RequiresReInit());
  }
}

TEST_F(ContentServiceTest, KnowsWhetherTheBackendHasNothingNewer) {
  const auto isAllLoaded = [&] {
    // The update is forced, or the limit by wins could skip it.
    work.Start(Content().RequestContentUpdateAsync(false, true));
    while (!work.IsIdle()) Wait(0.1);
    return Content().IsAllRemoteLoaded();
  };
  EXPECT_TRUE(isAllLoaded());  // there are no picture levels, and nobody minds
  backend.hasLevels = false;
  // The backend has nothing newer, but the levels of the first update are here, and that is
  // enough.
  EXPECT_TRUE(isAllLoaded());
  configs->contentData.iconsContent = {"out of reach"};
  EXPECT_FALSE(isAllLoaded());
  configs->contentData.iconsContent = {"categoryicons013"};
  EXPECT_TRUE(isAllLoaded());
  configs->contentData.dailyContent = {{"newer", "order"}};
  // There is no copy under the new key and the backend sends none, so something is missing.
  EXPECT_FALSE(isAllLoaded());
  network.isReachable = false;
  backend.hasLevels = true;
  EXPECT_FALSE(isAllLoaded());
}

TEST_F(ContentServiceTest, UpdatesOnceInSoManyWinsUnlessForced) {
  // Plays the given number of wins and writes one sign for each: x if the update sent a request, -
  // if it sent none.
  const auto win = [&](int count, bool isForced) {
    std::string updates;
    while (count-- > 0) {
      services->Get<ContentUpdateAttemptArbiter>().ConsumeAttempt();
      const int before = backend.requests;
      work.Start(Content().RequestContentUpdateAsync(false, isForced));
      while (!work.IsIdle()) Wait(0.1);
      updates += backend.requests > before ? 'x' : '-';
    }
    return updates;
  };
  EXPECT_EQ(win(8, false), "x--x--x-");
  // This is the ninth win, and forcing its update does not move the rhythm: the tenth is due as in
  // 1, 4, 7, 10. Hence the x at the start of the next pattern.
  EXPECT_EQ(win(1, true), "x");
  EXPECT_EQ(win(3, false), "x--");
  // Zero turns the updates after wins off, while forced ones still go out.
  configs->contentData.levelsToUpdateData = 0;
  EXPECT_EQ(win(4, false), "----");
  EXPECT_EQ(win(2, true), "xx");
}

TEST_F(ContentServiceTest, DownloadsOneAfterAnother) {
  backend.answerTime = 1;
  // Each call leads to three requests, six in all. The second call comes while the first is under
  // way and must queue behind it.
  Content().ForceContentUpdate();
  Content().ForceContentUpdate();
  while (backend.requests < 6) Wait(1);
  EXPECT_EQ(backend.mostAtOnce, 1);
}

TEST_F(ContentServiceTest, AfterAStartWithoutALoginTheContentFollowsTheFirstOne) {
  // The constructor has already answered the old completion with true, so a new one is needed to
  // let the login fail.
  login.answer = {};
  login.answer.Set(false);
  for (const bool isOnline : {false, true}) {
    network.isReachable = isOnline;
    work.Start(Content().Initialize());
    Wait(0.2);
    EXPECT_EQ(login.isTrying, true);
    EXPECT_EQ(backend.requests, 0);
  }
  login.Succeed();
  while (!Content().IsAllRemoteLoaded()) Wait(0.1);
  const int requests = backend.requests;
  // Only the first login after such a start fetches the content; another one must not send
  // anything.
  login.Succeed();
  Wait(0.5);
  EXPECT_EQ(backend.requests, requests);
}

TEST_F(ContentServiceTest, TheConfigurationComesWithALoginThatTheStartUpHasMissed) {
  login.answer = {};
  // Initialize starts while the login is still open, and the success arrives afterwards. It must
  // lead to exactly one request for the configuration.
  work.Start(Content().Initialize());
  login.answer.Set(true);
  Wait(0.2);
  auto& segmentation = services->Get<Velmora::IRemoteSegmentationInitialization>();
  EXPECT_EQ(static_cast<ScriptedSegmentation&>(segmentation).requests.size(), 1);
}

TEST_F(ContentServiceTest, TheDailyRangeEndsWithTheShippedDailyLevels) {
  using Clock = Velmora::DateTimeWrapper;
  // Both ends of the range count, hence the 1: from the 1st to the 3rd is a difference of two but
  // three days. Each day has three levels.
  const auto days =
      (Clock::LatestAvailableDailyDate() - Clock::EarliestAvailableDailyDate()) / std::chrono::days(1) + 1;
  EXPECT_EQ(services->Get<DailyLevelsContentSyncer>().LevelsCount(), 3 * days);
}

// Or the same levels would be refused when a server sends them.
TEST_F(ContentServiceTest, ShippedLevelsOfEveryShapeAreSound) {
  // Level numbers start at 1. The first sixty of each kind are tried, and a failure prints the
  // number.
  const auto check = [](LevelsContentSyncer& levels) {
    for (int number = 1; number <= 60; ++number) EXPECT_TRUE(levels.GetLevelData(number).IsSound()) << number;
  };
  check(services->Get<DefaultLevelsContentSyncer>());
  check(services->Get<DailyLevelsContentSyncer>());
  check(services->Get<PictureLevelsContentSyncer>());
}

}  // namespace
}  // namespace Tilvane
