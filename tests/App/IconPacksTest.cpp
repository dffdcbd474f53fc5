/*
 * Checks how picture packs named in the remote config are downloaded, stored in the data folder,
 * listed in the saved record and shown. A local backend serves both the config and the packs. A
 * test usually calls Configure to name the packs, Update to fetch them and RestartOffline to see
 * what survives on disk alone. Between these steps it damages the host, the disk or the stored
 * files, and then checks that the pictures, the record, the files and the download events agree.
 */
#include <gmock/gmock.h>
#include <thread>

#include "Engine/Core/Files.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Content/IconsContentSyncer.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"
#include "Support/ConsoleLines.h"
#include "Support/FullDisk.h"
#include "Support/LevelPlayer.h"
#include "Support/Shots.h"
#include "Support/SoundLevel.h"
#include "Support/Started.h"
#include "Support/TestBundles.h"
#include "Support/UnreadableFile.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::MatchesRegex;
using Transfer = LocalHttpServer::Transfer;
using Names = std::vector<std::string>;
namespace fs = std::filesystem;

// The local backend is the asset host too. Pack "old" has the picture "of-old", and so on.
class IconPacksTest : public testing::Test {
 protected:
  // The packs are served before the player starts. The game gets the fixture's own host object, so
  // a test can change host.url while the game runs.
  IconPacksTest() {
    for (const char* name : {"old", "new", "other"}) Serve(name, Whole(name));
    player.emplace(1, PlayerSetup{.isOnline = true, .backend = &backend, .install = [this](auto& builder) {
                                    builder.template Replace<AssetHost>(host);
                                  }});
  }

  static std::string Whole(const std::string& name) { return BundleOf({{"of-" + name, Png(16)}}); }
  static std::string Route(const std::string& name) { return "tilvanes/android/EN/" + name + ".bundle"; }
  // Serving a name again replaces its earlier route, which is how tests break a pack and mend it.
  // The handler keeps copies of its arguments.
  void Serve(const std::string& name, std::string body, int status = 200,
             Transfer transfer = Transfer::Whole) {
    backend.SetRoute(Route(name), LocalBackend::Access::Open, [=](const auto&) {
      return LocalBackend::Reply{status, body, "application/octet-stream", {}, transfer};
    });
  }
  std::size_t Downloads(const std::string& name) { return backend.Calls(Route(name)).size(); }

  // For the pack "old" the config reads
  // {"contentData":{"iconsContent":["old"]},"techAnalyticsConfig":{"isAssetDownloadAnalyticsEnabled":true}}.
  // It is in place before the login and the fetch, and the call returns when the fetch is done.
  void Configure(const Names& packs, bool isReported = true) {
    backend.SetConfigs(R"({"contentData":{"iconsContent":)" + Velmora::ToJson(packs) +
                       R"(},"techAnalyticsConfig":{"isAssetDownloadAnalyticsEnabled":)" +
                       Velmora::ToJson(isReported) + "}}");
    GoOnline();
    const Started fetch(player->Get<Velmora::IRemoteSegmentationInitialization>().Fetch({}));
    player->WaitUntil([&] { return fetch.IsDone(); });
  }
  void GoOnline() {
    player->SetOnline(true);
    const Started login(player->Get<RemoteConnectionService>().TryAuthorize());
    player->WaitUntil([&] { return player->Get<Velmora::IBackendLogin>().IsLoggedIn(); }, 30);
  }
  void Update() {
    GoOnline();
    Engine::TaskScope update;
    update.Start(player->Get<IContentProvider>().RequestContentUpdateAsync(false, true));
    // Downloads and file work go on in real time, so each check sleeps a little. With a silent
    // host, frames of half a second bring a two-minute timeout near in about 240 rounds.
    const auto isDone = [&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the workers
      // A silent host is waited for in long frames.
      if (backend.FaultOf(Route("new")) == LocalBackend::Fault::Silent)
        player->TheGame().Loop().RunFrame(0.5);
      return update.IsIdle();
    };
    player->WaitUntil(isDone, 600);
  }
  // Without a network nothing can be fetched, so what shows after this comes from the disk.
  void RestartOffline() {
    player->SetOnline(false);
    player->LaunchToMenu();
  }

  // Any picture can be asked for, and the width tells whether it is there: a loaded one comes in
  // the 8 by 8 size requested. Get must not return null even for a missing picture, as its result
  // is used at once.
  bool Shows(const std::string& pack) {
    return player->TheGame().Scene().Resources().pictures.Get("pictures/of-" + pack, 8, 8)->width == 8;
  }
  // This is the live data, not a copy. Changes made here reach the disk through ContentCache's
  // Save.
  ContentSaveData& Record() { return player->Get<ContentCache>().Data(); }
  fs::path File(const std::string& name) { return player->DataFolder() / "Content" / name; }

