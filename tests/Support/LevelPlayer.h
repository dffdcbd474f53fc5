#pragma once

#include "Features/Common/User/UserDataProvider.h"
#include "Support/BoardPlayer.h"
#include "Support/Player.h"

namespace Tilvane {

// Plays levels by touches at places on the screen.
class LevelPlayer : public Player {
 public:
  // Opens that level and taps its tutorials away.
  explicit LevelPlayer(int level = 1, PlayerSetup setup = {});
  LevelPlayer(int level, std::string assets) : LevelPlayer(level, PlayerSetup{.assets = std::move(assets)}) {}

  // Goes on from the menu into the current level; LaunchToMenu stays there.
  void Launch() override;
  void LaunchToMenu() { Player::Launch(); }

  // Requests the current level and waits for the end of the transition.
  void OpenLevel();
  void ReadTutorials();

  UserDataProvider& User();
  const Record::LevelData& Level();
  BoardModel Board();

  // The middle of a tile's place.
  Engine::Vec2 PlaceOf(Coordinates place);

  // The word of the tile there, or the address of its picture. Empty where no tile is at rest.
  std::string Read(Coordinates place);

  void Carry(Coordinates from, Coordinates to, double seconds = 0.1);  // without lifting the finger
  void Drag(Coordinates from, Coordinates to);
  using Player::Tap;
  void Tap(Coordinates place);

  // The next move towards the solution, if there is one.
  bool PlayMove();
};

}  // namespace Tilvane
