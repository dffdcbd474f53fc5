#pragma once

#include "Features/Board/GameFieldController.h"
#include "Features/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/User/UserDataProvider.h"
#include "Support/BoardPlayer.h"
#include "Support/Player.h"

namespace Tilvane {

// Plays levels by touches at places on the screen.
class LevelPlayer : public Player {
 public:
  static constexpr double UntilTilesAreThere = 1.3;

  using Player::Player;

  UserDataProvider& User() { return TheGame().Services().Get<UserDataProvider>(); }
  const Record::LevelData& Level() { return *User().LevelData(); }

  // The middle of a tile's place.
  Engine::Vec2 PlaceOf(Coordinates place) {
    const Engine::SceneObject& field = *Find("field");
    const GameFieldController cells(field.Size(), GetGameFieldSettings(Level().size, Level().pictureLevel));
    return field.ToCanvas().Apply(field.LocalRect().min + cells.GetPositionByCoordinates(place));
  }

  void Carry(Coordinates from, Coordinates to, double seconds = 0.1) {
    const Engine::Vec2 start = PlaceOf(from), end = PlaceOf(to);
    Press(start);
    for (int step = 1; step <= 6; ++step) {
      MoveTo(Mix(start, end, static_cast<float>(step) / 6));
      Wait(seconds / 6);
    }
  }
  void Drag(Coordinates from, Coordinates to) {
    Carry(from, to);
    Lift();
  }
  void Tap(Coordinates place) {
    Press(PlaceOf(place));
    Wait(0.05);
    Lift();
  }
  using Player::Tap;

  // The next move towards the solution, if there is one.
  bool PlayMove() {
    const auto& sides = TheGame().Services().Get<DoubleSidedTileService>();
    const BoardModel board(std::make_shared<Record::LevelData>(Level()), {},
                           {.doubleSided = sides.GetSavedDoubleSidedData(Level().levelUniqId)});
    const auto move = FindMove(board);
    if (!move) return false;
    move->from == move->to ? Tap(move->from) : Drag(move->from, move->to);
    return true;
  }
};

}  // namespace Tilvane
