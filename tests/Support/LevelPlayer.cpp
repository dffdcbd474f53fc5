/*
 * Turns board coordinates into touches and reads tiles back from the scene. Board() builds a model
 * from the saved level, PlayMove() lets FindMove choose a step on it, and Tap or Drag performs
 * that step where PlaceOf() points. PlaceOf() needs the field to be in the scene.
 */
#include "Support/LevelPlayer.h"

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Puzzle/Board/GameFieldController.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"

namespace Tilvane {

// The level id is set before OpenLevel, so the level that opens is the one asked for, even if the
// launch had already begun another. For level 1 the id stays as it is, and a level is requested
// only if the game stopped at the menu.
LevelPlayer::LevelPlayer(int level, PlayerSetup setup) : Player(std::move(setup)) {
  Wait(0.5);
  if (level > 1) User().UpdateLevelId(level);
  if (level > 1 || Find("MainMenuScreen")) OpenLevel();
  Wait(2);
  ReadTutorials();
}

void LevelPlayer::Launch() {
  Player::Launch();
  if (Find("MainMenuScreen")) OpenLevel();
}

void LevelPlayer::OpenLevel() {
  WaitForTransition();
  Get<ChangeRootStateNotifier>().RequestCoreGame({});
  WaitForTransition();
}

void LevelPlayer::ReadTutorials() {
  while (Find("next")) {
    Tap("next");
    Wait(0.3);
  }
}

UserDataProvider& LevelPlayer::User() { return Get<UserDataProvider>(); }
const Record::LevelData& LevelPlayer::Level() { return *User().LevelData(); }

BoardModel LevelPlayer::Board() {
  if (Level().pictureLevel) return {std::make_shared<Record::LevelData>(Level()), {}, {}};
  const LevelInfo level = Get<ILevelsConverterHandler>().GetLevelData(User().LevelNumInMap());
  SpecialTiles special;
  special.doubleSided = Get<DoubleSidedTileService>().GetSavedDoubleSidedData(Level().levelUniqId);
  if (level.anagram || level.blanks) {
    special.cipherWords = Get<CipherWordsProvider>().GetCipherWordsForCurrentLevel(level);
  }
  return {std::make_shared<Record::LevelData>(Level()), {}, std::move(special)};
}

Engine::Vec2 LevelPlayer::PlaceOf(Coordinates place) {
  const Engine::SceneObject& field = *Find("field");
  const GameFieldController cells(field.Size(), GetGameFieldSettings(Level().size));
  return field.ToCanvas().Apply(field.LocalRect().min + cells.GetPositionByCoordinates(place));
}

std::string LevelPlayer::Read(Coordinates place) {
  Engine::Vec2 expected = PlaceOf(place);
  const BoardModel board = Board();
  // A finished row of a picture level is drawn 15% closer to its mirror image. With four columns
  // at 0, 100, 200 and 300, the first tile is expected at 0.85 * 0 + 0.15 * 300 = 45 and the last
  // at 255.
  if (Level().pictureLevel && !board.IsExtraCategoryStarted() && board.At(place)->isColorCategoryCompleted) {
    const Engine::Vec2 opposite = PlaceOf({board.Size().columnCount - 1 - place.x, place.y});
    expected = Mix(opposite, expected, 0.85f) + Engine::Vec2{0, 15};  // the row stays drawn together
  }
  for (const auto& tile : Find("tiles")->Children()) {
    // A tile more than one unit away is still moving or belongs to another place.
    if ((tile->CanvasPosition() - expected).Length() > 1 || !tile->IsActive()) continue;
    const auto& picture = tile->Get<Engine::Image>("picture");
    return picture.Object().IsActive() ? picture.Address() : tile->Get<Engine::Label>("word").Text();
  }
  return "";
}

void LevelPlayer::Carry(Coordinates from, Coordinates to, double seconds) {
  const Engine::Vec2 start = PlaceOf(from), end = PlaceOf(to);
  Press(start);
  for (int step = 1; step <= 6; ++step) {
    MoveTo(Mix(start, end, static_cast<float>(step) / 6));
    Wait(seconds / 6);
  }
}

void LevelPlayer::Drag(Coordinates from, Coordinates to) {
  Carry(from, to);
  Lift();
}

void LevelPlayer::Tap(Coordinates place) {
  Press(PlaceOf(place));
  Wait(0.05);
  Lift();
}

bool LevelPlayer::PlayMove() {
  ReadTutorials();
  const auto move = FindMove(Board());
  if (!move) return false;
  // FindMove marks a tap by giving the same place twice.
  move->from == move->to ? Tap(move->from) : Drag(move->from, move->to);
  return true;
}

}  // namespace Tilvane
