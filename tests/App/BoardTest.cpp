/*
 * Plays whole levels through touches and compares what the screen shows with what the board's
 * model says. ExpectToSeeTheBoard is the common yardstick: it reads the tiles from the scene and
 * derives the expected text from the model, so it is meant for moments when animations are over.
 * LevelTest repeats its tests for levels of many kinds, InterruptedDragTest breaks off a drag in
 * several ways, and the single tests cover tutorials, hints and missing assets. Relaunching the
 * player in the middle of a test checks that progress and looks survive a restart.
 */
#include <cmath>
#include <gtest/gtest.h>
#include <set>
#include <sstream>

#include "Engine/Core/Format.h"
#include "Engine/Text/Letters.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Popups/GenericPopup.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Puzzle/Board/TilePicture.h"
#include "Features/Puzzle/GameScreen/GameplayScreen.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

// In seconds. A solved category sets off a longer show than a plain move, and the board can be
// compared once that is over.
constexpr double UntilAllIsStill = 6;

// Works on a copy of the model taken at the start, so nothing should be moving or changing while
// it runs.
void ExpectToSeeTheBoard(LevelPlayer& player) {
  const BoardModel board = player.Board();
  for (const Tile& tile : board.VisibleTiles()) {
    // A text level outranks the rest: its tiles show words even when their picture category is
    // completed. In other levels a completed picture category turns its tiles into pictures.
    const bool showsPictures =
        !player.Level().textLevel && (player.Level().pictureLevel || tile.isPictureCategoryCompleted);
    // Picture addresses are in lower case, so a tile with the word "Cat" would be expected as
    // "pictures/cat".
    const std::string shown =
        showsPictures ? "pictures/" + Engine::ToLower(tile.word) : board.ShownWord(tile);
    EXPECT_EQ(player.Read(tile.coordinates), shown) << tile.coordinates.x << ", " << tile.coordinates.y;
  }
  // Compares in both directions: a hint in the model must be visible, and without one no hint may
  // be left over on the screen.
  EXPECT_EQ(player.Find("hinted-category") != nullptr, !board.HintedCategory().empty());
}

int Round(float value) { return static_cast<int>(std::lround(value)); }

// Packs red, green and blue into one number without leading zeros: red 0, green 0.5 and blue 0
// give "#8000". That is enough for comparing, as different rounded colors still give different
// texts.
std::string InHex(const Engine::Color& color) {
  std::ostringstream text;
  text << '#' << std::hex << (Round(color.r * 255) << 16 | Round(color.g * 255) << 8 | Round(color.b * 255));
  return text.str();
}

// Everything that an object and those below it show, each thing with its place.
void Describe(const Engine::SceneObject& object, std::multiset<std::string>& look) {
  // Something hidden or practically transparent is left out together with all that lies below it.
  if (!object.IsActiveInTree() || object.GetGroup().alpha < 0.01f) return;
  const Engine::Rect place = object.CanvasRect();
  const auto add = [&](const std::string& what) {
    // Places and sizes are rounded to whole units, so that tiny differences in floating point
    // numbers rarely count as a change.
    look.insert(Engine::Fill("{0} at {1} {2}, {3} x {4}: ", object.Name(), Round(place.min.x),
                             Round(place.min.y), Round(place.Size().x), Round(place.Size().y)) +
                what);
  };
  if (const auto* plate = object.Find<Engine::Plate>()) {
    const Engine::Plate::Look& face = plate->GetLook();
    add(Engine::Fill("{0} border {1} {2} lip {3}", InHex(face.top), InHex(face.border),
                     Round(face.borderWidth), Round(face.lipHeight)));
  }
  if (const auto* label = object.Find<Engine::Label>()) add(label->Text() + " " + InHex(label->GetColor()));
  if (const auto* image = object.Find<Engine::Image>()) add(image->Address());
  for (const auto& child : object.Children()) Describe(*child, look);
}

// Asks whether a line occurs in the other look at all, not how often: a line found twice in the
// first and once in the second is not reported.
std::string OnlyInFirst(const std::multiset<std::string>& first, const std::multiset<std::string>& second) {
  std::string lines;
  for (const std::string& line : first) {
    if (!second.contains(line)) lines += line + "\n";
  }
  return lines;
}

