/*
 * Checks which local notifications are waiting on the phone as the player leaves, returns and
 * relaunches. Phone stands in for the platform's notification centre and keeps what was sent in a
 * map; Launch installs it into a new game, and Focus delivers a focus change and waits for its
 * work to finish. The permission must be set before Launch if the game is to have it from the
 * start, otherwise the request stays open. Expected times have the form day, hour and minute.
 */
#include <gmock/gmock.h>

#include "Features/Common/Config/RemoteConfigs.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Platform/NotificationCenter.h"
#include "Support/ConsoleLines.h"
#include "Support/Player.h"
#include "Support/RecordedEvents.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using Velmora::PermissionStatus;

struct Phone : Velmora::NotificationCenter {
  struct Pending {
    std::string title, time, channel;
  };

  // Suspends until a test sets the completion, which lets a test hold the request open while the
  // game runs.
  Engine::Task<PermissionStatus> RequestPermission() override { co_return co_await permission.Wait(); }
  int Send(const Velmora::LocalNotification& notification, const std::string& channelId) override {
    const auto time = Velmora::DateTimeWrapper::Now() + notification.delay;
    // Ids grow by one with each message and the map is sorted by id, so All lists the messages in
    // the order they were sent. The tests rely on this when they take index 1 for the session
    // message.
    pending[++lastId] = {notification.title, Velmora::ToText(time, "dd HH:mm"), channelId};
    return lastId;
  }
  void Cancel(int id) override { pending.erase(id); }
  void CancelAll() override { pending.clear(); }
  bool WasOpenedFromNotification() const override { return isOpenedFromNotification; }

  Engine::Completion<PermissionStatus> permission;
  std::map<int, Pending> pending;
  int lastId = 0;
  bool isOpenedFromNotification = false;
};

class NotificationsTest : public testing::Test {
 protected:
  void Launch(std::function<void(Config::RemoteConfigs&)> configure = {}) {
    player.emplace(
        PlayerSetup{.configure = std::move(configure), .install = [this](Engine::ContainerBuilder& builder) {
                      builder.Replace<Velmora::NotificationCenter>(phone);
                    }});
  }
  void Focus(bool hasFocus) {
    // Waiting until the scope is idle means that the pending list is final when a test reads it.
    Engine::TaskScope work;
    work.Start(player->TheGame().OnFocus(hasFocus));
    player->WaitUntil([&] { return work.IsIdle(); });
  }
  std::vector<std::string> All(std::string Phone::Pending::* member) const {
    std::vector<std::string> values;
    for (const auto& [id, notification] : phone.pending) values.push_back(notification.*member);
    return values;
  }

  // Declared before the player, so it outlives the game that uses it and keeps its messages when
  // Launch replaces that game.
  Phone phone;
  std::optional<Player> player;
};

TEST_F(NotificationsTest, OneSetIsPendingWhileThePlayerIsAway) {
  phone.permission.Set(PermissionStatus::Allowed);
  Launch();
  Focus(false);
  // Leaving twice must replace the set rather than add to it, so three messages are expected and
  // not six.
  Focus(false);
  EXPECT_THAT(All(&Phone::Pending::time), ElementsAre("11 12:00", "10 16:00", "17 12:00"));
  EXPECT_THAT(All(&Phone::Pending::channel), testing::Each("main_channel_id"));
  Focus(true);
  EXPECT_THAT(phone.pending, testing::IsEmpty());
  Focus(false);
  // A launch has to clear what was pending, even without a focus event before it.
  player->Launch();
  EXPECT_THAT(phone.pending, testing::IsEmpty());
}

TEST_F(NotificationsTest, SessionMessagesTakeTurnsAcrossLaunches) {
  phone.permission.Set(PermissionStatus::Allowed);
  Launch();
  std::vector<std::string> titles;
  for (int i = 0; i < 4; ++i) {
    Focus(false);
    ASSERT_EQ(phone.pending.size(), 3);
    titles.push_back(All(&Phone::Pending::title)[1]);
    // Relaunching between the second and third departure shows that the turn is stored. If it
    // began anew, the titles would run A, B, A, B and give two different ones instead of three.
    if (i == 1) player->Launch();
  }
  EXPECT_EQ(std::set(titles.begin(), titles.end()).size(), 3);
  EXPECT_EQ(titles[3], titles[0]);
}

