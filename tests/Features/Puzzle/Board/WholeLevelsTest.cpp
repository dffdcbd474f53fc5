/*
 * Plays each kind of level to its end with random moves and checks three views of the game against
 * each other. The board itself makes the move, a second board rebuilt from saved data makes the
 * same one, and a Spectator follows the returned events alone. After each move that had an effect
 * all three must agree, and then the second board is rebuilt from the new state.
 */
#include <gtest/gtest.h>
#include <map>
#include <set>

#include "Engine/Draw/Painter.h"
#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Features/Puzzle/LevelLoading/LevelLayout.h"
#include "Support/BoardPlayer.h"
#include "Support/ShippedAssets.h"
#include "Support/TestLevels.h"

// Whole levels of every kind, played by somebody who mostly fumbles.
namespace Tilvane {
namespace {

using TestLevels::WithExtraCategory;
using TestLevels::Words;
using Velmora::FromJson;
using Velmora::ToJson;

struct Kind {
  std::string name;
  LevelInfo level;
  SpecialTiles specialTiles;

  // Lets the test framework print a failing case by name instead of by its bytes.
  friend void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }
};

std::vector<Kind> Kinds() {
  const LevelInfo words = Words("6x4");
  // In the double-sided kind C5 starts out already turned, while A2 still has to be.
  return {
      {"Words", words, {}},
      {"LargeWithExtraCategory", WithExtraCategory(Words("7x5")), {}},
      {"Pictures",
       TestLevels::With(&LevelInfo::pictureLevel, TestLevels::WithMerges(words, {"P", "Q", "R", "S"})),
       {}},
      {"DoubleSidedWithKeys",
       WithExtraCategory(words),
       {.doubleSided = {{"A2", {"A", "Back of A2"}}, {"C5", {"C", "Back of C5", true}}},
        .keys = {{"A", "A1"}, {"B", "B1"}}}},
      {"Ciphered", words, {.cipherWords = {.words = {{"A2", "2A"}, {"B4", "4B"}, {"B5", "5B"}}}}},
  };
}

// Knows the board only from what it is told.
class Spectator {
 public:
  // The board is read in full only here; afterwards both maps change through events, so an event
  // that is missing or wrong shows up in Compare.
  explicit Spectator(const BoardModel& board) {
    for (const Tile& tile : board.Level().tileData) _words.insert(tile.word);
    for (const Tile& tile : board.VisibleTiles()) _visible[Place(tile.coordinates)] = tile.word;
  }

  void Watch(const std::vector<BoardEvent>& events) {
    for (const BoardEvent& event : events) std::visit([this](const auto& told) { Play(told); }, event);
  }

  void Compare(const BoardModel& board) {
    std::multiset<std::string> words;
    std::map<std::pair<int, int>, std::string> visible;
    for (const Tile& tile : board.Level().tileData) words.insert(tile.word);
    for (const Tile& tile : board.VisibleTiles()) {
      visible[Place(tile.coordinates)] = tile.word;
      EXPECT_EQ(tile.isColorCategoryCompleted, _solved.contains(tile.coordinates.y));
    }
    EXPECT_EQ(words, _words);
    EXPECT_EQ(visible, _visible);
    // With this count the board has no gaps after a move, as every merged row is filled up again.
    EXPECT_EQ(std::ssize(visible), board.Size().VisibleTileViewCount());
    EXPECT_EQ(board.IsLevelComplete(), _completions == 1);
  }

 private:
  // The row comes first so that a whole row is one unbroken range of the map.
  static std::pair<int, int> Place(Coordinates at) { return {at.y, at.x}; }

  void Play(const TilesSwapped& told) {
    // Solved rows are closed to swaps at first. In the extra phase they open up, but a tile may
    // only move within its row.
    EXPECT_TRUE(_isExtraPhase ? told.dragged.y == told.target.y
                              : !_solved.contains(told.dragged.y) && !_solved.contains(told.target.y));
    std::swap(_visible.at(Place(told.dragged)), _visible.at(Place(told.target)));
  }
  void Play(const PictureRowMerged& told) {
    for (auto tile = _visible.lower_bound({told.row, 0}); tile != _visible.lower_bound({told.row + 1, 0});) {
      // Erasing by value removes every equal word, so this holds only while words on the board are
      // unique.
      _words.erase(tile->second);
      tile = _visible.erase(tile);
    }
    _words.insert(_visible[Place(told.merged.coordinates)] = told.merged.word);
  }
  void Play(const BoardRefilled& told) {
    // The order of the moves matters: each must end on a place that is already empty. New tiles
    // come last and fill what is left.
    for (const auto& [from, to] : told.moves) {
      EXPECT_FALSE(_solved.contains(from.y));
      EXPECT_TRUE(_visible.emplace(Place(to), _visible.at(Place(from))).second);
      _visible.erase(Place(from));
    }
    for (const Tile& tile : told.appeared)
      EXPECT_TRUE(_visible.emplace(Place(tile.coordinates), tile.word).second);
  }
  void Play(const RowCompleted& told) { EXPECT_TRUE(_solved.insert(told.row).second); }
  void Play(const ExtraPhaseStarted&) { _isExtraPhase = true; }
  void Play(const LevelCompleted&) { ++_completions; }
  // Catches the events that change nothing recorded here; the overloads for exact types are
  // preferred to this template.
  void Play(const auto&) {}

