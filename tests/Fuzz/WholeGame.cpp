// Damages one saved file or the replies of one route, launches the whole game and lets a hostile player at
// it. The game must not crash or leak, and the menu must stay in reach. Each seed is printed with its damage.
// For longer: FUZZ_SEED=100 FUZZ_RUNS=2000 build/test/tests/WholeGameFuzz
// FUZZ_VICTIM=user_data keeps to the files and routes with that in their name.
// With --extremes it tries every number of a save instead, which takes some twenty minutes: ExtremeNumbers.h.

#include <fstream>
#include <iostream>
#include <thread>

#include "Engine/Core/Files.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/DynamicAssets/LevelsDynamicAsset.h"
#include "Features/Economy/Ads/AdsDataRepository.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Settings/PlayerDataStores.h"
#include "Fuzz/Damage.h"
#include "Fuzz/ExtremeNumbers.h"
#include "Modules/Ads/AdsSettings.h"
#include "Modules/Ads/Floors/DynamicFloorApiService.h"
#include "Modules/AssetService/AssetServiceRecords.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Consent/ConsentCleanerService.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/FeatureAssets/FeatureReferences.h"
#include "Platform/CrashReporter.h"
#include "Support/ConfiguredText.h"
#include "Support/Environment.h"
#include "Support/HostilePlayer.h"
#include "Support/TestBundles.h"
#include "Support/TestLevels.h"

namespace Tilvane {
namespace {

namespace fs = std::filesystem;
using namespace Velmora;

constexpr const char* Date = "2026-11-12 21:30";  // the last day of a quest, and the eve of a race
constexpr std::size_t Stride = 101;  // through the victims, so that a short run meets both files and routes

[[noreturn]] void Fail(const std::string& why) {
  std::cerr << why << std::endl;
  std::abort();
}

const char* WantedVictim() {
  const char* wanted = std::getenv("FUZZ_VICTIM");
  return wanted ? wanted : "";
}

class World {
 public:
  // Plays until every kind of file exists and every route has been called.
  World() {
    Serve();
    _player.emplace(
        60,
        PlayerSetup{.date = Date, .isOnline = true, .backend = &_backend, .install = [this](auto& builder) {
                      builder.template Replace<AssetHost>(_host);
                    }});
    _player->Play(FromEnvironment("FUZZ_PAST", 100));
    Recover();
    _player->Launch();
    CallRareRoutes();
    Await([] { return false; });  // caches are written in the background
    WriteRareFiles();
    const auto stores = _player->TheGame().Services().Create<PlayerDataStores>()->stores;
    _player->Close();

    for (const auto& entry : fs::recursive_directory_iterator(_player->DataFolder())) {
      const fs::path extension = entry.path().extension();
      if (!entry.is_regular_file() || extension == ".log" || extension == ".bak" || extension == ".lock")
        continue;
      _files[entry.path().lexically_relative(_player->DataFolder())] = *Engine::ReadFile(entry);
    }
    for (const auto& store : stores)
      std::ranges::for_each(store.files, std::bind_front(&World::RequireFile, this));
    ChooseVictims();
  }

  void Try(int seed) {
    const std::string& victim = _victims[seed * Stride % _victims.size()];
    std::cerr << "FUZZ_SEED=" << seed << ' ' << victim << std::endl;
    const auto damage = [seed](const std::string& bytes) {
      std::string story;
      std::string damaged = Damaged(bytes, seed, story);
      std::cerr << "  damage:" + story + "\n";
      return damaged;
    };

    // Content that the device has is not sent again, and a cached file must not be mended by the server.
    const bool isFile = _files.contains(victim);
    fs::remove_all(_player->DataFolder());
    for (const auto& [name, bytes] : _files) {
      if (!isFile && (name.contains("ontent") || name.starts_with("asset"))) continue;
      const fs::path path = _player->DataFolder() / name;
      fs::create_directories(path.parent_path());
      std::ofstream(path, std::ios::binary) << (name == victim ? damage(bytes) : bytes);
    }
    Recover();
    if (isFile && seed % 3 > 0) _backend.Misbehave(LocalBackend::Fault::ServerError);
    _backend.Tamper([=](const LocalBackend::Call& call, LocalBackend::Reply& reply) {
      if (call.route == victim) reply.body = damage(reply.body);
    });

    _player->SetDate(Date);
    _player->StartOver(seed);
    CallRareRoutes();
    _player->Play(FromEnvironment("FUZZ_TOUCHES", 25));
    // A configuration may demand an update, which locks the game.
    if (!_player->GoToMenu() && !victim.contains("config")) {
      const std::string picture = testing::TempDir() + "fuzz-" + std::to_string(seed) + ".png";
      _player->Shot(picture);
      Fail("The menu is out of reach. " + _player->LastActions() + "\nSee " + picture);
    }
    _player->Close();
  }

