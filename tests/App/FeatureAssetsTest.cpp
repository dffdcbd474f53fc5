/*
 * Loads downloadable feature bundles in a running game against a local backend. The asset service
 * answers with a record, the record's path leads to the bundle, and the catalog inside the bundle
 * ties fields to entries. The fixture sets up the routes and the base address before a test starts
 * the player, and Launch then registers the levels variant under the key of that record. A load is
 * a task that Await carries to its end by running frames. Tests swap the bundle route between
 * loads, so what was served last, and what is already stored, decides the outcome.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Core/EnumName.h"
#include "Features/Common/DynamicAssets/LevelsDynamicAsset.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/AssetService/AssetServiceRecords.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/FeatureAssets/FeatureBundles.h"
#include "Modules/FeatureAssets/FeatureReferences.h"
#include "Support/ConsoleLines.h"
#include "Support/Player.h"
#include "Support/Started.h"
#include "Support/TestBundles.h"

namespace Tilvane {
namespace {

using namespace Velmora;
using testing::HasSubstr;
namespace fs = std::filesystem;

// The part after tilvanes/v2/ repeats the path in the record served by the constructor, so the two
// must change together.
constexpr const char* BundleRoute = "tilvanes/v2/levels/spring.bundle";
// Links the field that LoadLevels asks for to the bundle entry called levels, under which the
// tests store the text below.
constexpr const char* Catalog = R"({"assets":[{"fieldName":"LevelsConfig","asset":"levels"}]})";
// The sprite names another entry of the same bundle, so a level loads with its picture only if the
// bundle also has an entry called quince.
constexpr const char* Levels =
    R"({"levels":[{"size":"6x4","content":"text","cells":[{"word":"Quince","sprite":"quince"}]}]})";

struct Show : IFeatureAsset {
  std::unique_ptr<SceneReference> stage;
};

struct RecordedDownloads : IFeatureAssetDownloadAnalytics {
  void TrackDownloadResult(bool isSuccessful, const std::string& key, std::uint64_t length,
                           std::uint64_t received, std::uint64_t milliseconds,
                           FeatureAssetDownloadErrorType errorType) override {
    // Whole minutes keep the text independent of the speed of a quick transfer: 720,000 ms gives
    // 12, and anything below 60,000 gives 0.
    reports.push_back(Engine::Fill("{0} {1}: {2} of {3} bytes in {4} minutes, {5}",
                                   isSuccessful ? "got" : "missed", key, received, length,
                                   milliseconds / 60'000, Engine::NameOf(errorType)));
  }

  std::vector<std::string> reports;
};

class FeatureAssetsTest : public testing::Test {
 protected:
  // The first test expects exactly one entry in the asset-bundles folder even though the hash and
  // the key both contain "../". The 500 bytes are the announced size, which the reports show
  // beside the count really received.
  FeatureAssetsTest() {
    backend.SetRoute(AssetServiceRoute, LocalBackend::Access::Player, [](const auto&) {
      const AssetMetadata record{
          .hash = "/../../hash", .key = "../key", .path = "levels/spring.bundle", .sizeBytes = 500};
      return LocalBackend::Data(R"({"errors":[],"assets":[)" + ToJson(record) + "]}");
    });
    Serve(BundleOf({{"catalog", Catalog}, {"levels", Levels}, {"quince", Png(16)}}));
    SetBase(backend.UrlOf(""));
  }

  void SetBase(const std::string& url) {
    backend.SetConfigs(R"({"remoteUri":{"assetsUrl":")" + url + "\"}}");
  }
  // The reply keeps its own copies of the body and status, since it is asked for long after this
  // call has returned. Calling it again replaces the answer for later requests.
  void Serve(std::string bundle, int status = 200) {
    backend.SetRoute(BundleRoute, LocalBackend::Access::Open, [=](const auto&) {
      return LocalBackend::Reply{status, bundle, "application/octet-stream"};
    });
  }
  // The first call builds the player, a later one restarts it and ignores the installer. The
  // variant is registered after both, with a capital letter that the loads leave out or
  // exaggerate, so a lookup must disregard case.
  void Launch(ExtraInstaller install = {}) {
    if (player) {
      player->Launch();
    } else {
      player.emplace(PlayerSetup{.isOnline = true, .backend = &backend, .install = std::move(install)});
    }
    player->WaitUntil([&] { return !player->Buttons().empty(); });
    player->Get<IFeatureAssetCatalog>().Register<LevelsDynamicAsset>("Spring-1", "../key");
  }
  // Frames advance the game's time but not the worker threads, which need the real millisecond
  // slept before each check.
  void WaitUntil(const std::function<bool()>& condition) {
    const auto isMet = [&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the workers
      return condition();
    };
    player->WaitUntil(isMet, 1000);
  }
  template <class T>
  T Await(Engine::Task<T> task) {
    const Started result(std::move(task));
    WaitUntil([&] { return result.IsDone(); });
    return *result;
  }

  MemoryContextSource NewContext() {
    return player->Get<IMemoryContextRoot>().MemoryContext().CreateChildContextSource();
  }
  IAssetsLoaderService& Loader() { return player->Get<IAssetsLoaderService>(); }
  auto LoadLevels(MemoryContext context, const std::string& variant = "spring-1") {
    return Loader().LoadAssetAsync<LevelsConfig>(
        FeatureAssetReference<LevelsDynamicAsset>(variant, "LevelsConfig"), context);
  }
  bool Shows(const std::string& picture) {
    return player->TheGame().Scene().Resources().pictures.Get(picture, 8, 8)->width == 8;
  }

  ConsoleLines console;
  LocalBackend backend;
  FeatureClasses shows{{FeatureClass::Of<Show>({{"Stage", &Show::stage}})}};
  RecordedDownloads downloads;
  // Declared last and so destroyed first, while the backend it points to and the objects handed to
  // its installers still exist.
  std::optional<Player> player;
};

TEST_F(FeatureAssetsTest, ALevelWithAPictureGoesTheWholeWay) {
  Launch();
  EXPECT_TRUE(backend.Calls(AssetServiceRoute).empty());
  std::string picture;
  {
    // The whole variant is loaded in one context and its field in the other, at the same time.
    // Both must yield the same object, and each context must hold it on its own.
    MemoryContextSource first = NewContext(), second = NewContext();
    const Started variant(Loader().LoadAssetAsync<LevelsDynamicAsset>(
        FeatureVariantReference<LevelsDynamicAsset>("SPRING-1"), first));
    const auto field = Await(LoadLevels(second));
    WaitUntil([&] { return variant.IsDone(); });
    ASSERT_TRUE(field && *variant) << console.Take();
    EXPECT_EQ(&field.Asset(), variant->Asset().levelsConfig.get());
    const LevelConfig& level = field.Asset().levels.at(0);
    EXPECT_EQ(level.size + level.content + level.cells.at(0).word, "6x4textQuince");
    picture = level.cells.at(0).sprite;

    // The second context still holds the level, so its picture stays. It may go only after that
    // one is released too.
    first.Release();
    player->Wait(6);
    EXPECT_TRUE(Shows(picture));
    second.Release();
    player->Wait(6);
    EXPECT_FALSE(Shows(picture));
  }
  EXPECT_EQ(std::ranges::distance(fs::directory_iterator(player->DataFolder() / "asset-bundles")), 1);

  // The restarted game has no network, so the level must come from the stored bundle, and both
  // routes still count the one call of the first run.
  player->SetOnline(false);
  Launch();
  const MemoryContextSource context = NewContext();
  EXPECT_TRUE(Await(LoadLevels(context)));
  EXPECT_TRUE(Shows(picture));
  EXPECT_EQ(backend.Calls(AssetServiceRoute).size(), 1);
  EXPECT_EQ(backend.Calls(BundleRoute).size(), 1);
}

TEST_F(FeatureAssetsTest, FailuresAreLoggedResults) {
  Launch();
  const MemoryContextSource context = NewContext();
  const auto failure = [&](const std::string& variant = "spring-1") {
    EXPECT_FALSE(Await(LoadLevels(context, variant)));
    return console.Take();
  };
  EXPECT_THAT(failure("other"), HasSubstr("Failed to load asset levelsdynamicasset-other"));
  Serve("", 503);
  EXPECT_THAT(failure(), HasSubstr("HTTP status 503"));
  // One load answered with 503 asks four times before it gives up. The unregistered variant before
  // it never gets as far as the bundle.
  EXPECT_EQ(backend.Calls(BundleRoute).size(), 4);
  Serve(BundleOf({{"catalog", Catalog}, {"levels", Levels}, {"quince", Png(1025)}}));
  EXPECT_THAT(failure(), HasSubstr("too large"));
  // This bundle is whole and its catalog can be read, but lists no asset, so the failure is about
  // the field and not the download.
  Serve(BundleOf({{"catalog", "{}"}}));
  EXPECT_THAT(failure(), HasSubstr("nothing in the field"));
}

TEST_F(FeatureAssetsTest, ADownloadAheadOfUseReportsEveryTransferAndServesALaterLoad) {
  Launch([this](Engine::ContainerBuilder& builder) {
    builder.Replace<IFeatureAssetDownloadAnalytics>(downloads);
  });
  const auto download = [&] {
    // The loader is a parameter because a coroutine keeps its parameters, whereas captures would
    // die with the temporary lambda before the task ends.
    const Started done([](IAssetsLoaderService& loader) -> Engine::Task<bool> {
      co_await loader.DownloadAsync(FeatureVariantReference<LevelsDynamicAsset>("spring-1"));
      co_return true;
    }(Loader()));
    // In long frames, since four time-outs take twelve minutes.
    WaitUntil([&] {
      if (backend.FaultOf(BundleRoute) == LocalBackend::Fault::Silent) player->TheGame().Loop().RunFrame(1);
      return done.IsDone();
    });
    return done.Failure();
  };
  backend.Misbehave(LocalBackend::Fault::Silent, BundleRoute);
  EXPECT_THAT(download(), HasSubstr("Request timeout"));
  backend.Misbehave(LocalBackend::Fault::None);
  Serve("busy", 503);
  EXPECT_THAT(download(), HasSubstr("HTTP status 503"));
  Serve("noise\n");
  EXPECT_THAT(download(), HasSubstr("Not a whole bundle"));
  const std::string whole = BundleOf({{"catalog", Catalog}, {"levels", Levels}});
  Serve(whole);
  EXPECT_EQ(download(), "");
  // Downloading only stores the bundle. Its entries are not in the engine's catalog until
  // something loads them.
  EXPECT_FALSE(player->Get<Engine::Catalog>().Has("features/levelsdynamicasset-spring-1/levels"));

  // From here the route has nothing to give, so the repeated download and the load succeed only
  // with the stored bundle.
  Serve("", 404);
  EXPECT_EQ(download(), "");
  const MemoryContextSource context = NewContext();
  EXPECT_TRUE(Await(LoadLevels(context)));
  // Five downloads leave four reports: the tries within a download share one, and the last finds
  // the bundle stored and adds none. The first spans four time-outs of three minutes; "busy" has 4
  // bytes and "noise" with its line break 6.
  EXPECT_THAT(
      downloads.reports,
      testing::ElementsAre("missed ../key: 0 of 500 bytes in 12 minutes, NoResponse",
                           "missed ../key: 4 of 500 bytes in 0 minutes, Server",
                           "missed ../key: 6 of 500 bytes in 0 minutes, DataCorruption",
                           Engine::Fill("got ../key: {0} of 500 bytes in 0 minutes, None", whole.size())));
}

TEST_F(FeatureAssetsTest, WithoutABaseAddressNothingIsFetched) {
  SetBase("");
  Launch();
  const MemoryContextSource context = NewContext();
  EXPECT_FALSE(Await(LoadLevels(context)));
  EXPECT_THAT(console.Take(), HasSubstr("not a whole http or https address"));
}

TEST_F(FeatureAssetsTest, ASceneIsATemplateThatLivesWithItsContext) {
  Serve(BundleOf({{"Stage", "<Text name='downloaded'/>"}}));
  Launch([this](Engine::ContainerBuilder& builder) { builder.Replace<FeatureClasses>(shows); });
  player->Get<IFeatureAssetCatalog>().Register<Show>("a", "../key");
  MemoryContextSource context = NewContext();
  EXPECT_TRUE(Await(Loader().LoadAssetAsync<Show>(FeatureVariantReference<Show>("a"), context)));
  // The variant's only field is a reference to a scene, so loading the variant needs no bundle.
  // The scene load below is what fetches it.
  EXPECT_TRUE(backend.Calls(BundleRoute).empty());

  const auto scene = Await(
      Loader().LoadSceneAsync(FeatureAssetReference<Show>("a", "Stage"), LoadSceneMode::Additive, context));
  ASSERT_TRUE(scene) << console.Take();
  EXPECT_EQ(scene.Asset().Name(), "downloaded");
  // A weak handle, since an owning one would keep the scene alive and hide whether the context let
  // go of it.
  const auto object = scene.Asset().Weak();
  context.Release();
  player->Wait(6);
  EXPECT_TRUE(object.expired());
}

TEST(VariantAddressTest, IsSplitAtItsFirstHyphen) {
  // Leading hyphens are dropped, the run after the first word counts as one split, and the rest
  // keeps its own hyphen, all in lower case. Both halves must have text, so "levels" and "levels-"
  // are refused below.
  EXPECT_EQ(VariantAddress::Parse("--Levels--Spring-1"), VariantAddress("levels", "spring-1"));
  for (const char* text : {"", " ", "-", "levels", "levels-"}) {
    EXPECT_THROW(VariantAddress::Parse(text), std::invalid_argument) << text;
  }
}

}  // namespace
}  // namespace Tilvane