  std::multiset<std::string> _words;  // hidden ones too
  std::map<std::pair<int, int>, std::string> _visible;
  std::set<int> _solved;
  bool _isExtraPhase = false;
  int _completions = 0;
};

std::unique_ptr<BoardModel> Restart(const BoardModel& board,
                                    const std::vector<TileInfo>& pictureCategoryCells) {
  auto level = std::make_shared<Record::LevelData>();
  // The copy carries over locks and cipher words. Sides and keys are cleared first, so that what
  // the new board has of them comes from the JSON alone.
  SpecialTiles special = board.Specials();
  special.doubleSided.clear();
  special.keys.clear();
  EXPECT_TRUE(FromJson(ToJson(board.Level()), *level));
  EXPECT_TRUE(FromJson(ToJson(board.Specials().doubleSided), special.doubleSided));
  EXPECT_TRUE(FromJson(ToJson(board.Specials().keys), special.keys));
  return std::make_unique<BoardModel>(level, pictureCategoryCells, special);
}

class WholeLevelsTest : public testing::TestWithParam<Kind> {};

TEST_P(WholeLevelsTest, StaySoundAfterEveryMove) {
  LevelInfo level = GetParam().level;
  const auto data = std::make_shared<Record::LevelData>(LayOut(level, 0));
  BoardModel board(data, level.pictureCategoryCells, GetParam().specialTiles);
  Spectator spectator(board);
  int saves = 0;
  const Engine::Connection changed = board.Changed.Subscribe([&] { ++saves; });

  Engine::Random random;
  random.Seed(1);
  // The ranges reach beyond the largest board, so some moves name places that do not exist and
  // must be refused.
  const auto anyPlace = [&] { return Coordinates{random.NextInt(0, 8), random.NextInt(0, 7)}; };
  auto restarted = Restart(board, level.pictureCategoryCells);
  for (int moves = 0; !board.IsLevelComplete() && !HasFailure(); ++moves) {
    ASSERT_LT(moves, 10000);
    // Fumbling alone might never finish a level. From move 2000 on nearly a quarter of the choices
    // ask FindMove instead, and value() throws if it finds no move on an unfinished board.
    const int choice = random.NextInt(0, moves < 2000 ? 100 : 130);
    const BoardMove move = choice < 100 ? BoardMove{anyPlace(), anyPlace()} : FindMove(board).value();
    const auto play = [&](BoardModel& played) {
      // Both boards draw from the same seed, so equal states must give equal hints.
      Engine::Random luck;
      luck.Seed(moves);
      if (choice == 0) return played.ShowColorHint(ColorHintType(moves % 3), 2, luck);
      if (choice == 1) return played.ShowCategoryHint(luck);
      if (choice == 2) return played.RevealCipherWord();
      return move.Play(played);
    };

    const int savesBefore = saves;
    const std::vector<BoardEvent> events = play(board);
    EXPECT_EQ(play(*restarted).size(), events.size());
    // Changed is raised once for a call that did something, however many events it returned, and
    // not at all for a refused one.
    EXPECT_EQ(saves - savesBefore, events.empty() ? 0 : 1);
    if (events.empty()) continue;
    spectator.Watch(events);
    spectator.Compare(board);
    EXPECT_EQ(ToJson(restarted->Level()), ToJson(board.Level()));
    EXPECT_EQ(ToJson(restarted->Specials().doubleSided), ToJson(board.Specials().doubleSided));
    // Rebuilding after every change makes each state along the way a saved game from which play
    // must continue alike.
    restarted = Restart(board, level.pictureCategoryCells);
  }
  // A finished board refuses further moves, and by then every key must have been collected.
  EXPECT_TRUE(board.Swap({0, 0}, {1, 0}).empty());
  for (const ChestQuestKey& key : board.Specials().keys) EXPECT_TRUE(key.collected);
  const Engine::Catalog catalog(ShippedAssets());
  const Engine::DrawResources resources(catalog);
  const ViewCompletedLevelData solved =
      ViewCompleteLevelDataMapper::Map(board, LevelType::Default, resources.pictures);
  for (const ViewCompletedLevelCategoryData& row : solved.categories) {
    EXPECT_EQ(row.tiles[0].pictureSprite, "");  // there is no picture of that name
    EXPECT_EQ(std::ssize(row.tiles), board.Size().columnCount);
    EXPECT_TRUE(!level.IsHasExtraCategory() || row.tiles[0].colors == GetExtraCategoryData());
  }
}

INSTANTIATE_TEST_SUITE_P(OfEveryKind, WholeLevelsTest, testing::ValuesIn(Kinds()),
                         [](const auto& kind) { return kind.param.name; });

}  // namespace
}  // namespace Tilvane
