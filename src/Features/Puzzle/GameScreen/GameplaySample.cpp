/*
 * Fills the gameplay screen with a ready level, so that it can be seen without playing up to it.
 * ShowSample has the factory build a component and attaches it to the screen's object. On Awake
 * the component picks a level by the object's name, lays it out, sets up the screen and builds a
 * board with its tile views, which it owns.
 */
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Puzzle/Board/TileViewsController.h"
#include "Features/Puzzle/GameScreen/GameplayScreen.h"
#include "Features/Puzzle/LevelLoading/LevelLayout.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

namespace {

constexpr int SampleLevel = 48;

// Lays out a shipped level of the kind that the screen's template is meant for. The player's record is not
// touched.
class GameplaySample : public Engine::Component {
 public:
  GameplaySample(const Engine::Catalog& catalog, PictureLevelsContentSyncer& pictureLevels,
                 Engine::Templates& templates, ISfxPlayer& sounds, IHapticsService& haptics)
      : _catalog(catalog),
        _pictureLevels(pictureLevels),
        _templates(templates),
        _sounds(sounds),
        _haptics(haptics) {}

 private:
  LevelInfo ReadLevel() const {
    // The suffix is tested first: a name ending in _PL takes picture level 1, otherwise one
    // containing 7x5 takes that list, and the rest take 6x4.
    const std::string& address = Object().Name();
    if (address.ends_with("_PL")) return _pictureLevels.GetLevelData(1);
    const std::string list = address.contains("7x5") ? "levels/en/7x5" : "levels/en/6x4";
    // Entries count from 0, so level 48 is entry 47. The list must contain it, as value() has no
    // fallback.
    return LevelList(_catalog.ReadText(list), _catalog.ReadText(list + "-map")).Read(SampleLevel - 1).value();
  }

  void Awake() override {
    LevelInfo level = ReadLevel();
    // LayOut also reorders the level itself, so pictureCategoryCells may be read only after this.
    const auto data = std::make_shared<Record::LevelData>(LayOut(level, 0));
    _board.emplace(data, level.pictureCategoryCells, SpecialTiles());

    GameplayScreen& screen = *Object().Find<GameplayScreen>();
    screen.SkipAnimation();
    screen.Initialize({.number = SampleLevel}, *data);
    screen.Boosters().Show(
        {{.type = BoosterType::ShowColorHint, .state = BoosterState::Available, .count = 3},
         {.type = BoosterType::CategoryHint, .state = BoosterState::PurchasableWithCurrency, .price = 100}});
    _tiles.emplace(*_board, screen.Field(), _templates, _sounds, _haptics);
  }

  const Engine::Catalog& _catalog;
  PictureLevelsContentSyncer& _pictureLevels;
  Engine::Templates& _templates;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  // Declared before _tiles, so that it is destroyed after the views built on it.
  std::optional<BoardModel> _board;
  std::optional<TileViewsController> _tiles;
};

}  // namespace

void GameplayScreen::ShowSample(Velmora::IFactory& factory) {
  Object().Attach(factory.Create<GameplaySample>());
}

}  // namespace Tilvane
