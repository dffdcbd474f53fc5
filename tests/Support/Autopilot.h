#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "Support/Player.h"

namespace Tilvane {

// Gets a player past whatever screen or popup is up, by touches. What it taps where is in the tables of
// Autopilot.cpp; a new screen needs a row there. It buys nothing and watches every video to its end.
//   EXPECT_TRUE(Autopilot(player).ReachMenu());
class Autopilot {
 public:
  explicit Autopilot(Player& player) : _player(player) {}

  // Dismisses popups and leaves screens until the menu has been free for a while. Returns the number of taps,
  // or nothing when the time is up.
  std::optional<int> ReachMenu(double seconds = 90);

  // Dismisses popups until the condition holds. False when the time is up.
  bool DismissPopupsUntil(const std::function<bool()>& condition, double seconds = 60);

  // Dismisses popups until the button, "WinScreen/next-level", has been pressable for `quietSeconds`.
  bool Reach(std::string_view button, double quietSeconds = 0);
  // Reaches the button and taps it. Throws when it can't be reached.
  void Use(std::string_view button, double quietSeconds = 0);

  bool CanPress(std::string_view button) const { return Pressable(button) != nullptr; }

  // Plays frames of 0.1 s, which takes a sixth of the time of Player::Wait.
  void Pass(double seconds);

  // The screens that are up and the buttons that can be pressed, for the message of a failure.
  std::string Describe() const;

  Engine::Signal<std::string_view> Tapped;
  Engine::Signal<Engine::Vec2> Tapping;  // before the touch, with its place

 private:
  bool DismissPopup();
  bool LeaveScreen();
  bool TapFirstOf(std::span<const std::string_view> buttons);
  void Tap(Engine::SceneObject& object, std::string_view name);
  Engine::SceneObject* Pressable(std::string_view button) const;

  Player& _player;
  int _taps = 0;
};

}  // namespace Tilvane