TEST_F(NotificationsTest, NobodyIsWokenAtNight) {
  const struct {
    std::string start, end, leftAt;
    float minutes;
    // A message is due at leftAt plus minutes, on the 10th or later. 20:00 plus 180 gives 23:00,
    // inside the night from 22:00 to 08:00, so it moves to 10:30 on the 11th; 07:30 moves to 10:30
    // the same day. Minus 30 from 14:00 gives 13:30, already past, so it becomes 13:30 on the
    // 11th. An unreadable start such as "late" leaves 23:00 as it is.
    std::string firesAt;
  } cases[] = {
      {"22:00", "08:00", "14:00", 24 * 60, "11 14:00"}, {"22:00", "08:00", "20:00", 180, "11 10:30"},
      {"22:00", "08:00", "07:00", 30, "10 10:30"},      {"22:45", "08:00", "05:00", 17 * 60, "10 10:30"},
      {"22:00", "08:00", "14:00", -30, "11 13:30"},     {"22:00", "08:45", "07:00", 60, "10 08:00"},
      {"00:00", "08:00", "14:00", 60, "10 15:00"},      {"00:00", "08:00", "23:00", 120, "11 10:30"},
      {"late", "08:00", "20:00", 180, "10 23:00"},
  };
  phone.permission.Set(PermissionStatus::Allowed);
  for (const auto& test : cases) {
    Launch([&](Config::RemoteConfigs& configs) {
      configs.notifications.nightTimeStart = test.start;
      configs.notifications.nightTimeEnd = test.end;
      configs.notificationMessages.sessionNotifications[0].minutesDelay = test.minutes;
    });
    // The date is set after the launch and before leaving, since the delay counts from the moment
    // of departure.
    player->SetDate("2026-03-10 " + test.leftAt);
    Focus(false);
    EXPECT_EQ(All(&Phone::Pending::time).at(1), test.firesAt) << test.start << " " << test.leftAt;
  }
}

TEST_F(NotificationsTest, MissingAndDamagedMessagesAreSkipped) {
  phone.permission.Set(PermissionStatus::Allowed);
  Launch([](Config::RemoteConfigs& configs) {
    auto& messages = configs.notificationMessages;
    // The damaged entry goes to the front to show that the valid one behind it is still scheduled.
    // The cleared session list and the blank last message must be passed over without a line on
    // the console.
    messages.dailyNotifications.insert(messages.dailyNotifications.begin(),
                                       {.titleText = "Next", .bodyText = "Lost"});
    messages.sessionNotifications.clear();
    messages.lastNotificationMessage = {};
  });
  // Created after the launch, so it collects just what the departure prints.
  ConsoleLines console;
  Focus(false);
  EXPECT_THAT(All(&Phone::Pending::time), ElementsAre("11 12:00"));
  EXPECT_EQ(console.Take(), "Notification localization error, couldn't find Lost key\n");
}

TEST_F(NotificationsTest, TheGameStartsWhileThePermissionIsPending) {
  phone.isOpenedFromNotification = true;
  Launch();
  player->WaitFor("Game_6x4", 1);
  const std::size_t eventsBefore = player->Events().all.size();
  Focus(false);
  EXPECT_THAT(phone.pending, testing::IsEmpty());

  phone.permission.Set(PermissionStatus::Denied);
  // The game was opened from a notification, yet a refused permission must not lead to an event
  // about it.
  EXPECT_EQ(player->Events().all.size(), eventsBefore);
  Focus(false);
  // Messages are still handed over after a refusal, but with an empty channel id.
  EXPECT_THAT(All(&Phone::Pending::channel), ElementsAre("", "", ""));
}

TEST_F(NotificationsTest, OpeningTheGameFromANotificationIsReported) {
  phone.permission.Set(PermissionStatus::Allowed);
  phone.isOpenedFromNotification = true;
  Launch();
  EXPECT_EQ(player->Events().Of("g_localnotification_open").size(), 1);
  Focus(true);
  // The fake goes on answering that it was opened from a notification, so regaining focus reports
  // a second opening.
  EXPECT_EQ(player->Events().Of("g_localnotification_open").size(), 2);
}

}  // namespace
}  // namespace Tilvane
