#include <gmock/gmock.h>
#include <map>
#include <random>
#include <set>
#include <thread>
#include <unistd.h>

#include "Engine/Async/TaskCount.h"
#include "Engine/Core/Console.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Assets/AssetsLoaderMaster.h"
#include "Support/Environment.h"
#include "Support/LifePlayer.h"

// The first two months of a player who taps twice where a level starts, loses the network between levels and
// meets midnight on other screens. TILVANE_DAYS and TILVANE_SEED give other lives.
namespace Tilvane {
namespace {

using testing::IsSupersetOf;
using Event = RecordedEvents::Event;

constexpr int FullLife = 60;
#if __has_feature(address_sanitizer)
constexpr int DefaultDays = 3;
#else
constexpr int DefaultDays = FullLife;
#endif

template <class T = std::string>
T Param(const Event& event, const char* name) {
  const auto* value = event.params.Find(name);
  return value ? std::get<T>(*value) : T{};
}

struct Purse {
  int coins = 0, hints = 0;
};

// What the events say was earned, less what was spent.
Purse Reported(const std::vector<Event>& events) {
  Purse sum;
  int lastWin = 0;
  for (const Event& event : events) {
    // The video that doubles a win has no item event of its own. This player watches each to its end.
    if (event.name == "rewarded_needed" &&
        Param(event, "placement") == AdsAnalyticPlacements::LeagueWinScreenStarsRewarded) {
      sum.coins += lastWin;
    }
    if (event.name != "g_item_collected" && event.name != "g_item_used") continue;
    const int change = Param<int>(event, "item_diff") * (event.name == "g_item_used" ? -1 : 1);
    const std::string item = Param(event, "item_name");
    if (item == AnalyticsConstants::Coins) sum.coins += change;
    if (item == AnalyticsConstants::DefaultBoosterName) sum.hints += change;
    if (Param(event, "item_source") == AnalyticsConstants::Win) lastWin = change;
  }
  return sum;
}

int CountObjects(const Engine::SceneObject& object) {
  int count = 1;
  for (const auto& child : object.Children()) count += CountObjects(*child);
  return count;
}

// Puts temporary folders into memory while it exists. On a disk, most of the time would go into flushing
// saves.
class FoldersInMemory {
 public:
  FoldersInMemory() {
    if (::access("/dev/shm", W_OK) == 0) ::setenv("TMPDIR", "/dev/shm", 1);
  }
  ~FoldersInMemory() { ::setenv("TMPDIR", _before.c_str(), 1); }

 private:
  std::filesystem::path _before = std::filesystem::temp_directory_path();
};

class LongLifeTest : public testing::Test {
 protected:
  struct Census {
    int objects = 0, tasks = 0;
    std::vector<std::string> assets;
  };

  void Live(int day) {
    {
      const auto journey = player.BoardOpened.Subscribe([this] { player.SetOnline(whims() % 4 != 0); });
      player.PlayDay(day);
    }
    player.SetOnline(true);
    player.Pilot().Pass(10);  // until a video is loaded again
    if (day == 12) player.Buy("coins_200");
    if (day == 20) player.BuyNoAds();  // which ends on day 50
    if (day == 30) player.ChangeLanguage("German");
    if (day % 2 == 1) {
      player.AbandonLevel();
      player.Sleep();
    } else {
      player.StayUp();
    }
    if (day == 25 || day == 45) player.Sleep();     // a day off, which ends the streak
    if (day < 15 && day % 4 == 3) player.Launch();  // afterwards, one run has the time to pile things up

    // A visit keeps the assets of its greetings, so the one after the morning's is measured. Whoever stayed
    // up in the menu is greeted on the next visit.
    for (int visit = 0; visit < 2; ++visit) {
      player.GoToMenu();
      player.Pilot().Use("dailyBanner");
    }
    player.GoToMenu();
    player.Pilot().Pass(Velmora::MemoryContextRoot::DelayBeforeGCInSeconds + 3);
    CheckPurse();
    CheckNothingPilesUp();
  }

  // In a hurry. After a popup, the second tap would land on what lies behind it.
  void TapTwice(std::string_view tapped) {
    static const std::set<std::string_view> starts{
        "play", "playButton", "greenButton", "next-level", "dailyBanner", "eventsBanner", "ShowColorHint"};
    if (starts.contains(tapped) && whims() % 2 == 0) player.TapAt(player.Find(tapped)->CanvasRect().Center());
  }

  Purse Owned() {
    const Record::UserData& user = player.User().UserData();
    return {user.currencyData.balance.Balance(), user.boosterData->colorHintsCount};
  }