 private:
  void Serve() {
    const auto serveFile = [this](const std::string& route, const Engine::Bundle::Items& items) {
      _backend.SetRoute(route, LocalBackend::Access::Open, [bundle = BundleOf(items)](const auto&) {
        return LocalBackend::Reply{200, bundle, "application/octet-stream"};
      });
    };
    serveFile("tilvanes/android/EN/pack.bundle", {{"quince", Png(16)}});
    serveFile("tilvanes/v2/spring.bundle",
              {{"catalog", R"({"assets":[{"fieldName":"LevelsConfig","asset":"levels"}]})"},
               {"levels", R"({"levels":[{"size":"6x4","cells":[{"word":"Quince","sprite":"quince"}]}]})"},
               {"quince", Png(16)}});
    _backend.SetRoute(AssetServiceRoute, LocalBackend::Access::Player, [](const auto&) {
      const AssetMetadata record{.hash = "hash", .key = "key", .path = "spring.bundle"};
      return LocalBackend::Data(R"({"errors":[],"assets":[)" + ToJson(record) + "]}");
    });
    _backend.SetLevels("levels", ToJson(std::vector{TestLevels::AllKinds().front().level}),
                       ToJson(std::vector<std::string>(100, "level")));

    // The whole configuration, so that every value of it can be damaged.
    BuiltInConfigs shipped;
    FromJson(Engine::Catalog(ShippedAssets()).ReadText("DefaultRemoteConfigs"), shipped);
    Config::RemoteConfigs& configs = shipped.remoteConfigs;
    configs.contentData.iconsContent.push_back("pack");
    configs.remoteUri.assetsUrl = _backend.UrlOf("");
    configs.adsFloor.activateFloorLogic = true;
    configs.adsFloor.interstitialFloorType = FloorType::Dynamic;
    configs.adsFloor.rewardedFloorType = FloorType::DynamicV3;
    _backend.SetConfigs(ToJson(configs));
  }

  void Recover() {
    _backend.Tamper({});
    _backend.Misbehave(LocalBackend::Fault::None);
    _player->SetOnline(true);
  }

  void CallRareRoutes() {
    Await([this] { return !_player->Buttons().empty(); });
    _backend.ExpireAccessToken();
    Engine::TaskScope calls;
    calls.Start(_player->Get<IContentProvider>().RequestContentUpdateAsync(false, true));
    calls.Start(AskForDeletion());
    calls.Start(LoadFeatureAsset());
    calls.Start(AskForFloor());
    Await([&] { return calls.IsIdle(); });
  }

  Engine::Task<> AskForDeletion() { co_await _player->Get<ConsentCleanerService>().CleanGdprData(); }

  Engine::Task<> AskForFloor() {
    const AdsSettings settings{.apiRoute = "api/ads/floor"};
    DynamicFloorApiService floors(_player->Get<IAuthorizedHttpRequestService>(),
                                  _player->Get<AuthorizedRequestBuilder>(), settings,
                                  _player->TheGame().Loop());
    co_await floors.RequestFloor({});
  }

  Engine::Task<> LoadFeatureAsset() {
    _player->Get<IFeatureAssetCatalog>().Register<LevelsDynamicAsset>("spring", "key");
    MemoryContextSource context =
        _player->Get<IMemoryContextRoot>().MemoryContext().CreateChildContextSource();
    co_await _player->Get<IAssetsLoaderService>().LoadAssetAsync<LevelsConfig>(
        FeatureAssetReference<LevelsDynamicAsset>("spring", "LevelsConfig"), context);
  }

  // Gives up silently: with a damaged reply it may never happen.
  void Await(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 200 && !condition(); ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the workers
      _player->TheGame().Loop().RunFrame(0.1);
    }
  }

  void WriteRareFiles() {
    _player->Get<AdsDataRepository>().Save();
    _player->Get<SpecialOfferDataProvider>().SavedData();
    _player->Get<SpecialOfferDataProvider>().SaveData();
    _player->Get<DoubleSidedTileService>().CompleteTutorial();
    _player->Get<Trivia::TriviaProgressDataProvider>().SetTutorialShownAndSave();
    // Events stay in their files while the server fails.
    _backend.Misbehave(LocalBackend::Fault::ServerError);
    _player->Get<IAnalyticsService>().SendEvent("g_unsent", {{"level_num", 60}}, AnalyticsType::InHouse);
  }

  // A new file that "delete my data" knows is fuzzed too, or else the target fails. Crash reports are never
  // read.
  void RequireFile(const std::string& name) const {
    if (name == Velmora::CrashReporter::Folder) return;
    const auto isIt = [&](const auto& file) { return file.first.starts_with(name); };
    if (std::ranges::none_of(_files, isIt)) Fail("Nothing has written " + name + ".");
  }

  void ChooseVictims() {
    std::set<std::string> names(std::views::keys(_files).begin(), std::views::keys(_files).end());
    for (const auto& call : _backend.Calls()) names.insert(call.route);
    for (const std::string& name : names) {
      if (!name.contains(WantedVictim())) continue;
      std::cerr << "Victim: " << name << '\n';
      // These two hold most of what can go wrong.
      _victims.insert(_victims.end(), name == "user_data.sav" || name == "api/configuration" ? 8 : 1, name);
    }
    if (_victims.empty()) Fail("No file or route has that name.");
  }

  LocalBackend _backend;
  AssetHost _host{_backend.UrlOf("")};
  std::optional<HostilePlayer> _player;
  std::map<std::string, std::string> _files;  // by their path in the data folder
  std::vector<std::string> _victims;
};

}  // namespace
}  // namespace Tilvane

// A count from a damaged file must not take the machine's memory.
// NOLINTNEXTLINE(bugprone-reserved-identifier): the sanitizer looks for this name
extern "C" const char* __asan_default_options() { return "hard_rss_limit_mb=2000"; }

int main(int count, char** arguments) {
  const int first = FromEnvironment("FUZZ_SEED", 1);
  if (count > 1 && arguments[1] == std::string_view("--extremes"))
    return TryExtremeNumbers(first, FromEnvironment("FUZZ_RUNS", INT_MAX), Tilvane::WantedVictim()) ? 0 : 1;
  Tilvane::World world;
  const int runs = FromEnvironment("FUZZ_RUNS", 6);
  for (int seed = first; seed < first + runs; ++seed) world.Try(seed);
}
