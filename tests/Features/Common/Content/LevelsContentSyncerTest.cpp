#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Files.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Logging/LogManager.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {
namespace {

// A library of one level, which is known by its size, as JSON within JSON when a backend sends it.
std::string Library(const std::string& size) {
  return R"([{"uuid":"1","size":")" + size + R"(","cells":[{"word":"lemon"}]}])";
}
const std::string Map = R"(["1"])";

// Answers what the test has written down.
class Backend : public Velmora::IAuthorizedHttpRequestService {
 public:
  void Send(const std::string& library, const std::string& libraryHash = "new",
            const std::string& map = Map) {
    answer = Velmora::ToJson(Answer{{libraryHash, library}, {"order", map}});
  }

  std::string answer = "{}";
  bool isReachable = true;
  std::vector<std::string> requests;

 private:
  struct Text {
    std::string hash, value;
    RECORD_FIELDS(hash, value)
  };
  struct Answer {
    Text library, map;
    RECORD_FIELDS(library, map)
  };

  Engine::Task<Velmora::HttpResponse<std::string>> Post(std::string route, std::string content,
                                                        int) override {
    requests.push_back(route + " " + content);
    if (!isReachable) co_return {{}, Velmora::ErrorType::NoResponseError, "no network"};
    co_return {answer};
  }
};

struct Login : Velmora::NoBackendLogin {
  bool IsLoggedIn() const override { return true; }
};

// A device whose game ships "shipped EN", "shipped DE" and "alternative EN".
class LevelsContentSyncerTest : public testing::Test {
 protected:
  LevelsContentSyncerTest() {
    std::string entries;
    const auto ship = [&](const std::string& address, const std::string& text) {
      Engine::WriteFileSafely(device.path / "assets" / address, text);
      entries += address + '\t' + address + "\t0\n";
    };
    const auto container = [](const std::string& texts) {
      return R"({"LocalLevels":[{"LocaleId":"EN","LevelDataRef":")" + texts +
             R"(EN","LevelMapRef":"map"},{"LocaleId":"DE","LevelDataRef":"DE","LevelMapRef":"map"}]})";
    };
    ship("LevelsContainer", container(""));
    ship("LevelsContainerAlternative", container("alternative"));
    ship("EN", Library("shipped EN"));
    ship("DE", Library("shipped DE"));
    ship("alternativeEN", Library("alternative EN"));
    ship("map", Map);
    Engine::WriteFileSafely(device.path / "assets/catalog.txt", entries);
    configs->contentData.defaultContent = {{"levels", "order"}};
    Launch();
  }

  void Launch(const std::string& locale = "en") {
    LocalizationGlobal::UpdateLocale({locale});
    run.reset();
    run.emplace(*this);
  }

  std::string Play() { return run->levels.GetLevelData(1).size; }

  bool Update() {
    bool isCurrent = false;
    Engine::TaskScope work;
    work.Start([](auto& levels, bool& result) -> Engine::Task<> { result = co_await levels.TryUpdate(); }(
                                                  run->levels, isCurrent));
    while (!work.IsIdle()) run->loop.RunFrame(0.01);
    return isCurrent;
  }

  struct Choice : ILevelsChangeService {
    bool IsAlternative() const override { return isAlternative; }
    bool isAlternative = false;
  };

  struct Run {
    explicit Run(LevelsContentSyncerTest& test)
        : catalog((test.device.path / "assets").string()),
          data{test.device.path},
          cache(test.storage, data, loop),
          config{test.configs},
          remote(test.backend, config, connection, test.choice, logger),
          sources{catalog, cache, remote, test.choice, loop, logger},
          levels(sources) {}

    Engine::Loop loop;
    Engine::Catalog catalog;
    Velmora::DataFolder data;
    Velmora::ILogger& logger = Velmora::LogWrapperManager::GetLogger();
    ContentCache cache;
    Login login;
    Velmora::NoInternet internet;
    RemoteConnectionService connection{login, internet};
    ContentDataConfigProvider config;
    LevelsRemoteHandler remote;
    LevelsSources sources;
    DefaultLevelsContentSyncer levels;
  };

  TemporaryFolder device;
  MemoryStorage storage;
  FixedConfigs configs;
  Backend backend;
  Choice choice;
  std::optional<Run> run;
};