  void CheckPurse() {
    const Purse reported = Reported(player.Events().all), owned = Owned();
    EXPECT_EQ(owned.coins, atStart.coins + reported.coins);
    EXPECT_EQ(owned.hints, atStart.hints + reported.hints + eventHints);
    std::string counter = player.Find("currencyText")->Find<Engine::Label>()->Text();
    std::erase_if(counter, [](char letter) { return letter < '0' || letter > '9'; });
    EXPECT_EQ(counter, std::to_string(owned.coins));
  }

  // No event reports the hints for a seasonal picture, so they are read from its popup.
  void NoteEventHints(std::string_view tapped) {
    if (!tapped.starts_with("EventPictureCompleted") && !tapped.starts_with("EventFullyCompleted")) return;
    std::string text = player.Find(std::string(tapped.substr(0, tapped.find('/'))) + "/hintsCountText")
                           ->Find<Engine::Label>()
                           ->Text();
    eventHints += std::stoi(text.substr(text.find_first_of("0123456789")));
  }

  // A task that waits for a worker, such as a save, needs real time to end. Returns the number that is left.
  int LetTasksEnd(int expected, int milliseconds) {
    for (; milliseconds > 0 && Engine::RunningTaskCount() > expected; milliseconds -= 5) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      player.Pilot().Pass(0.1);
    }
    return Engine::RunningTaskCount();
  }

  void CheckNothingPilesUp() {
    const auto& loader = dynamic_cast<Velmora::AddressAssetsLoaderService&>(
        player.TheGame().Services().Get<Velmora::IAssetsLoaderServiceImpl>(
            Velmora::AddressAssetReference::Kind));
    Census now{CountObjects(player.TheGame().Scene().Root()), LetTasksEnd(0, 30), loader.LoadedAddresses()};
    // The rivals' names are kept for the whole run on purpose: one list for each league that is reached.
    std::erase_if(now.assets, [](const std::string& address) { return address.ends_with("Nicknames"); });
    const std::string features = player.Pilot().Describe() + (player.Find("TestBanner") ? " Banner." : "");
    const Census& first = firstVisits.try_emplace(features, now).first->second;
    EXPECT_LE(now.objects, first.objects);
    EXPECT_LE(LetTasksEnd(first.tasks, 3000), first.tasks);
    EXPECT_THAT(now.assets, testing::IsSubsetOf(first.assets));
  }

  std::set<std::string> ValuesOf(std::string_view eventName, const char* param) {
    std::set<std::string> values;
    for (const Event& event : player.Events().all) {
      if (event.name == eventName) values.insert(Param(event, param));
    }
    return values;
  }

  Engine::Connection errors = Engine::Console::Written().Subscribe([](const Engine::ConsoleLine& line) {
    if (line.level >= Engine::ConsoleLevel::Error) ADD_FAILURE() << line.text;
  });
  FoldersInMemory folders;
  LifePlayer player{{.date = "2026-11-20 09:00", .seed = FromEnvironment("TILVANE_SEED", 1)}};
  Purse atStart = Owned();
  int eventHints = 0;
  Engine::Connection taps = player.Pilot().Tapped.Subscribe([this](auto tapped) { NoteEventHints(tapped); });
  std::map<std::string, Census> firstVisits;  // by what the menu offers

  std::mt19937 whims{static_cast<unsigned>(player.Setup().seed)};
  Engine::Connection hurry = player.Pilot().Tapped.Subscribe([this](auto tapped) { TapTwice(tapped); });
};

TEST_F(LongLifeTest, CoinsAndHintsMatchTheEventsAndNothingPilesUp) {
  const int days = FromEnvironment("TILVANE_DAYS", DefaultDays);
  for (int day = 0; day < days; ++day) {
    SCOPED_TRACE("Day " + std::to_string(day));
    Live(day);
  }
  if (days < FullLife) return;

  // The player has really been everywhere.
  EXPECT_GT(player.User().LevelNum(), 200);
  EXPECT_EQ(LocalizationGlobal::CurrentLocaleUpper(), "DE");
  EXPECT_GT(eventHints, 0);
  EXPECT_THAT(ValuesOf("g_item_collected", "item_source"),
              IsSupersetOf({"ad_rewarded", "chest", "coins_200", "daily_reward", "league_update", "library",
                            "no_ads_month", "purchase_with_coins", "race", "streak", "win"}));
  EXPECT_THAT(ValuesOf("g_finish_level", "level_type"),
              IsSupersetOf({"daily", "liveops", "picture_mode", "standard", "trivia"}));
  EXPECT_LT(std::ssize(firstVisits), days / 2) << "Too few visits were compared with an earlier one.";
}

}  // namespace
}  // namespace Tilvane
