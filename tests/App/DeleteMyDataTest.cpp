/*
 * Checks the deletion of a player's data from the settings: the timed lock on the button, the
 * request to the server, the wipe of the data folder, and what the player can do when a step
 * fails. LeavingPlayer brings the game to the armed button with files planted in the data folder,
 * Confirm taps it, and Files shows what is left. LocalBackend plays the server and can be told to
 * fall silent. The names of the record files come from a scan of the game's sources, so these must
 * be readable where the tests run.
 */
#include <fstream>
#include <set>

#include "Engine/Core/Files.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Features/Shell/Settings/PlayerDataStores.h"
#include "Support/ConsoleLines.h"
#include "Support/SettingsPlayer.h"

namespace Tilvane {
namespace {

using namespace testing;
namespace fs = std::filesystem;

constexpr const char* DeletionRoute = "api/gdpr/create";

// Every "name.sav" in the game's sources, so that the record of a new feature is tested without being listed.
const std::set<std::string>& RecordFiles() {
  // Scanned once per process, since the walk reads every file under src. Later calls return the
  // same set.
  static const auto names = [] {
    std::set<std::string> found;
    for (const fs::path& file : fs::recursive_directory_iterator(fs::path(ProjectFolder()) / "src")) {
      const std::string text = fs::is_regular_file(file) ? *Engine::ReadFile(file) : "";
      for (auto end = text.find(".sav\""); end != text.npos; end = text.find(".sav\"", end + 1)) {
        // From the end of the name, rfind steps back to the opening quote. For "abc.sav", begin is
        // at the a and end at the point, so abc is cut out and gets its ending back.
        const auto begin = text.rfind('"', end) + 1;
        found.insert(text.substr(begin, end - begin) + ".sav");
      }
    }
    return found;
  }();
  return names;
}

// On the phone's clock.
double SentAt(const LocalBackend::Call& call) {
  std::map<std::string, std::string> fields;
  Velmora::FromJson(call.data, fields);
  // The stamp is text in milliseconds: "2500" becomes 2.5 seconds, to be compared with the loop's
  // wall clock. Without a ts field, std::stod gets an empty string and throws.
  return std::stod(fields["ts"]) / 1000;
}

// Somebody on level 3 with a file in every store, at the armed delete button.
class LeavingPlayer : public SettingsPlayer {
 public:
  explicit LeavingPlayer(LocalBackend* backend = nullptr)
      : SettingsPlayer({.isOnline = true, .backend = backend}) {
    User().UpdateLevelId(3);
    OpenDeletion();
    // Outlasts the lock on the button. After a shorter wait, Confirm would tap without effect.
    Wait(3);
    std::set<std::string> files = RecordFiles();
    // These do not end in .sav, so the scan cannot find them, yet the wipe has to remove them as
    // well. Some lie in subfolders, which are created first.
    files.insert({"Content/levels_library.json", "remote_config_data.config", "preferences.json.unreadable",
                  "event_stream/eventbatch_1.evb", "crashes/1.txt"});
    for (const std::string& name : files) {
      const fs::path file = DataFolder() / name;
      fs::create_directories(file.parent_path());
      // What the game has already written stays as it is, and only missing files are filled in.
      if (!fs::exists(file)) std::ofstream(file) << "{}";
    }
    _quit = Get<Velmora::Application>().Quit.Subscribe([this] { hasQuit = true; });
  }

  void Confirm() { Walk({"SettingsDeleteMyData/deleteDataButton"}); }

  // Whatever is in the data folder, except for logs.
  std::set<std::string> Files() const {
    std::set<std::string> files;
    for (const fs::path& file : fs::recursive_directory_iterator(DataFolder())) {
      // Relative paths, so that they compare directly with the names from RecordFiles.
      if (fs::is_regular_file(file) && file.extension() != ".log")
        files.insert(file.lexically_relative(DataFolder()).string());
    }
    return files;
  }

  bool hasQuit = false;

