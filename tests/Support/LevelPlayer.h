#pragma once

#include <fstream>

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/Board/GameFieldController.h"
#include "Features/Puzzle/Board/TilePicture.h"
#include "Features/Puzzle/Board/TileView.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Support/BoardPlayer.h"
#include "Support/Player.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {

// Plays levels by touches at places on the screen.
class LevelPlayer : public Player {
 public:
  explicit LevelPlayer(int level = 1, std::string assets = ShippedAssets()) : Player(std::move(assets)) {
    Wait(0.5);
    if (level > 1) {
      User().UpdateLevelId(level);
      TheGame().Services().Get<ChangeRootStateNotifier>().RequestCoreGame();
    }
    Wait(2);
    ReadTutorials();
  }

  void ReadTutorials() {
    while (Find("next")) {
      Tap("next");
      Wait(0.3);
    }
  }

  UserDataProvider& User() { return TheGame().Services().Get<UserDataProvider>(); }
  const Record::LevelData& Level() { return *User().LevelData(); }
  BoardModel Board() {
    auto& services = TheGame().Services();
    const LevelInfo level = services.Get<DefaultLevelsContentSyncer>().GetLevelData(User().LevelNumInMap());
    SpecialTiles special;
    special.doubleSided = services.Get<DoubleSidedTileService>().GetSavedDoubleSidedData(level.uuid);
    if (level.anagram || level.blanks) {
      special.cipherWords = services.Get<CipherWordsProvider>().GetCipherWordsForCurrentLevel(level);
    }
    return {std::make_shared<Record::LevelData>(Level()), {}, std::move(special)};
  }

  // The middle of a tile's place.
  Engine::Vec2 PlaceOf(Coordinates place) {
    const Engine::SceneObject& field = *Find("field");
    const GameFieldController cells(field.Size(), GetGameFieldSettings(Level().size, Level().pictureLevel));
    return field.ToCanvas().Apply(field.LocalRect().min + cells.GetPositionByCoordinates(place));
  }

  // What the player reads there, or sees: the address of a picture. Nothing where no tile is at rest.
  std::string Read(Coordinates place) {
    for (const auto& tile : Find("tiles")->Children()) {
      if ((tile->CanvasPosition() - PlaceOf(place)).Length() > 1 || !tile->IsActive()) continue;
      const auto& picture = tile->Get<Engine::Image>("picture");
      return picture.Object().IsActive() ? picture.Address() : tile->Get<Engine::Label>("word").Text();
    }
    return "";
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
  using Player::Tap;
  void Tap(Coordinates place) {
    Press(PlaceOf(place));
    Wait(0.05);
    Lift();
  }

  // The next move towards the solution, if there is one.
  bool PlayMove() {
    ReadTutorials();
    const auto move = FindMove(Board());
    if (!move) return false;
    move->from == move->to ? Tap(move->from) : Drag(move->from, move->to);
    return true;
  }
};

}  // namespace Tilvane