// The name also becomes the name of the test instance, so it has to be unique and consist of
// letters, digits or underscores.
struct Kind {
  std::string name;
  int level;
  bool isOfPictures = false;
};

class LevelTest : public testing::TestWithParam<Kind> {
 protected:
  std::string Assets() {
    // Puts the picture levels in the place of the usual ones, so that level numbers refer to them
    // from here on.
    if (GetParam().isOfPictures) assets.Exchange("LevelsContainer", "PictureLevelsContainer");
    return assets.Path();
  }

  // Must stay above the player: members are initialized in the order of their declaration, and the
  // player's initializer calls Assets(), which uses this one.
  ChangedAssets assets;
  LevelPlayer player{GetParam().level, {.assets = Assets(), .configure = [](Config::RemoteConfigs& configs) {
                                          // Without their timer, picture levels cannot run out of
                                          // time during the long waits of these tests.
                                          configs.pictureLevelsData.timerEnabled = false;
                                        }}};
};

TEST_P(LevelTest, IsPlayedByTouchesUntilTheWinScreen) {
  player.TryTap("CategoryHint");
  for (int move = 0; player.User().LevelNum() == GetParam().level; ++move) {
    // Bounds the loop, so that a level that makes no progress fails the test and does not hang it.
    ASSERT_LT(move, 100);
    const int solved = player.Level().CompletedTotalCategoryCount();
    ASSERT_TRUE(player.PlayMove());
    const bool isSolved = player.Level().CompletedTotalCategoryCount() > solved;
    // With the level complete, the board gives way to the win screen, so it is not compared any
    // more.
    if (player.Level().IsLevelComplete()) break;
    // Plain moves are followed by the next one after 0.3 seconds; the board is given time to
    // settle and compared only when the number of completed categories has grown.
    player.Wait(isSolved ? UntilAllIsStill : 0.3);
    if (isSolved) ExpectToSeeTheBoard(player);
  }
  ASSERT_TRUE(player.WaitFor("next-level"));
  // Every win is a reason to look for newer levels, for the first time in this run.
  EXPECT_FALSE(player.TheGame().Services().Get<ContentUpdateAttemptArbiter>().ShouldAttemptUpdate());
}

TEST_P(LevelTest, ColorHintsTellColorsAlone) {
  player.User().UserData().boosterData->colorHintsCount = 99;
  const std::span<const Tile> tiles = player.Level().tileData;
  const std::size_t visible = player.Board().VisibleTiles().size();
  // The first entries of the tile data are the visible ones, so the loop ends when all of these
  // carry a color hint. Tiles beyond them may stay without one.
  for (int hint = 0; !std::ranges::all_of(tiles.first(visible), &Tile::isColorHintActivate); ++hint) {
    ASSERT_LT(hint, 30);
    player.Tap("ShowColorHint");
    player.Wait(1);
    ExpectToSeeTheBoard(player);
  }
}