 private:
  Engine::Connection _quit;
};

TEST(DeleteMyDataTest, TheButtonIsLockedForThreeSecondsAtEveryOpening) {
  SettingsPlayer player;
  player.User().UpdateLevelId(3);
  player.OpenDeletion();
  for (int opening = 0; opening < 2; ++opening) {
    for (const char* digit : {"3", "2", "1"}) {
      EXPECT_EQ(player.Find("timerText")->Find<Engine::Label>()->Text(), digit);
      // A tap on the locked button must do nothing. The three waits of 0.9 come to 2.7 seconds,
      // still short of the three.
      player.Tap("SettingsDeleteMyData/deleteDataButton");
      player.Wait(0.9);
    }
    EXPECT_FALSE(player.Find("rotationView"));
    // Closing and opening again has to start the count at 3 once more, which the second round
    // checks.
    player.Walk({"closeButton", "deleteDataButton"});
  }
  EXPECT_EQ(player.User().LevelNum(), 3);
}

TEST(DeleteMyDataTest, TheServerHasTheRequestNoFileIsLeftAndTheNextStartIsAFirstOne) {
  LocalBackend backend;
  LeavingPlayer player(&backend);
  // Guards the scan: had it found hardly any names, few files would be planted, and the empty
  // folder below would prove little.
  ASSERT_GE(RecordFiles().size(), 8);
  player.Confirm();
  ASSERT_EQ(backend.Calls(DeletionRoute).size(), 1);
  EXPECT_THAT(backend.Calls(DeletionRoute)[0].data, HasSubstr(R"("type":"delete")"));
  EXPECT_TRUE(player.hasQuit);
  EXPECT_TRUE(player.Find("completeDeleteText"));

  // The wipe is done but the services are still alive, and each could write its data back on a
  // late save or while quitting. If one did, the next start would find traces of the old player.
  player.User().Save();
  player.Get<DeviceDataProvider>().Save();
  player.Get<SpecialOfferDataProvider>().SaveData();
  player.Get<Engine::Preferences>().Set("late", 1);
  player.Quit();
  EXPECT_THAT(player.Files(), IsEmpty());

  player.Setup().configure = {};
  player.Launch();
  EXPECT_TRUE(player.WaitFor("TutorialFirstScreen"));
  EXPECT_EQ(player.User().LevelNum(), 1);
}

TEST(DeleteMyDataTest, AGameWithoutAServerJustWipesAndAClosedPopupEndsTheVisit) {
  LeavingPlayer player;
  player.Confirm();
  EXPECT_TRUE(player.hasQuit);
  EXPECT_THAT(player.Files(), IsEmpty());

  int deletions = 0;
  // Subscribed after the wipe, so the one deletion counted is the one that closing the popup
  // requests.
  const auto requested = player.Notifier().RequestUserDeletion.Subscribe([&] { ++deletions; });
  player.Walk({"closeButton"});
  EXPECT_EQ(deletions, 1);
}

TEST(DeleteMyDataTest, WhenTheServerFailsThePlayerTriesAgainOrDeletesOnTheDeviceAlone) {
  for (const std::string choice : {"tryAgainButton", "deviceOnlyButton"}) {
    SCOPED_TRACE(choice);
    LocalBackend backend;
    LeavingPlayer player(&backend);
    backend.Misbehave(LocalBackend::Fault::Silent, DeletionRoute);
    player.Confirm();
    EXPECT_TRUE(player.Find("waitingView"));
    EXPECT_THAT(player.Buttons(), IsEmpty());
    ASSERT_TRUE(player.WaitFor("serverFailedView", 10));
    EXPECT_FALSE(player.hasQuit);
    // No record may go before the server has answered, so a failed request leaves them all in
    // place until the player chooses.
    EXPECT_THAT(player.Files(), IsSupersetOf(RecordFiles()));

    // The server works again for both choices. If the device-only one sends nothing, that is its
    // own doing and not the fault's.
    backend.Misbehave(LocalBackend::Fault::None);
    // Taken before the tap, so that a new request cannot carry an earlier stamp.
    const double chosen = player.TheGame().Loop().WallTime().Now();
    player.Walk({choice});
    // By their time stamps: on a busy machine, a call that the game has given up may reach the backend now.
    const auto isLater = [&](const LocalBackend::Call& call) { return SentAt(call) >= chosen; };
    EXPECT_EQ(std::ranges::any_of(backend.Calls(DeletionRoute), isLater), choice == "tryAgainButton");
    EXPECT_TRUE(player.hasQuit);
    EXPECT_THAT(player.Files(), IsEmpty());
  }
}

TEST(DeleteMyDataTest, AStoreThatFailsLeavesOnlyItsOwnFilesAndThePlayerIsTold) {
  // The number of stores is known only once a player runs, so count starts at 1 to let the first
  // round in and then takes the real size. Every round breaks one store of a fresh player.
  for (std::size_t failing = 0, count = 1; failing < count; ++failing) {
    LeavingPlayer player;
    auto& stores = player.Get<PlayerDataStores>().stores;
    count = stores.size();
    const std::vector<std::string> own = stores[failing].files;
    SCOPED_TRACE(own.front());
    // Some stores throw, the others only log.
    stores[failing].clear = [failing] {
      // Store 0 returns without clearing anything, store 1 throws, and so on in turn. The error
      // line is expected of both kinds, so a store that fails quietly has to be noticed too.
      if (failing % 2) throw std::runtime_error("The disk is broken.");
    };
    ConsoleLines console;
    player.Confirm();
    EXPECT_THAT(console.Take(), HasSubstr("Error during delete my data. "));
    EXPECT_TRUE(player.Find("incompleteDeleteText"));
    // Each would also pass on an empty folder, hence the Not(IsEmpty()). Matching by the stem lets
    // a store's related files through: for "abc.sav", whatever begins with abc may remain.
    EXPECT_THAT(player.Files(),
                AllOf(Not(IsEmpty()), Each(AnyOf(StartsWith(fs::path(own.front()).stem().string()),
                                                 StartsWith(own.back())))));
    // The game stays open until the popup is closed, so that the message can be read.
    EXPECT_FALSE(player.hasQuit);
    player.Tap("closeButton");
    EXPECT_TRUE(player.hasQuit);
  }
}

}  // namespace
}  // namespace Tilvane
