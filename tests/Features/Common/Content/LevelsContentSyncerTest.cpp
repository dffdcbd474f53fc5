/*
 * Plays levels on a simulated device: a temporary folder holds the shipped assets and the
 * downloads, a storage in memory holds the records, and a scripted backend answers the requests.
 * The usual path is to set an answer with Send, call Update, and let Play name the library in use.
 * Launch builds a new Run over the same folder and storage, so a level that still plays afterwards
 * must come from what was stored or shipped. Log lines are collected by the console object and
 * compared as text.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Files.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Logging/LogManager.h"
#include "Support/ConsoleLines.h"
#include "Support/FixedConfigs.h"
#include "Support/IdleServices.h"
#include "Support/MemoryStorage.h"
#include "Support/SoundLevel.h"
#include "Support/TemporaryFolder.h"
#include "Support/UnreadableFile.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

// The name becomes the theme of the library's only level, and Play returns that theme. This is how
// a test can tell where a level came from.
std::string Library(const std::string& name) { return LibraryOf(SoundLevel(name)); }
// Names the one level that Library makes, so level number 1 is that level.
const std::string Map = R"(["1"])";
const std::string NothingNewer = R"({"library":{},"map":{}})";

// Answers what the test has written down.
class LevelBackend : public Velmora::IAuthorizedHttpRequestService {
 public:
  // Only prepares the answer; the private Send below is the one that serves a request. An empty
  // library or map means that this text is not sent again. The map's hash is "order" whatever its
  // text.
  void Send(const std::string& library, const std::string& libraryHash = "new",
            const std::string& map = Map) {
    answer = Velmora::ToJson(Answer{{libraryHash, library}, {"order", map}});
  }

  std::string answer = NothingNewer;
  bool isReachable = true;
  std::vector<std::string> requests;
  // Runs after a request has been recorded and before it is answered, so a test can change
  // something while the download is on its way.
  std::function<void()> onRequest = [] {};

 private:
  struct Text {
    std::string hash, value;
    RECORD_FIELDS(hash, value)
  };
  struct Answer {
    Text library, map;
    RECORD_FIELDS(library, map)
  };

  Engine::Task<Velmora::HttpResponse<std::string>> Send(BuildRequest build,
                                                        Velmora::BodyParser parse) override {
    const Velmora::RequestParams request = build().requestParams;
    requests.push_back(request.path + " " + request.content);
    onRequest();
    // Returns before the parser is called, so a failed request delivers no text at all.
    if (!isReachable) co_return {{}, Velmora::ErrorType::NoResponseError, "no network"};
    parse(R"({"data":)" + answer + "}");
    co_return {""};
  }
};

struct LoggedIn : NoBackendLogin {
  bool IsLoggedIn() const override { return true; }
};

// A device whose game ships "shipped EN", "shipped DE", "alternative EN" and the levels of one event, Kites.
class LevelsContentSyncerTest : public testing::Test {
 protected:
  LevelsContentSyncerTest() {
    std::string entries;
    // Writes a file and notes its catalog line. The catalog itself can be written only after the
    // last call, when the entries are complete.
    const auto ship = [&](const std::string& address, const std::string& text) {
      Engine::WriteFileSafely(device.path / "assets" / address, text);
      entries += address + '\t' + address + "\t0\n";
    };
    // The prefix applies to the English library alone: "alternative" gives "alternativeEN", and an
    // empty prefix gives "EN". The German entry is the same in both containers.
    const auto container = [](const std::string& texts) {
      return R"({"LocalLevels":[{"LocaleId":"EN","LevelDataRef":")" + texts +
             R"(EN","LevelMapRef":"map"},{"LocaleId":"DE","LevelDataRef":"DE","LevelMapRef":"map"}]})";
    };
    ship("LevelsContainer", container(""));
    ship("LevelsContainerAlternative", container("alternative"));
    ship("EventsLevelsContainer",
         R"({"LocalLevels":[{"LocaleId":"EN","Theme":"Kites","LevelDataRef":"EN","LevelMapRef":"map"}]})");
    ship("EN", Library("shipped EN"));
    ship("DE", Library("shipped DE"));
    ship("alternativeEN", Library("alternative EN"));
    ship("map", Map);
    Engine::WriteFileSafely(device.path / "assets/catalog.txt", entries);
    configs->contentData.defaultContent = {{"levels", "order"}};
    configs->contentData.defaultContentAlternative = {{"larger", "order"}};
    configs->contentData.eventContent = {{"events", "order"}};
    // Must come last, because a Run opens the catalog that was written above.
    Launch();
  }

  // Ends the current game and starts another one. Whatever the old Run had only in memory is lost,
  // while the folder, the storage, the configuration, the backend and the chosen board size carry
  // over.
  void Launch(const std::string& locale = "en") {
    LocalizationGlobal::UpdateLocale({locale});
    run.reset();
    run.emplace(*this);
  }

  std::string Play() { return run->levels.GetLevelData(1).themeName; }

  bool Update() { return Update(run->levels); }
  bool Update(LevelsContentSyncer& levels) {
    bool isCurrent = false;
    Engine::TaskScope work;
    // The lambda captures nothing and gets all it needs as arguments. The coroutine outlives this
    // statement and the temporary lambda with it; captures would be gone by the time it resumes,
    // whereas parameters live in its own frame.
    work.Start([](auto& syncer, bool& result) -> Engine::Task<> { result = co_await syncer.TryUpdate(); }(
                                                  levels, isCurrent));
    while (!work.IsIdle()) run->loop.RunFrame(0.01);
    return isCurrent;
  }

  // Lives outside the Run, so a test can change the board size during a game and the choice
  // survives Launch.
  struct Choice : LevelsChangeServiceNull {
    bool IsAlternative() const override { return isAlternative; }
    bool isAlternative = false;
  };

  struct Run {
    explicit Run(LevelsContentSyncerTest& test)
        : catalog((test.device.path / "assets").string()),
          data{test.device.path},
          cache(test.storage, data, loop, logger),
          config{test.configs},
          remote(test.backend, requestBuilder, config, connection, test.choice, logger),
          builtin(catalog, test.choice, logger),
          sources{builtin, cache, remote, loop, logger},
          levels(sources) {}

    // Members are built in the order of their declaration, whatever the order of the initialiser
    // list. Each one here takes references to earlier ones, for example the cache to the loop and
    // the logger, and the levels to the sources. Moving one up would pass on something not yet
    // built.
    Engine::Loop loop;
    Engine::Catalog catalog;
    Velmora::DataFolder data;
    Velmora::ILogger& logger = Velmora::LogManager::GetLogger();  // writes warnings too
    ContentCache cache;
    LoggedIn login;
    struct : Velmora::IInternetReachabilityProvider {
      bool IsReachable() const override { return false; }
    } internet;
    RemoteConnectionService connection{login, internet};
    ContentDataConfigProvider config;
    Velmora::AuthorizedRequestBuilder requestBuilder{
        {{{Velmora::Environment::Production, "server", ""}}, "game"}, loop};
    LevelsRemoteHandler remote;
    LevelsBuiltinHandler builtin;
    LevelsSources sources;
    DefaultLevelsContentSyncer levels;
  };

  TemporaryFolder device;
  struct : MemoryStorage {
    // Keeps a copy of what has been flushed. A test imitates a crash by putting this copy back in
    // place of the current texts.
    void Flush() override { flushed = texts; }
    std::map<std::string, std::string> flushed;  // what a crash leaves
  } storage;
  FixedConfigs configs;
  LevelBackend backend;
  Choice choice;
  ConsoleLines console;
  std::optional<Run> run;
};

TEST_F(LevelsContentSyncerTest, GivesWhatTheGameShips) {
  EXPECT_EQ(Play(), "shipped EN");
  // The language changes within the same Run, so the levels have to follow without a new start.
  LocalizationGlobal::UpdateLocale({"de"});
  EXPECT_EQ(Play(), "shipped DE");
  LocalizationGlobal::UpdateLocale({"pl"});
  // Nothing is shipped in Polish. The level that is given instead must carry its real locale, EN.
  EXPECT_EQ(run->levels.GetLevelData(1).locale, "EN");
  EXPECT_EQ(Play(), "shipped EN");
  choice.isAlternative = true;
  EXPECT_EQ(Play(), "alternative EN");
  // No event has been selected here, and then asking for a level throws.
  EXPECT_THROW(EventsLevelsContentSyncer(run->sources).GetLevelData(1), std::runtime_error);
}

TEST_F(LevelsContentSyncerTest, GivesWhatTheBackendHasSentLast) {
  backend.Send(Library("first"), "h1");
  EXPECT_TRUE(Update());
  EXPECT_EQ(Play(), "first");
  // A new Run has nothing in memory, so "first" can now come only from the stored copy.
  Launch();
  EXPECT_EQ(Play(), "first");

  // It is told what is here, and has nothing newer.
  backend.answer = NothingNewer;
  EXPECT_TRUE(Update());
  // Nothing was stored at the first request, so both hashes are empty. The last request carries h1
  // and order, the hashes that came with the stored texts.
  EXPECT_THAT(
      backend.requests.front(),
      AllOf(StartsWith("server/game/api/localization "),
            HasSubstr(
                R"("locale":"EN","platform":"android",)"
                R"("library":{"content_key":"levels","hash":""},"map":{"content_key":"order","hash":""}})")));
  EXPECT_THAT(
      backend.requests.back(),
      AllOf(
          StartsWith("server/game/api/localization "),
          HasSubstr(
              R"("locale":"EN","platform":"android",)"
              R"("library":{"content_key":"levels","hash":"h1"},"map":{"content_key":"order","hash":"order"}})")));
  // Nothing is stored under the new key, so its hash is empty. The backend sends nothing either,
  // and the update must not count as current.
  configs->contentData.defaultContent = {{"other", "order"}};
  EXPECT_FALSE(Update());
  EXPECT_THAT(backend.requests.back(), HasSubstr(R"({"content_key":"other","hash":""})"));

  // The stored English levels are not played in German, but they are not thrown away: they are
  // back after the next start in English.
  Launch("de");
  EXPECT_EQ(Play(), "shipped DE");
  Launch("en");
  EXPECT_EQ(Play(), "first");
}

TEST_F(LevelsContentSyncerTest, ATextThatIsNotSentAgainIsTakenFromTheStoredCopy) {
  backend.Send(Library("old"), "h1");
  EXPECT_TRUE(Update());
  // Only the library is sent, and the map comes from the stored copy. The next answer does the
  // reverse, and its map names the level twice, which gives a count of 2.
  backend.Send(Library("corrected"), "h2", "");
  EXPECT_TRUE(Update());
  EXPECT_EQ(Play(), "corrected");
  backend.Send("", "h2", R"(["1","1"])");
  EXPECT_TRUE(Update());
  Launch();
  EXPECT_EQ(Play(), "corrected");
  EXPECT_EQ(run->levels.LevelsCount(), 2);

  configs->contentData.defaultContent = {{"levels", "newOrder"}};  // of which there is no copy
  backend.Send(Library("without a map"), "h3", "");
  // A new library can't be used without its map. It must not be joined with the map of the old
  // key, so the previous pair stays in use.
  EXPECT_FALSE(Update());
  EXPECT_THAT(console.Take(), HasSubstr("Failed to update content"));
  EXPECT_EQ(Play(), "corrected");
}

TEST_F(LevelsContentSyncerTest, ACopyInAnotherLanguageIsNotToldToTheBackend) {
  backend.Send(Library("english"), "h1");
  EXPECT_TRUE(Update());
  LocalizationGlobal::UpdateLocale({"de"});
  // The hash is the same as that of the English library. Had the request mentioned h1, a backend
  // could answer that there is nothing newer, and English levels would remain.
  backend.Send(Library("german"), "h1");
  EXPECT_TRUE(Update());
  EXPECT_THAT(backend.requests.back(), HasSubstr(R"({"content_key":"levels","hash":""})"));
  EXPECT_EQ(Play(), "german");
}

TEST_F(LevelsContentSyncerTest, LevelsForTheOtherBoardSizeAreNotPlayed) {
  choice.isAlternative = true;
  backend.Send(Library("larger"));
  EXPECT_TRUE(Update());
  EXPECT_EQ(Play(), "larger");
  // The download belongs to the larger board, so the smaller one falls back to what is shipped.
  // Switching back makes the download playable again without a new request.
  choice.isAlternative = false;
  EXPECT_EQ(Play(), "shipped EN");
  choice.isAlternative = true;
  EXPECT_EQ(Play(), "larger");

  // The player changes the size while levels are on their way.
  choice.isAlternative = false;
  // The size changes between the request and its answer. The levels that arrive belong to the
  // board that was left, so the update fails and the earlier download is played.
  backend.onRequest = [this] { choice.isAlternative = true; };
  backend.Send(Library("smaller"));
  EXPECT_FALSE(Update());
  EXPECT_EQ(Play(), "larger");
}

TEST_F(LevelsContentSyncerTest, TheSelectedEventIsPlayedWhicheverWasSentLast) {
  EventsLevelsContentSyncer events(run->sources);
  const auto play = [&](const char* event) {
    events.SelectEvent(event);
    return events.GetLevelData(1);
  };
  backend.Send(Library("27_Reef"));
  EXPECT_TRUE(Update(events));
  EXPECT_EQ(play("27_Reef").themeName, "27_Reef");
  // These levels are the shipped ones, whose library carries the theme "shipped EN". The theme
  // given out must be the name of the selected event instead.
  EXPECT_EQ(play("27_Kites").themeName, "27_Kites");
  EXPECT_EQ(play("27_Snow").themeName, "27_Reef");  // there are none
  EXPECT_EQ(play("27_Reef").themeName, "27_Reef");
  // The event now has a download as well, which arrives after the shipped levels have been played.
  backend.Send(Library("27_Kites"), "newer");
  EXPECT_TRUE(Update(events));
  EXPECT_EQ(play("27_Kites").themeName, "27_Kites");
  EXPECT_FALSE(play("27_Kites").locale.empty());
}

TEST_F(LevelsContentSyncerTest, AReadErrorThatPassesCostsNoDownload) {
  backend.Send(Library("sent"));
  EXPECT_TRUE(Update());
  {
    // The file can't be read while this object exists. The game falls back to the shipped levels
    // but must keep the copy and its record.
    const UnreadableFile error(device.path / "Content/levels_library.json");
    Launch();
    EXPECT_EQ(Play(), "shipped EN");
  }
  // No update has run in between, so "sent" proves that the stored copy survived the error.
  Launch();
  EXPECT_EQ(Play(), "sent");
}

TEST_F(LevelsContentSyncerTest, KeepsWhatThereIsWhenTheBackendSendsNothingSound) {
  backend.Send(Library("old"));
  EXPECT_TRUE(Update());
  // Each case changes one thing and takes the sound map and the usual key for the rest.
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
    // Checked twice: now for the levels in use, and after a new start for the files and the record
    // on the device.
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
  // Each entry damages one part of a stored download: the library file, the map file or the record
  // that names them.
  const std::function<void()> faults[] = {
      [&] { std::filesystem::remove(library); },
      [&] { Engine::WriteFile(library, ""); },
      [&] { Engine::WriteFile(library, "[{"); },
      [&] { Engine::WriteFile(library, R"([{"uuid":"1","cells":[{]}])"); },
      [&] { std::filesystem::remove(device.path / "Content/order_map.json"); },
      [&] { storage.texts["content_provider_save_key.sav"] = "{"; },
      [&] {
        std::string& record = storage.texts["content_provider_save_key.sav"];
        // The record now points to a file outside the content folder, and nothing may be loaded
        // through it.
        record.replace(record.find("levels"), 6, "/etc/passwd");
      }};
  for (const auto& damage : faults) {
    SCOPED_TRACE(&damage - faults);
    // Every round stores a sound download first, since the one before has left a damaged one.
    backend.Send(Library("sent"));
    EXPECT_TRUE(Update());
    damage();
    Launch();
    EXPECT_EQ(Play(), "shipped EN");
    backend.answer = NothingNewer;
    EXPECT_FALSE(Update());
    // The hash must be empty again. If the damaged copy were still reported, the backend would go
    // on answering that there is nothing newer, and the download would never be replaced.
    EXPECT_THAT(backend.requests.back(), HasSubstr(R"({"content_key":"levels","hash":""})"));
  }
}

TEST_F(LevelsContentSyncerTest, NothingIsLeftAfterClearing) {
  backend.Send(Library("sent"));
  EXPECT_TRUE(Update());
  run->cache.Clear();
  EXPECT_FALSE(std::filesystem::exists(device.path / "Content"));
  Update();  // one that has come too late
  // Clearing lasts for the rest of this Run: an update that ends later may not create the folder
  // again.
  EXPECT_FALSE(std::filesystem::exists(device.path / "Content"));
  Launch();
  EXPECT_EQ(Play(), "shipped EN");
}

TEST_F(LevelsContentSyncerTest, ClearingDuringADownloadLeavesNothing) {
  backend.Send(Library("sent"));
  Engine::TaskScope work;
  work.Start([](auto& levels) -> Engine::Task<> { co_await levels.TryUpdate(); }(run->levels));
  while (!std::filesystem::exists(device.path / "Content")) run->loop.RunFrame(0.01);
  // The folder appears once storing has begun, so this clears in the middle of an update. What is
  // left of the update must not bring the files back.
  run->cache.Clear();
  while (!work.IsIdle()) run->loop.RunFrame(0.01);
  EXPECT_FALSE(std::filesystem::exists(device.path / "Content"));
  EXPECT_EQ(Play(), "shipped EN");
}

TEST_F(LevelsContentSyncerTest, AnUnsoundLevelIsNeitherStoredNorPlayed) {
  // Each entry breaks one rule of a level that is otherwise sound, so a refusal can be traced to
  // that rule.
  const std::pair<const char*, void (*)(LevelInfo&)> faults[] = {
      {"an unknown size", [](LevelInfo& level) { level.size = "8x6"; }},
      {"the name of a picture board as size", [](LevelInfo& level) { level.size = "6x4PL"; }},
      {"rows too short for the size", [](LevelInfo& level) { level.size = "7x5"; }},
      {"a category that fills no row", [](LevelInfo& level) { level.cells[0].category = "Tools"; }},
      {"more categories than rows", [](LevelInfo& level) { level.categories = 2; }},
      {"an order that lacks a tile", [](LevelInfo& level) { level.sequences[0].data.pop_back(); }},
      {"an order with a tile twice", [](LevelInfo& level) { level.sequences[0].data[0] = 0; }},
      {"an order beyond the cells", [](LevelInfo& level) { level.sequences[0].data[0] = 6; }}};
  for (const auto& [fault, damage] : faults) {
    SCOPED_TRACE(fault);
    LevelInfo level = SoundLevel("unsound");
    damage(level);
    // A sound download comes first, so that there is something to keep when the next one is
    // refused.
    backend.Send(Library("old"));
    EXPECT_TRUE(Update());
    backend.Send(LibraryOf(level));
    EXPECT_FALSE(Update());
    EXPECT_EQ(Play(), "old");

    // Puts the level straight into the stored file, past the check made on downloads. Reading has
    // to refuse it as well.
    Engine::WriteFile(device.path / "Content/levels_library.json", LibraryOf(level));
    Launch();
    EXPECT_EQ(Play(), "shipped EN");
  }
}

TEST_F(LevelsContentSyncerTest, AFailedWriteKeepsThePreviousDownload) {
  backend.Send(Library("old"));
  EXPECT_TRUE(Update());
  std::filesystem::create_directories(device.path / "Content/blocked_map.json");
  // The library can be written; the map can't be created, or can't be given its name.
  for (const std::string& map : {std::string(300, 'm'), std::string("blocked")}) {
    configs->contentData.defaultContent = {{"levels", map}};
    backend.Send(Library("new"));
    EXPECT_FALSE(Update());
    Launch();
    EXPECT_EQ(Play(), "old");
    // The three entries are the old library, the old map and the blocking folder. Anything more
    // would be a leftover of the failed write.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(device.path / "Content"), {}), 3);
  }
}

TEST_F(LevelsContentSyncerTest, ACrashWhileStoringDoesNotPairTheNewLibraryWithTheOldMap) {
  backend.Send(Library("old"));
  EXPECT_TRUE(Update());
  storage.Flush();
  // Only the map gets a new key. The new library therefore replaces the old file of the same name,
  // while the old map stays beside the new one.
  configs->contentData.defaultContent = {{"levels", "newOrder"}};
  backend.Send(Library("new"));
  EXPECT_TRUE(Update());
  // The storage falls back to its last flush, but the files stay as the second update left them. A
  // record of the first update would then name the new library together with the old map, and this
  // pair must be refused.
  storage.texts = storage.flushed;
  Launch();
  EXPECT_EQ(Play(), "shipped EN");
}

TEST_F(LevelsContentSyncerTest, AReplyWithoutLibraryOrMapIsALoggedFailure) {
  backend.Send(Library("old"));
  EXPECT_TRUE(Update());
  // A part that is absent or null differs from an empty one: empty objects for both are the valid
  // answer that there is nothing newer.
  for (const char* answer : {"{}", R"({"library":{}})", R"({"library":null,"map":{}})"}) {
    backend.answer = answer;
    EXPECT_FALSE(Update()) << answer;
    EXPECT_THAT(console.Take(), HasSubstr("lacks the library or the map")) << answer;
    EXPECT_EQ(Play(), "old");
  }
}

TEST_F(LevelsContentSyncerTest, LogsTextsThatAreMissingOrDropped) {
  // The locale is set by a new start, so the lines also cover the loading of the stored copy.
  const auto logOfPlaying = [&](const char* locale) {
    Launch(locale);
    Play();
    return console.Take();
  };
  // The map names two levels and the library has one. The update still succeeds, and the missing
  // level is only logged, together with both counts.
  backend.Send(Library("sent"), "new", R"(["1","2"])");
  EXPECT_TRUE(Update());
  EXPECT_THAT(logOfPlaying("en"), AllOf(HasSubstr("Level with id 2 not found in library"),
                                        HasSubstr("library.Length: 1, map.Length: 2")));
  // Two sources fail in turn: the stored copy is in English, and nothing is shipped in Polish.
  // Each leaves its own line.
  EXPECT_THAT(
      logOfPlaying("pl"),
      AllOf(HasSubstr("LevelsContentSyncer-Default levels validation failed because of locales EN-PL"),
            HasSubstr("LevelsBuiltinHandler Failed to load levels for locale: PL")));
  const auto map = device.path / "Content/order_map.json";
  std::filesystem::remove(map);
  EXPECT_THAT(logOfPlaying("en"), HasSubstr("Failed to load from local storage: " + map.string()));

  // The fixture ships no container for daily levels. Asking for their number gives 0 and two log
  // lines rather than an exception.
  EXPECT_EQ(DailyLevelsContentSyncer(run->sources).LevelsCount(), 0);
  EXPECT_THAT(console.Take(), AllOf(HasSubstr("Failed to load from addressable: DailyLevelsContainer"),
                                    HasSubstr("failed fully, returning null, DailyLevelsContainer")));
}

}  // namespace
}  // namespace Tilvane