TEST_P(LevelTest, HastyFingersAndRestartsDoNoHarm) {
  Record::UserData& user = player.User().UserData();
  user.boosterData->colorHintsCount = user.boosterData->categoryHintsCount = 99;
  user.anagramData.anagramHintsCount = user.blanksData.hintsCount = 99;
  Engine::Random random;
  // A fixed seed makes the run repeatable, so a failure can be reproduced.
  random.Seed(7);
  const auto place = [&] { return Coordinates{random.NextInt(0, 6), random.NextInt(0, 4)}; };
  for (int move = 0; move < 150 && player.User().LevelNum() == GetParam().level; ++move) {
    switch (random.NextInt(0, 8)) {
      case 0: player.Tap(place()); break;
      case 1:
        for (const char* hint : {"ShowColorHint", "CategoryHint", "Anagram", "Blanks"}) {
          player.TryTap(hint);
        }
        break;
      case 2:
      case 3:
        player.Carry(place(), place(), 0.05);
        player.Lift();
        break;
      // The remaining numbers make a proper move, so that the level advances in spite of the
      // random touches.
      default: player.PlayMove();
    }
    player.Wait(0.01 * random.NextInt(0, 30));
    // The expensive comparison comes after moves 29, 59, 89, 119 and 149, unless the level is
    // complete by then.
    if (move % 30 != 29 || player.Level().IsLevelComplete()) continue;
    player.Wait(UntilAllIsStill);
    player.ReadTutorials();
    player.Wait(1);
    ExpectToSeeTheBoard(player);
    const std::string tiles = Velmora::ToJson(player.Level().tileData);
    const auto lookAtScreen = [&] {
      // Begins at the parent of the field, so that what stands beside the tiles is compared as
      // well.
      std::multiset<std::string> look;
      Describe(*player.Find("field")->Parent(), look);
      return look;
    };
    const auto before = lookAtScreen();
    player.Launch();
    player.Wait(3);
    EXPECT_EQ(Velmora::ToJson(player.Level().tileData), tiles);
    const auto after = lookAtScreen();
    // Comparing both ways separates what was lost from what was added, and the failure message
    // lists the lines themselves.
    EXPECT_EQ(OnlyInFirst(before, after), "") << "is gone after a restart";
    EXPECT_EQ(OnlyInFirst(after, before), "") << "is new after a restart";
  }
}

INSTANTIATE_TEST_SUITE_P(OfEveryKind, LevelTest,
                         testing::Values(Kind{"Words", 1}, Kind{"ExtraCategory", 7}, Kind{"DoubleSided", 24},
                                         Kind{"Anagrams", 26}, Kind{"Blanks", 36}, Kind{"Pictures", 1, true},
                                         Kind{"PicturesThatMerge", 8, true}, Kind{"ManyPictures", 16, true},
                                         Kind{"PicturesWithExtraCategory", 11, true}, Kind{"Text", 18},
                                         Kind{"TextWithExtraCategory", 58}, Kind{"WordsThatMerge", 28}),
                         [](const auto& kind) { return kind.param.name; });

TEST(BoardTest, WhatHasNoPictureIsWritten) {
  ChangedAssets assets;
  assets.Exchange("LevelsContainer", "PictureLevelsContainer");
  assets.Remove("pictures/");
  LevelPlayer player(1, assets.Path());
  for (const Tile& tile : player.Board().VisibleTiles()) EXPECT_EQ(player.Read(tile.coordinates), tile.word);

  ConsoleLines console;
  // Asks twice for the same missing picture; the console must hold a single line afterwards, so
  // the message is not repeated.
  for (int look = 0; look < 2; ++look)
    EXPECT_EQ(GetPictureLevelSprite(player.TheGame().Scene().Resources().pictures, "Nothing"), "");
  EXPECT_EQ(console.Take(), "CategorySettingsHolder GetPictureLevelIcon couldn't load icon for Nothing\n");
}

TEST(BoardTest, TilesThatAppearDontRunIntoEachOther) {
  Player player;
  // Sixty steps of 0.02 seconds watch the whole entrance. At each step the right edge of the first
  // tile must not pass the left edge of the second.
  for (double time = 0; time < 1.2; time += 0.02) {
    player.Wait(0.02);
    const auto& tiles = player.Find("tiles")->Children();
    ASSERT_EQ(tiles.size(), 24);
    EXPECT_LE(tiles[0]->CanvasRect().max.x, tiles[1]->CanvasRect().min.x) << time;
  }
}

TEST(BoardTest, ATileThatCantStayGoesBack) {
  LevelPlayer player(24);
  const BoardModel board = player.Board();
  // Looks for a tile that has sides according to the board; level 24 must have one among its
  // visible tiles, as the result is used without a check.
  const auto sides =
      std::ranges::find_if(board.VisibleTiles(), [&](const Tile& tile) { return board.SidesOf(tile); });
  // One step to the right and one down, wrapping at the edges of the 6 x 4 board: from 5, 3 it
  // would be 0, 0.
  const Coordinates twoSided = sides->coordinates, other{(twoSided.x + 1) % 6, (twoSided.y + 1) % 4};
  player.Drag(other, twoSided);
  player.Drag(twoSided, other);
  // Row 5 lies outside the board, whose rows run from 0 to 3.
  player.Drag(other, {other.x, 5});
  player.Wait(1);
  ExpectToSeeTheBoard(player);
  // The model was copied before the drags, so this proves that the tile stayed where it was and
  // not just that screen and model agree.
  EXPECT_EQ(player.Read(other), board.ShownWord(*board.At(other)));
}