  ConsoleLines console;
  LocalBackend backend;
  AssetHost host{backend.UrlOf("")};
  // Declared last and so destroyed first, while the backend and the host that it uses still exist.
  std::optional<LevelPlayer> player;
};

TEST_F(IconPacksTest, APackComesOnceAndStays) {
  // The first two names are in the config but must not be requested, as the last check shows. The
  // doubled "old" must be loaded once.
  Configure({"categoryicons013", "picturelevelicons001", "old", "old"});
  Update();
  EXPECT_TRUE(Shows("old"));
  EXPECT_THAT(
      player->Events().Of("asset_download_result"),
      ElementsAre(MatchesRegex("is_successful=true asset_size=" + std::to_string(Whole("old").size()) +
                               " download_time=[0-9]+ asset_key='old' error_type=''")));

  // With reporting off, "new" arrives without an event, so the count below stays at one.
  Configure({"new"}, /*isReported=*/false);
  Update();
  EXPECT_TRUE(Shows("old") && Shows("new"));
  EXPECT_EQ(player->Events().Of("asset_download_result").size(), 1);
  RestartOffline();
  // A pack dropped from the config stays on show until the restart and is gone after it.
  EXPECT_FALSE(Shows("old"));
  {
    // A file that can't be read for a while hides the pack but must not make the game forget it:
    // once it is readable again, the picture returns without a network.
    const UnreadableFile error(File("new.bundle"));
    RestartOffline();
    EXPECT_FALSE(Shows("new"));
  }
  RestartOffline();
  EXPECT_TRUE(Shows("new"));
  Configure({"new", "old"});
  Update();
  EXPECT_TRUE(Shows("old") && Shows("new"));
  // Listing "old" again costs no new download, because its file was kept while the config left it
  // out.
  EXPECT_EQ(Downloads("old") + Downloads("new"), 2);
  EXPECT_EQ(Downloads("categoryicons013") + Downloads("picturelevelicons001"), 0);
}

TEST_F(IconPacksTest, ABrokenDownloadCostsNoPictureAndTheNextOneHeals) {
  Configure({"old"});
  Update();
  const std::string whole = Whole("new");
  // Each fault makes "new" fail in another place. Half a pack served with status 200 looks like a
  // complete transfer, so just its contents give it away. The last fault puts a folder where the
  // temporary file should go; it must stay last, since it remains in the way until it is removed
  // below.
  const std::pair<std::string, std::function<void()>> faults[] = {
      {"error status", [&] { Serve("new", whole, 503); }},
      {"cut on the way", [&] { Serve("new", whole, 200, Transfer::BreaksOff); }},
      {"cut on the host", [&] { Serve("new", whole.substr(0, whole.size() / 2)); }},
      {"random bytes", [&] { Serve("new", "\x9c\x01\n\xff\x7f\n\n\x13"); }},
      {"broken picture", [&] { Serve("new", BundleOf({{"of-new", Png(16).substr(0, 50)}})); }},
      {"large picture", [&] { Serve("new", BundleOf({{"of-new", Png(1025)}})); }},
      {"can't be written", [&] { Engine::WriteFile(File("new.tmp/in the way"), ""); }},
  };
  Configure({"old", "new", "other"});
  for (const auto& [name, breakIt] : faults) {
    SCOPED_TRACE(name);
    // Undoes the fault of the round before, so that one thing is wrong at a time.
    Serve("new", whole);
    breakIt();
    Update();
    EXPECT_TRUE(Shows("old") && Shows("other"));
    // A pack that can't be written is still sound, so it shows from memory until the restart. The
    // others are refused outright.
    EXPECT_EQ(Shows("new"), name == "can't be written");
    RestartOffline();
    EXPECT_TRUE(Shows("old") && Shows("other"));
    EXPECT_THAT(Record().cachedIconPacks, ElementsAre("old", "other"));
  }
  const auto reports = player->Events().Of("asset_download_result");  // "other" is the third
  // The events are "old", then "new" with status 503, then "other", then "new" cut on the way.
  // That makes 1 and 3 the failures looked at here.
  EXPECT_THAT(reports.at(1), HasSubstr("error_type='server_error'"));
  EXPECT_THAT(reports.at(3),
              MatchesRegex("is_successful=false asset_size=" + std::to_string(whole.size() / 2) +
                           " .* error_type='no_response_error'"));

  fs::remove_all(File("new.tmp"));
  // Nothing is expected to listen on port 1, so the connection itself fails. The good address is
  // kept for the last update.
  const std::string reachable = std::exchange(host.url, "http://127.0.0.1:1");
  Update();
  EXPECT_THAT(player->Events().Of("asset_download_result").back(), HasSubstr("'no_response_error'"));
  host.url = reachable;
  Update();
  RestartOffline();
  EXPECT_TRUE(Shows("old") && Shows("new") && Shows("other"));
}

