#include "Platform/DesktopNotificationCenter.h"

#include <condition_variable>
#include <mutex>

#include "Engine/Core/Format.h"
#include "Platform/Application.h"
#include "Platform/Programs.h"

namespace Velmora {

namespace {

using std::chrono::system_clock;

constexpr const char* UnitPrefix = "tilvane-reminder-";

// Takes the game's name, the icon, title, text and the command that opens the game. That command gets a unit
// of its own, because the game stops the units of all notifications when it starts.
constexpr const char* ShowAndOpen =
    R"sh([ "$(notify-send --app-name="$0" --icon="$1" --action=default="$0" -- "$2" "$3")" = default ] || exit 0
shift 3
exec systemd-run --user --quiet --collect -- "$@")sh";

// systemd would replace variables.
std::string Escaped(std::string_view argument) {
  std::string escaped;
  for (const char c : argument) escaped.append(c == '$' ? 2 : 1, c);
  return escaped;
}

// Stopping the unit of a notification that is shown withdraws it.
void StopUnits(const std::string& name) {
  const std::string unit = UnitPrefix + name;
  StartProgram({"systemctl", "--user", "stop", unit + ".timer", unit + ".service"}, ProgramOutput::Dropped);
}

void SleepUntil(system_clock::time_point time, const std::stop_token& stop) {
  std::mutex mutex;
  std::unique_lock lock(mutex);
  std::condition_variable_any().wait_until(lock, stop, time, [] { return false; });
}

}  // namespace

int DesktopNotificationCenter::Send(const LocalNotification& notification, const std::string& channelId) {
  const int id = NotificationCenter::Send(notification, channelId);
  const auto due = system_clock::now() + notification.delay;
  _setup.wasOpenedFromNotification = false;
  _sending.emplace(id, [=, icon = IconOf(notification),
                        schedule = ScheduleCommand(id, due, notification)](const std::stop_token& stop) {
    if (RunProgram(schedule)) return;
    SleepUntil(due, stop);
    if (!stop.stop_requested())
      StartProgram({"notify-send", "--icon=" + icon, "--", notification.title, notification.text});
  });
  return id;
}

// The calendar goes on while the computer sleeps, unlike a delay, which would end in the night.
std::vector<std::string> DesktopNotificationCenter::ScheduleCommand(
    int id, system_clock::time_point due, const LocalNotification& notification) const {
  std::vector<std::string> command{
      "systemd-run",
      "--user",
      "--collect",
      "--unit=" + (UnitPrefix + std::to_string(id)),
      Engine::Fill("--on-calendar=@{0}",
                   std::chrono::ceil<std::chrono::seconds>(due).time_since_epoch().count()),
      "--property=KillSignal=SIGINT",  // which lets notify-send close the notification
      "--",
      "sh",
      "-c"};
  for (const std::string& argument : {std::string(ShowAndOpen), std::string(Application::ProductName),
                                      IconOf(notification), notification.title, notification.text})
    command.push_back(Escaped(argument));
  for (const std::string& argument : _setup.openGame) command.push_back(Escaped(argument));
  return command;
}

std::string DesktopNotificationCenter::IconOf(const LocalNotification& notification) const {
  return _setup.iconFolder + "/" + notification.largeIcon + ".png";
}

void DesktopNotificationCenter::Cancel(int id) {
  if (_sending.erase(id) > 0) StopUnits(std::to_string(id));
}

void DesktopNotificationCenter::CancelAll() {
  _sending.clear();
  StopUnits("*");
}

}  // namespace Velmora