TEST(BoardTest, EverythingIsAsItWasAfterARestart) {
  LevelPlayer player(7);
  while (!player.Level().IsExtraCategoryReady()) {
    const int completed = player.Level().CompletedTotalCategoryCount();
    while (player.Level().CompletedTotalCategoryCount() == completed) ASSERT_TRUE(player.PlayMove());
    const int now = player.Level().CompletedTotalCategoryCount();
    // The wait grows with the progress, 0.2 seconds after one category and 0.6 after three, so the
    // restarts hit different moments.
    player.Wait(0.2 * now);  // in the middle of the show
    player.Launch();
    player.Wait(3);
    EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), now);
    // There is one banner for each completed category and one more as soon as the extra category
    // is ready.
    EXPECT_EQ(player.Find("banners")->Children().size(),
              now + (player.Level().IsExtraCategoryReady() ? 1 : 0));
    ExpectToSeeTheBoard(player);
  }
  EXPECT_TRUE(player.Find("TutorialSecondScreen"));  // not read yet
}

TEST(BoardTest, AHintPaintsTilesAndIsTakenFromTheStock) {
  LevelPlayer player(20);
  const int stock = player.User().UserData().boosterData->colorHintsCount;
  player.Tap("ShowColorHint");
  EXPECT_EQ(player.User().UserData().boosterData->colorHintsCount, stock - 1);
  EXPECT_GT(std::ranges::count_if(player.Level().tileData, &Tile::isColorHintActivate), 0);
  player.Tap("CategoryHint");
  EXPECT_TRUE(player.Find("hinted-category"));
  EXPECT_FALSE(player.Find("tip"));
  player.Launch();
  player.Wait(1);
  EXPECT_TRUE(player.Find("hinted-category"));

  // The view of the ads break takes the hint off the screen at once; after 2.1 seconds the hint
  // must have returned by itself.
  player.Find("Game_6x4")->Find<GameplayScreen>()->UpdateAdsBreakView(3, true);
  EXPECT_FALSE(player.Find("hinted-category"));
  player.Wait(2.1);
  EXPECT_TRUE(player.Find("hinted-category"));
}

TEST(BoardTest, NewPlayersAreToldOnceHowToPlayAndLoseNoTime) {
  Player player;
  player.Wait(2);
  auto& user = player.TheGame().Services().Get<UserDataProvider>();
  const int time = user.LevelTime();
  player.Wait(5);
  // Five seconds pass with the tutorial open, and the time of the level stands still.
  EXPECT_EQ(user.LevelTime(), time);
  for (int page = 1; page <= 3; ++page) {
    EXPECT_TRUE(player.Find("TutorialFirstScreen"));
    player.Tap("next");
    // The first tap comes 2 + 5 = 7 seconds after the start. The later pages are left without any
    // waiting, so their time is 0.
    EXPECT_EQ(user.TutorialTime(), page == 1 ? 7 : 0);
  }
  player.Launch();
  player.Wait(2);
  EXPECT_FALSE(player.Find("TutorialFirstScreen"));
}

TEST(BoardTest, ALevelIsPlayedWithoutItsTutorialWhenThatIsMissing) {
  ChangedAssets assets;
  assets.Remove("Tutorial");
  LevelPlayer player(7, assets.Path());
  const int time = player.User().LevelTime();
  while (player.PlayMove()) player.Wait(1);
  // Without the tutorial nothing holds the clock back, so it has to run during the moves.
  EXPECT_GT(player.User().LevelTime(), time + 10);
  player.Wait(UntilAllIsStill);
  EXPECT_EQ(player.User().LevelNum(), 8);
}