TEST_F(LevelsContentSyncerTest, GivesWhatTheGameShips) {
  EXPECT_EQ(Play(), "shipped EN");
  LocalizationGlobal::UpdateLocale({"de"});
  EXPECT_EQ(Play(), "shipped DE");
  LocalizationGlobal::UpdateLocale({"pl"});
  EXPECT_EQ(Play(), "shipped EN");
  choice.isAlternative = true;
  EXPECT_EQ(Play(), "alternative EN");
  EXPECT_THROW(EventsLevelsContentSyncer(run->sources).GetLevelData(1), std::runtime_error);
}

TEST_F(LevelsContentSyncerTest, GivesWhatTheBackendHasSentLast) {
  backend.Send(Library("first"), "h1");
  EXPECT_TRUE(Update());
  EXPECT_EQ(Play(), "first");
  Launch();
  EXPECT_EQ(Play(), "first");

  // It is told what is here, and has nothing newer.
  backend.answer = "{}";
  EXPECT_TRUE(Update());
  EXPECT_EQ(backend.requests.front(),
            R"(api/localization {"locale":"EN","platform":"android",)"
            R"("library":{"content_key":"levels","hash":""},"map":{"content_key":"order","hash":""}})");
  EXPECT_EQ(
      backend.requests.back(),
      R"(api/localization {"locale":"EN","platform":"android",)"
      R"("library":{"content_key":"levels","hash":"h1"},"map":{"content_key":"order","hash":"order"}})");
  configs->contentData.defaultContent = {{"other", "order"}};
  EXPECT_FALSE(Update());
  EXPECT_THAT(backend.requests.back(), testing::HasSubstr(R"({"content_key":"other","hash":""})"));

  Launch("de");
  EXPECT_EQ(Play(), "shipped DE");
  Launch("en");
  EXPECT_EQ(Play(), "first");
}

TEST_F(LevelsContentSyncerTest, KeepsWhatThereIsWhenTheBackendSendsNothingSound) {
  backend.Send(Library("old"));
  EXPECT_TRUE(Update());
  const struct {
    const char* fault;
    std::string library, map = Map, name = "levels";
  } cases[] = {{"a library that ends too early", Library("new").substr(0, 30)},
               {"a level without tiles", R"([{"uuid":"1"}])"},
               {"a map that is none", Library("new"), "order"},
               {"a map of another library", Library("new"), R"(["2"])"},
               {"a name that leads elsewhere", Library("new"), Map, "../../levels"}};
  for (const auto& [fault, library, map, name] : cases) {
    SCOPED_TRACE(fault);
    configs->contentData.defaultContent = {{name, "order"}};
    backend.Send(library, "new", map);
    EXPECT_FALSE(Update());
    EXPECT_EQ(Play(), "old");
    Launch();
    EXPECT_EQ(Play(), "old");
  }
  backend.isReachable = false;
  EXPECT_FALSE(Update());
  EXPECT_EQ(Play(), "old");
}

TEST_F(LevelsContentSyncerTest, WhatIsShippedStandsInForDamagedDownloads) {
  const auto library = device.path / "Content/levels_library.json";
  const std::function<void()> faults[] = {
      [&] { std::filesystem::remove(library); },
      [&] { Engine::WriteFile(library, ""); },
      [&] { Engine::WriteFile(library, "[{"); },
      [&] { Engine::WriteFile(library, R"([{"uuid":"1","cells":[{]}])"); },
      [&] { std::filesystem::remove(device.path / "Content/order_map.json"); },
      [&] { storage.texts["content_provider_save_key.sav"] = "{"; },
      [&] {
        std::string& record = storage.texts["content_provider_save_key.sav"];
        record.replace(record.find("levels"), 6, "/etc/passwd");
      }};
  for (const auto& damage : faults) {
    SCOPED_TRACE(&damage - faults);
    backend.Send(Library("sent"));
    EXPECT_TRUE(Update());
    damage();
    Launch();
    EXPECT_EQ(Play(), "shipped EN");
    backend.answer = "{}";
    EXPECT_FALSE(Update());
    EXPECT_THAT(backend.requests.back(), testing::HasSubstr(R"({"content_key":"levels","hash":""})"));
  }
}

TEST_F(LevelsContentSyncerTest, NothingIsLeftAfterClearing) {
  backend.Send(Library("sent"));
  EXPECT_TRUE(Update());
  run->cache.Clear();
  EXPECT_FALSE(std::filesystem::exists(device.path / "Content"));
  Update();  // one that has come too late
  Launch();
  EXPECT_EQ(Play(), "shipped EN");
}

}  // namespace
}  // namespace Tilvane
