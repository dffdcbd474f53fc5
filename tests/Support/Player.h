#pragma once

#include <chrono>
#include <functional>
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include <vector>

#include "App/Game.h"
#include "Support/RecordedEvents.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {

class LocalBackend;

namespace Config {
struct RemoteConfigs;
}

constexpr int StartingCoins = 200;

// The phone that a test plays on, and the game that is installed on it.
struct PlayerSetup {
  std::string date = "2026-03-10 12:00";  // local time of the first launch
  int seed = 1;
  std::string language = "en";  // of the device
  bool isOnline = false;
  LocalBackend* backend = nullptr;    // the game's server, which must outlive the player; set isOnline too
  std::chrono::seconds clockError{};  // how far the phone's clock is ahead of the backend's
  bool isDeveloper = false;
  bool knowsDailyPuzzles = true;        // or else the menu introduces them after the first level
  bool hasStreakAndChestQuest = false;  // their popups would interrupt every test that wins a level
  int width = 540, height = 1170;
  bool hasSeasonalEvents = false;  // they would greet every advanced player in the menu
  std::string assets = ShippedAssets();
  std::function<void(Config::RemoteConfigs&)> configure;  // changes the built-in configuration
  ExtraInstaller install;                                 // adds or replaces services, at every launch
};

// Plays the whole game without a window, in a data folder of its own. The clock moves only when told to, and
// what is saved in a frame is on the disk when that frame ends.
//   Player player({.date = "2026-12-31 23:59", .language = "de"});
class Player {
 public:
  explicit Player(PlayerSetup setup = {});
  explicit Player(std::string assets) : Player(PlayerSetup{.assets = std::move(assets)}) {}
  virtual ~Player();

  // --- Starting and ending ---
  // A new player starts in the first level, everybody else in the menu.
  virtual void Launch();  // quits first if the game is running
  void Quit();            // pauses the game and ends it, as a phone does
  void Kill();            // no pause and no flush: what is not on the disk yet is lost

  // Plays `flow` once. Then, for every different set of files that a kill at one of its frames would have
  // left, launches the game from these files and calls `check`. Only the files and the date are taken back,
  // not the state of objects that the test owns.
  void KillAtEveryFrame(const std::function<void()>& flow, const std::function<void()>& check);

  // --- The phone. These work whether the game is running or not. ---
  void SetDate(const std::string& date);         // "2026-03-11 08:30"
  void SkipTime(std::chrono::seconds duration);  // moves the date without playing frames
  void SetOnline(bool isOnline) { _setup.isOnline = isOnline; }
  PlayerSetup& Setup() { return _setup; }  // for the next launch
  const std::filesystem::path& DataFolder() const { return _folder.path; }

  // --- Waiting ---
  void Wait(double seconds);
  // These fail the test and return false when the time is up.
  bool WaitUntil(const std::function<bool()>& condition, double seconds = 10);
  bool WaitFor(std::string_view name, double seconds = 10);
  bool WaitForTransition();  // until no root transition runs

  // --- Looking. A name may be a path, "PausePopup/close": each part lies anywhere below the one before. ---
  // Null unless it is visible: active, not transparent, not scaled to nothing, not clipped away or off
  // screen.
  Engine::SceneObject* Find(std::string_view name) const;
  // The text of that label, or "(hidden)" when Find has none.
  std::string Text(std::string_view name) const;
  // The enabled buttons that a finger can reach now.
  std::vector<Engine::SceneObject*> Buttons() const;
  // Writes the current frame to a PNG file.
  void Shot(const std::string& path);

  // --- Touching ---
  // A short touch in the middle. Fails the test when the target is not visible or something covers it.
  void Tap(std::string_view name);
  void Tap(Engine::SceneObject& object);
  bool TryTap(std::string_view name);  // returns false instead of failing
  void TapAt(Engine::Vec2 position);
  void Press(Engine::Vec2 position);
  void MoveTo(Engine::Vec2 position);
  void Lift();

  // --- Inside the game ---
  RecordedEvents& Events() { return _events; }  // the analytics events of all launches
  Game& TheGame() const;
  template <class Service>
  Service& Get() const {
    return TheGame().Services().Get<Service>();
  }

 private:
  struct Session;

  void Install(Engine::ContainerBuilder& builder);
  void SetTime(double time);
  double Time() const;

  PlayerSetup _setup;
  TemporaryFolder _folder;
  double _time = 0;  // the wall time while the game is not running
  int _launches = 0;
  RecordedEvents _events;
  Engine::Signal<> _frameSaved;
  std::unique_ptr<Session> _session;
};

}  // namespace Tilvane