TEST_F(IconPacksTest, ASilentHostIsGivenUpAfterTwoMinutesAndTheNextPackStillComes) {
  Configure({"new", "other"});
  backend.Misbehave(LocalBackend::Fault::Silent, Route("new"));
  Update();
  EXPECT_TRUE(Shows("other"));
  // The pattern allows 120,000 to 121,999 milliseconds, which leaves room for the long frames to
  // overshoot the two minutes.
  EXPECT_THAT(
      player->Events().Of("asset_download_result").at(0),
      MatchesRegex("is_successful=false asset_size=0 download_time=12[01][0-9]{3} .*'no_response_error'"));
  backend.Misbehave(LocalBackend::Fault::None);
  Update();
  EXPECT_TRUE(Shows("new"));
}

TEST_F(IconPacksTest, APackThatFillsTheDiskLeavesNoPartOfItself) {
  constexpr std::size_t Room = 1'000'000;  // enough for the saves and the log
  // The spaces behind the picture alone take up all the room, so this pack can't fit, while the
  // small "old" can.
  Serve("new", BundleOf({{"of-new", Png(16) + std::string(Room, ' ')}}));
  Configure({"old", "new"});
  {
    const FullDisk full(Room);
    Update();
  }
  // Neither the temporary file nor the final one may stay, or a part of a pack would go on taking
  // up space.
  EXPECT_FALSE(fs::exists(File("new.tmp")) || fs::exists(File("new.bundle")));
  RestartOffline();
  EXPECT_TRUE(Shows("old"));
  EXPECT_THAT(Record().cachedIconPacks, ElementsAre("old"));
  // The disk has room again, so the same pack now succeeds and joins the record.
  Update();
  EXPECT_THAT(Record().cachedIconPacks, ElementsAre("old", "new"));
}

TEST_F(IconPacksTest, APacksNameIsEscapedInItsAddress) {
  // Left as it is in an address, "%25" would be read as a percent sign, "?" would start a query
  // and "#" would cut off the rest. The route is set under the plain name, so it matches just when
  // the escaping is right.
  const std::string name = "50%25 off? #1";
  Serve(name, Whole("odd"));
  Configure({name});
  Update();
  RestartOffline();
  EXPECT_TRUE(Shows("odd"));
}

TEST_F(IconPacksTest, OneDownloadHealsWhatAKillOrTheDiskHasLeft) {
  Configure({"old", "new"});
  Update();
  const std::string whole = Whole("new");
  std::string damaged = whole;
  // Flips one bit near the end: the length stays right, and just a check of the contents can
  // notice.
  damaged[whole.size() - 20] ^= 1;
  // In order: a temporary file cut short, a complete one not yet renamed, a finished pack missing
  // from the record, a listed pack with a wrong bit, and a listed pack whose file is gone.
  // isListed says whether the record still names "new".
  const struct {
    std::string file, bytes;
    bool isListed;
  } leftovers[] = {{"new.tmp", whole.substr(0, 40), false},
                   {"new.tmp", whole, false},
                   {"new.bundle", whole, false},
                   {"new.bundle", damaged, true},
                   {"elsewhere", whole, true}};
  for (const auto& [file, bytes, isListed] : leftovers) {
    SCOPED_TRACE(file + (isListed ? ", listed" : ""));
    // The pop_back below relies on "new" being last. Each round must therefore leave the record as
    // it found it.
    ASSERT_THAT(Record().cachedIconPacks, ElementsAre("old", "new"));
    if (!isListed) Record().cachedIconPacks.pop_back();
    // The record is saved and the game closed before the files are changed, so the running game
    // can't write over the damage.
    player->Get<ContentCache>().Save();
    player->Quit();
    fs::remove(File("new.bundle"));
    Engine::WriteFile(File(file), bytes);

    const std::size_t before = Downloads("new");
    RestartOffline();
    EXPECT_TRUE(Shows("old"));
    Update();
    EXPECT_TRUE(Shows("new"));
    // Exactly one more download in each case, even where a whole pack lay there unlisted.
    EXPECT_EQ(Downloads("new"), before + 1);
    EXPECT_EQ(Engine::ReadFile(File("new.bundle")), whole);
  }
}