TEST(BoardTest, GarbledWordsAreExplainedOnce) {
  LevelPlayer player(26);
  EXPECT_TRUE(player.User().UserData().anagramData.hasShownTutorial);
  EXPECT_FALSE(player.User().UserData().blanksData.hasShownTutorial);
  player.User().UpdateLevelId(36);
  // Two different stocks, so that the count on the button reveals which of them is shown.
  player.User().UserData().anagramData.anagramHintsCount = 3;
  player.User().UserData().blanksData.hintsCount = 5;
  player.Launch();
  player.Wait(2);
  EXPECT_TRUE(player.Find("TutorialBlanks"));
  player.ReadTutorials();
  EXPECT_EQ(player.Text("Blanks/count-text"), "5");
  player.Launch();
  player.Wait(2);
  EXPECT_FALSE(player.Find("next"));
}

struct Interruption {
  std::string name;
  std::function<void(LevelPlayer&)> happen;
};

// Sends the event twice: first with the value that means leaving, then with its opposite. That
// value is false for the focus and true for the pause, hence the parameter.
void LeaveAndReturn(Player& player, Engine::Task<> (Game::*event)(bool), bool whenLeaving) {
  Engine::TaskScope work;
  for (const bool value : {whenLeaving, !whenLeaving}) {
    work.Start((player.TheGame().*event)(value));
    player.Wait(0.1);
  }
}

class InterruptedDragTest : public testing::TestWithParam<Interruption> {};

TEST_P(InterruptedDragTest, TheTileIsBackAndTheBoardAlive) {
  LevelPlayer player(39);  // against time
  // The finger stays down after this, so the tile is in the air and its place reads as empty when
  // the interruption comes.
  player.Carry({0, 0}, {2, 1});
  EXPECT_EQ(player.Read({0, 0}), "");
  const std::string before = Velmora::ToJson(player.Level().tileData);
  GetParam().happen(player);
  player.Wait(1);
  // Running out of time ends in a restart, after which the tiles may lie differently. In the other
  // cases they must be exactly as before.
  const bool isRestarted = player.Level().levelAttempt > 0;
  EXPECT_TRUE(isRestarted || Velmora::ToJson(player.Level().tileData) == before);
  ExpectToSeeTheBoard(player);
  // The finger leaves the screen after its drag was already broken off; the swap that follows
  // shows that this leaves the board usable.
  player.Lift();

  const std::string first = player.Read({0, 0}), second = player.Read({2, 1});
  player.Drag({0, 0}, {2, 1});
  player.Wait(1);
  EXPECT_EQ(player.Read({0, 0}), second);
  EXPECT_EQ(player.Read({2, 1}), first);
}

INSTANTIATE_TEST_SUITE_P(
    By, InterruptedDragTest,
    testing::Values(
        Interruption{"LostFocus", [](LevelPlayer& player) { LeaveAndReturn(player, &Game::OnFocus, false); }},
        Interruption{"APause", [](LevelPlayer& player) { LeaveAndReturn(player, &Game::OnPause, true); }},
        Interruption{"APopup",
                     [](LevelPlayer& player) {
                       Engine::TaskScope work;
                       // The service is handed over as a parameter and not captured: the lambda is
                       // a temporary, and its captures would be gone when the coroutine resumes.
                       work.Start([](PopupService& popups) -> Engine::Task<> {
                         co_await popups.Show<GenericPopup>({.address = "SaveNoticePopup"});
                       }(player.TheGame().Services().Get<PopupService>()));
                       player.Wait(0.5);
                     }},
        Interruption{"TheEndOfTime",
                     [](LevelPlayer& player) {
                       EXPECT_FALSE(player.Find("hurry"));
                       // Stops five seconds before the end, when the warning has to be visible.
                       // The 5.6 seconds after that go just beyond the limit.
                       player.Wait(player.Level().LimitationTimeLeft() - 5);
                       EXPECT_TRUE(player.Find("hurry"));
                       player.Wait(5.6);
                       ASSERT_TRUE(player.Find("OutOfTimePopup"));
                       ExpectToSeeTheBoard(player);
                       player.Tap("restartButton");
                       player.Wait(2);
                     }}),
    [](const auto& interruption) { return interruption.param.name; });

}  // namespace
}  // namespace Tilvane