TEST_F(IconPacksTest, RefusedNamesTouchNothingAndTheMigrationSparesTheNewPack) {
  // Seen from the Content folder, the pack name "../x" leads to this very file, and so does the
  // absolute name below.
  const fs::path outside = player->DataFolder() / "x.bundle";
  Engine::WriteFile(outside, Whole("outside"));
  Engine::WriteFile(File("a/b.bundle"), Whole("outside"));
  Engine::WriteFile(File("former.bundle"), "");
  Names names{"../x", (player->DataFolder() / "x").string(), "a/b", ""};
  Record().version = 1;
  Record().cachedIconPacks = names;
  names.push_back("new");
  Configure(names);
  names.insert(names.end(), {"former", "absent"});
  // The old list names "former", whose file the migration must delete, "absent", which has no
  // file, and "new", which the config wants and which must therefore stay.
  Record().downloadedCategoriesAssetBundles = names;
  Update();

  EXPECT_THAT(console.Take(), HasSubstr(R"("../x" is no name for a file)"));
  // The one event belongs to "new"; the refused names don't even count as failed downloads.
  EXPECT_EQ(player->Events().Of("asset_download_result").size(), 1);
  EXPECT_FALSE(Shows("outside"));
  EXPECT_TRUE(fs::exists(outside) && fs::exists(File("a/b.bundle")) && fs::exists(File("new.bundle")));
  EXPECT_FALSE(fs::exists(File("former.bundle")));
  EXPECT_EQ(Record().version, 2);
  EXPECT_TRUE(Record().downloadedCategoriesAssetBundles.empty());
}

TEST_F(IconPacksTest, NothingIsRequestedWithoutAWebHostAndNothingStoredAfterTheDataIsDeleted) {
  Configure({"new"});
  const std::string reachable = host.url;
  // A file address or one without a scheme is turned down before a request goes out, so no failure
  // is reported either.
  for (const char* url : {"", "file:///tmp", "127.0.0.1"}) {
    host.url = url;
    Update();
  }
  EXPECT_TRUE(player->Events().Of("asset_download_result").empty());
  host.url = reachable;
  player->Get<ContentCache>().Clear();
  Update();
  // After the data is deleted the pack is still downloaded, but the Content folder must not come
  // back.
  EXPECT_EQ(Downloads("new"), 1);
  EXPECT_FALSE(fs::exists(File("")));
}

// A pack from the picture tool, with a picture from each kind of source.
std::string PaintedPack() {
  // The folder goes away with this object, so the result is read into memory before the function
  // returns.
  const TemporaryFolder folder;
  // The "coin" entry clashes on purpose with a picture that the game ships.
  Engine::WriteFile(folder.path / "pack/pictures.txt", "quince = noto:pear\ncoin = noto:skull\n");
  Engine::WriteFile(folder.path / "pack/damson.svg",
                    R"(<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">)"
                    R"(<circle cx="128" cy="128" r="100" fill="#538"/></svg>)");
  Engine::WriteFile(folder.path / "pack/sloe.png", Png(16, 16));
  const std::string command =
      Engine::Fill("cd '{0}/..' && tools/pictures/paint --bundle packages/node_modules '{1}/pack' '{1}/file'",
                   ShippedAssets(), folder.path.string());
  EXPECT_EQ(std::system(command.c_str()), 0);
  return Engine::ReadFile(folder.path / "file").value_or("");
}

TEST_F(IconPacksTest, AFetchedLevelShowsTheWordUntilItsPictureHasCome) {
  // Gives the board time to settle, clears tutorials out of the way and reads the first six tiles
  // of the bottom row, as words or as picture addresses.
  const auto readRow = [&](const std::string& moment) {
    player->Wait(2);
    player->ReadTutorials();
    player->Wait(0.5);
    LeaveShot(*player, moment);
    Names row;
    for (int x = 0; x < 6; ++x) row.push_back(player->Read({x, 0}));
    return row;
  };
  LevelInfo level = SoundLevel("sent");
  level.pictureLevel = true;
  level.cells[0].word = "Quince";
  level.cells[1].word = "Damson";
  level.cells[2].word = "Sloe";
  backend.SetLevels("levels", LibraryOf(level), R"(["1"])");
  Update();
  RestartOffline();
  player->WaitUntil([&] { return !player->Buttons().empty(); });
  // The restart may end on a board or in the menu, and a level needs opening just in the second
  // case.
  if (!player->Find("tiles")) player->OpenLevel();
  EXPECT_THAT(readRow("without-pack"), IsSupersetOf({"Quince", "Damson", "Sloe"}));

  const std::string coin = player->Get<Engine::Catalog>().ReadText("pictures/coin");
  Serve("new", PaintedPack());
  Configure({"new"});
  Update();
  player->OpenLevel();  // a board on screen stays as it is
  EXPECT_THAT(readRow("with-pack"), IsSupersetOf({"pictures/quince", "pictures/damson", "pictures/sloe"}));
  // The pack's own "coin" must not replace the shipped one.
  EXPECT_EQ(player->Get<Engine::Catalog>().ReadText("pictures/coin"), coin);
}

}  // namespace
}  // namespace Tilvane
