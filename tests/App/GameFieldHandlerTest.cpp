/*
 * Plays boards by tap and drag on a real game screen and checks what the handler does and when:
 * how long it refuses input, which events it raises, and what a reset or a win from outside leaves
 * behind. The fixture brings the game to the menu; Open then loads a level and a screen, hands
 * both to the handler and lets the opening play out. Tests note the game time of a drop or an
 * event and measure later times from it. The board counts a finished category at the move itself
 * while the show runs on, and several checks fall into that gap.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <numeric>

#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Plate.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Support/FixedConfigs.h"
#include "Support/LevelPlayer.h"
#include "Support/RecordingHaptics.h"
#include "Support/TestLevels.h"

// The board as a level state sees it, on a screen of its own above the menu.
namespace Tilvane {
namespace {

using testing::Contains;
using testing::DoubleNear;
using testing::ElementsAre;
using TestLevels::With;
using TestLevels::WithExtraCategory;
using TestLevels::WithMerges;
using TestLevels::Words;

constexpr double Frames = 0.06;  // every wait ends up to a frame late

// When each sound was heard last.
struct SoundTimes : SfxPlayerNull {
  explicit SoundTimes(Engine::Loop& loop) : _loop(loop) {}
  using SfxPlayerNull::Play;
  // A later play overwrites the earlier time. A sound that was never played has no entry, and
  // reading it with last[] gives 0, which fails any check against a recent time.
  void Play(SfxPresetId id) override { last[id] = _loop.GameTime().Now(); }
  Engine::Task<> PlayWithDelay(SfxPresetId id, int milliseconds) override {
    // The loop counts in seconds. Dividing by 1000.0 keeps the fraction, so 1100 waits 1.1 s,
    // where an integer division would wait 1 s. The time is noted when the sound is due, not when
    // it was asked for.
    co_await _loop.GameTime().Delay(milliseconds / 1000.0);
    Play(id);
  }
  std::map<SfxPresetId, double> last;

 private:
  Engine::Loop& _loop;
};

// The contrast ratio of web accessibility, (lighter + 0.05) / (darker + 0.05), with white as the
// lighter colour, hence 1.05 on top. A power of 2.2 stands in for the exact sRGB curve. Black
// gives 1.05 / 0.05 = 21 and white gives 1.
double ContrastWithWhite(const Engine::Color& color) {
  const auto linear = [](float part) { return std::pow(part, 2.2); };
  return 1.05 / (0.05 + 0.2126 * linear(color.r) + 0.7152 * linear(color.g) + 0.0722 * linear(color.b));
}

class GameFieldHandlerTest : public testing::Test {
 protected:
  GameFieldHandlerTest() {
    player.Get<ChangeRootStateNotifier>().RequestMainMenu();
    player.Wait(1);
    // Plenty of both hints, so that no test is held up by an empty stock. Tests that need other
    // word counts change the configuration later.
    Record::BoosterData& stock = *player.User().UserData().boosterData;
    stock.colorHintsCount = stock.categoryHintsCount = 99;
    configs->application = {{.boosterDefaultWordCount = 2,
                             .boosterExtraCategoryWordCount = 1,
                             .hintType = "standard",
                             .categoryHintEnabled = true}};
    configs->winStats.levelCompleteViewButtonEnabled = true;
  }

  double Now() { return loop.GameTime().Now(); }
  LevelLoaderProvider& Loader() { return player.Get<LevelLoaderProvider>(); }

  // The board has to exist before the handler is given references to it and to the screen. The
  // closing wait lets the opening finish, and the level's clocks already run during it.
  void Open(const LevelInfo& level, LevelType type = LevelType::Default) {
    board = Loader().LoadLevel(level);
    Engine::TaskScope work;
    // The lambda is a coroutine and its closure is gone after this statement. What it needs after
    // the co_await therefore comes in as parameters, since captures would dangle.
    work.Start([](IScreenService& service, ScreenHandle<GameplayScreen>& loaded) -> Engine::Task<> {
      loaded =
          co_await service.LoadScreenAssetAsync<GameplayScreen>("Game_6x4", ScreenLocation::PopupContainer);
    }(*screens, screen));
    // Gives the load time to finish. The screen handle is used right below, and the task scope
    // ends with this function.
    player.Wait(0.1);
    screen->SkipAnimation();
    screen->Initialize({1}, board->Level());
    field.Initialize({*screen, *board, type});
    player.Wait(1.2);
  }

  void Move() {
    // Without a possible move value() throws, which ends the test instead of repeating a useless
    // touch. A move that starts and ends at the same place is a tap, anything else a drag.
    const BoardMove move = FindMove(*board).value();
    move.from == move.to ? player.Tap(move.from) : player.Drag(move.from, move.to);
  }
  // Steps one frame at a time, so that Now() read afterwards is at most about a frame past the
  // moment input came back. A failed ASSERT leaves only this helper; callers that must stop too
  // wrap the call in ASSERT_NO_FATAL_FAILURE.
  void WaitForInput() {
    for (int step = 0; field.IsInProcess(); ++step) {
      ASSERT_LT(step, 600);
      player.Wait(Engine::Loop::FrameTime);
    }
  }
  // Ends right after the move that completes a category.
  void SolveCategory() {
    // Compares the total with the one at the start, so a swap that completes two categories at
    // once ends the loop as well. The waits come before each move and none follows the last one,
    // so Now() after the call is the time of the winning drop.
    const int solved = board->Level().CompletedTotalCategoryCount();
    for (int move = 0; board->Level().CompletedTotalCategoryCount() == solved; ++move) {
      ASSERT_LT(move, 30);
      player.Wait(0.35);
      WaitForInput();
      Move();
    }
  }
  std::string Counter() { return screen->Object().Get("categories").Get<Engine::Label>("count").Text(); }

  // Members are built in this order and destroyed in reverse. The player comes first because the
  // loop and the services below are taken from it, and the handler comes last so that it goes
  // before the screen and the board it refers to.
  LevelPlayer player;
  Engine::Loop& loop = player.TheGame().Loop();
  FixedConfigs configs;
  SoundTimes sounds{loop};
  RecordingHaptics haptics{loop};
  BoosterFlow::Services hints{player.User(),
                              player.Get<CipherWordsProvider>(),
                              configs,
                              player.Get<Engine::Random>(),
                              player.Get<CurrencyService>(),
                              player.Get<RewardAdsController>(),
                              player.Get<IShopService>(),
                              player.Get<ISpecialOfferService>(),
                              player.Get<InLevelAnalyticsSender>(),
                              loop};
  const WinStatsDataConfigProvider winStats{configs};
  ViewCompletedLevelDataProvider completed{winStats};
  std::unique_ptr<IScreenService> screens = player.TheGame().Services().Create<IScreenService>();
  ScreenHandle<GameplayScreen> screen;
  std::unique_ptr<BoardModel> board;
  GameFieldHandler field{player.User(), player.Get<Engine::Templates>(), sounds, haptics, hints, completed,
                         loop};
};

TEST_F(GameFieldHandlerTest, ASwapBlocksInputUntilItsRowIsPainted) {
  Open(Words());
  player.Drag({0, 0}, {1, 0});
  const double dropped = Now();
  EXPECT_TRUE(field.IsInProcess());
  // The second drag falls into the time when the handler is busy, so the model must keep its word
  // at the place where that drag began.
  const std::string untouched = board->At({0, 3})->word;
  player.Drag({0, 3}, {1, 3});
  EXPECT_EQ(board->At({0, 3})->word, untouched);
  WaitForInput();
  EXPECT_NEAR(Now() - dropped, 0.25, Frames);

  SolveCategory();
  // Completing a category keeps the handler busy far longer than a plain swap: 0.9 s is more than
  // three times the 0.25 s above.
  player.Wait(0.9);
  EXPECT_TRUE(field.IsInProcess());
  WaitForInput();
  EXPECT_EQ(Counter(), "1/4");
}

TEST_F(GameFieldHandlerTest, WhatIsTouchedDuringAMoveFollowsIt) {
  Open(Words());
  const std::string dragged = board->At({0, 3})->word, pressed = board->At({3, 3})->word;
  player.Drag({0, 0}, {1, 0});
  // Carry moves the tile but does not let go. The finger is still down when the handler is free
  // again, and the tile then has to be in it, or Lift would have nothing to drop.
  player.Carry({0, 3}, {1, 3});
  ASSERT_TRUE(field.IsInProcess());
  WaitForInput();
  player.Wait(0.05);
  player.Lift();
  EXPECT_EQ(board->At({1, 3})->word, dragged);

  // The drop just above has started a move of its own, so this press lands in a busy phase again.
  // Here nothing is carried: the tile must be picked up late and go back to its place.
  player.Press(player.PlaceOf({3, 3}));
  ASSERT_TRUE(field.IsInProcess());
  WaitForInput();
  player.Wait(0.2);
  EXPECT_EQ(player.Read({3, 3}), "");  // it is in the player's hand
  player.Lift();
  player.Wait(0.3);
  EXPECT_EQ(player.Read({3, 3}), pressed);

  SolveCategory();
  // Two taps in the busy phase are to count as one hint. The count stays 0 until the handler is
  // free and then becomes 1, not 2.
  player.Tap("ShowColorHint");
  player.Tap("ShowColorHint");
  ASSERT_TRUE(field.IsInProcess());
  EXPECT_EQ(field.HintUsed[BoosterType::ShowColorHint], 0);
  WaitForInput();
  player.Wait(0.05);
  EXPECT_EQ(field.HintUsed[BoosterType::ShowColorHint], 1);

  while (!board->IsLevelComplete()) ASSERT_NO_FATAL_FAILURE(SolveCategory());
  // The board is complete, but its last row is still being shown. A hint asked for now must not be
  // carried out afterwards, so the count stays at 1 through the whole ending.
  player.Tap("ShowColorHint");
  player.Wait(4);
  EXPECT_EQ(field.HintUsed[BoosterType::ShowColorHint], 1);
}

TEST_F(GameFieldHandlerTest, ACategoryHintNamesWhatHasNoPicture) {
  // The level is set to merge a category for which there is no picture, so the hint has to show
  // the name, in capitals.
  Open(WithMerges(Words(), {"Nowhere"}));
  player.Tap("CategoryHint");
  EXPECT_EQ(player.Text("hinted-category/name"), "NOWHERE");
}

TEST_F(GameFieldHandlerTest, TheNameOfAPictureCategoryCanBeRead) {
  Open(With(&LevelInfo::pictureLevel, Words()));
  player.Tap("CategoryHint");
  ASSERT_TRUE(player.Find("hinted-category/name"));
  // Mid grey would fail here: 0.5 to the power of 2.2 is about 0.218, and 1.05 / 0.268 gives 3.9.
  EXPECT_GT(ContrastWithWhite(player.Find("name-plate")->Find<Engine::Plate>()->GetLook().top), 4);
}

TEST_F(GameFieldHandlerTest, AHintTurnsATileThatLiesWrong) {
  Open(With(&LevelInfo::doubleSided, Words()));
  player.User().UserData().boosterData->colorHintsCount = 99;
  // VisibleTiles returns a span, so the iterator stays valid after the temporary is gone. The
  // reference follows this one tile through all the hints below.
  const Tile& tile =
      *std::ranges::find_if(board->VisibleTiles(), [&](const Tile& one) { return board->SidesOf(one); });
  // A tap turns the tile over, so it starts wrong side up whichever way the level dealt it.
  if (board->SidesOf(tile)->isCorrectSide) player.Tap(tile.coordinates);
  player.Wait(1);
  // The tile has sides until a hint has settled it. Hints may pick other tiles first, hence the
  // loop, which ends right after the tap that dealt with this tile.
  for (int hint = 0; board->SidesOf(tile); ++hint) {
    ASSERT_LT(hint, 30);
    player.Wait(0.5);
    player.Tap("ShowColorHint");
  }
  player.Wait(0.1);
  // A turning tile gets narrower but keeps its height. Width is compared with height and not with
  // 1, so a tile scaled evenly to 0.9 is not taken for a turning one.
  const auto isTurning = [](const auto& view) {
    return view->Place().scale.x < 0.8f * view->Place().scale.y;
  };
  EXPECT_EQ(std::ranges::count_if(screen->Object().Get("tiles").Children(), isTurning), 1);
  player.Wait(1);
  EXPECT_EQ(player.Read(tile.coordinates), tile.word);
}

TEST_F(GameFieldHandlerTest, TheAdHookFollowsSwapsOnly) {
  Open(With(&LevelInfo::doubleSided, Words()));
  std::vector<double> calls;
  field.OnAdsTriggerAfterSwap = [&](bool) -> Engine::Task<> {
    calls.push_back(Now());
    co_return;
  };
  const std::span<const Tile> tiles = board->VisibleTiles();
  // Turning a tile over is neither a swap nor a blocking move: input stays open and the hook is
  // not called. The hint below must not call it either.
  player.Tap(
      std::ranges::find_if(tiles, [&](const Tile& tile) { return board->SidesOf(tile); })->coordinates);
  EXPECT_FALSE(field.IsInProcess());
  player.Tap("ShowColorHint");
  player.Wait(2);
  EXPECT_EQ(field.HintUsed[BoosterType::ShowColorHint], 1);

  auto movable = tiles | std::views::filter([&](const Tile& tile) { return board->CanMove(tile); });
  player.Drag(movable.front().coordinates, movable.back().coordinates);
  const double dropped = Now();
  player.Wait(2);
  // One entry proves both things at once: the turn and the hint left no call behind, and the swap
  // made exactly one, 0.75 s after the drop.
  EXPECT_THAT(calls, ElementsAre(DoubleNear(dropped + 0.75, Frames)));

  player.Drag(movable.front().coordinates, movable.back().coordinates);
  // The hook is due 0.75 s after the drop, so a reset at 0.4 s comes in between and has to drop
  // the waiting call.
  player.Wait(0.4);
  field.OnResetLevel();
  player.Wait(2);
  EXPECT_EQ(calls.size(), 1);
}

TEST_F(GameFieldHandlerTest, AResetClearsTilesAndClocksForTheNextOrder) {
  LevelInfo level = Words();
  level.specialMechanic = "timer";
  level.limitation = 90;
  level.sequences.resize(2, {.data = std::vector<int>(24)});
  // The two orders run 0, 1 ... 23 and 23, 22 ... 0. They differ at every index, so a single tile
  // is enough to tell which of them was dealt.
  std::iota(level.sequences[0].data.begin(), level.sequences[0].data.end(), 0);
  std::iota(level.sequences[1].data.rbegin(), level.sequences[1].data.rend(), 0);
  Open(level);
  SolveCategory();
  ASSERT_GT(player.User().LimitationTimePassed(), 0);
  field.OnResetLevel();  // while the row is still being shown
  player.Wait(2);
  EXPECT_FALSE(Loader().HasLevelProgressDefault());
  EXPECT_EQ(player.User().LevelTime(), 0);
  EXPECT_EQ(player.User().LimitationTimePassed(), 0);

  // One more attempt moves the level on to its second order. The load must start afresh and not
  // resume the board that was just reset.
  player.User().IncreaseLevelAttempts();
  const auto next = Loader().LoadLevel(level);
  EXPECT_FALSE(Loader().IsResumed());
  EXPECT_EQ(next->At({5, 0})->word, "D6");
  EXPECT_EQ(next->Level().CompletedTotalCategoryCount(), 0);
}

TEST_F(GameFieldHandlerTest, ClocksWriteToTheirOwnBoardOnly) {
  LevelInfo level = Words();
  level.specialMechanic = "timer";
  level.limitation = 90;
  // Makes a second record beside the default one. The board opened next belongs to the default
  // record, while the user is then switched to the daily one.
  Loader().LoadDailyLevel("01062025", level);
  Open(level);
  player.User().SelectDailyLevelData("01062025");
  player.Wait(2);
  EXPECT_EQ(player.User().LimitationTimePassed(), 0);
  // The 1.2 s in Open and the 2 s here make about 3.2 s, all of it on the open board and none on
  // the record now selected.
  EXPECT_GT(board->Level().limitationTimePassed, 3);

  // A new uuid makes this another level. The handler still runs the old board's clock, which must
  // not reach the board now loaded.
  level.uuid = "other";
  const auto next = Loader().LoadLevel(level);  // into the same record
  player.Wait(2);
  EXPECT_EQ(next->Level().limitationTimePassed, 0);
  EXPECT_EQ(player.User().LevelTime(), 0);
}

TEST_F(GameFieldHandlerTest, ALevelIsCompletedFromOutsideOnceWithoutABoardToShow) {
  Open(WithExtraCategory(Words()), LevelType::Daily);
  // Stands for data left by an earlier level. A win without a solved board has nothing of its own
  // to show, so the view button must not offer this instead.
  completed.SetLevelData({.categories = {{"Of the level before", {}, {}}}});
  std::string told;
  const auto won = field.LevelWon.Subscribe([&] { told += "won "; });
  const auto complete = field.CompleteLevel.Subscribe([&] { told += "complete"; });
  field.OnCompleteLevel();
  // The second call must change nothing: each event is told once, with the win before the
  // completion.
  field.OnCompleteLevel();
  const int time = player.User().LevelTime();
  player.Wait(2.5);
  EXPECT_EQ(told, "won complete");
  EXPECT_EQ(player.User().LevelTime(), time);
  // The handler stays busy after the win, so no touch can alter the finished board.
  EXPECT_TRUE(field.IsInProcess());
  EXPECT_EQ(screen->Field().Banners().GetGroup().alpha, 0);

  EXPECT_FALSE(completed.IsLevelCompleteViewButtonEnabled());
}

TEST_F(GameFieldHandlerTest, NothingIsCapturedWithoutTheViewerButton) {
  configs->winStats.levelCompleteViewButtonEnabled = false;
  Open(Words());
  while (!board->IsLevelComplete()) ASSERT_NO_FATAL_FAILURE(SolveCategory());
  player.Wait(4);
  EXPECT_TRUE(completed.CompletedLevelData().categories.empty());
}

TEST_F(GameFieldHandlerTest, AMergeClearsMarksAndTheHintCountAndRefillsInTime) {
  Open(With(&LevelInfo::doubleSided, WithMerges(Words(), {"Apple", "Banana"})));
  // Puts a key on every tile, so that a merged tile without one proves that the merge removed it.
  for (const auto& tile : screen->Field().Tiles().Children()) {
    tile->Find<TileView>()->AddKey(player.Get<Engine::Templates>());
  }
  std::vector<std::pair<AnalyticsCategoryType, int>> told;
  double begun = 0;
  const auto category = field.CompleteCategory.Subscribe([&](const std::string& name, bool) {
    begun = Now();
    // The hint count is read inside the event because it starts again after each category. The
    // first of the two gets the 1 and the second gets 0.
    told.emplace_back(field.GetCategoryType(name), field.HintsUsedBeforeComplete());
  });
  configs->application.boosterDefaultWordCount = 1;
  player.Tap("ShowColorHint");
  SolveCategory();  // and the other one with the same swap
  WaitForInput();
  EXPECT_NEAR(Now() - haptics.last[HapticsType::LightImpact], 0.31, Frames);
  EXPECT_NEAR(sounds.last[SfxPresetId::ValidationPicture] - begun, 1.1, Frames);
  // The double tolerance leaves room for two waits that each end a frame late.
  EXPECT_NEAR(sounds.last[SfxPresetId::PopupOpened] - begun, 1.1, 2 * Frames) << "the last tile gathers";
  EXPECT_THAT(told, ElementsAre(std::pair(AnalyticsCategoryType::DoubleSided, 1),
                                std::pair(AnalyticsCategoryType::DoubleSided, 0)));
  EXPECT_EQ(field.HintsUsedBeforeComplete(), 0);

  int merged = 0;
  for (const auto& tile : screen->Field().Tiles().Children()) {
    // Only merged tiles show a picture. They must have lost their key, and their mark must be
    // switched off or fully faded.
    if (!tile->Get("picture").IsActive()) continue;
    ++merged;
    EXPECT_FALSE(tile->FindBelow("ChestQuestKey"));
    EXPECT_TRUE(!tile->Get("mark").IsActive() || tile->Get("mark").GetGroup().alpha == 0);
  }
  EXPECT_EQ(merged, 2);

  while (!board->IsLevelComplete()) ASSERT_NO_FATAL_FAILURE(SolveCategory());
  player.Wait(4);
  std::vector<std::string> icons;
  for (const auto& row : completed.CompletedLevelData().categories) {
    for (const auto& tile : row.tiles)
      icons.push_back(tile.isPictureCategoryTile ? tile.pictureCategoryIcon : tile.pictureSprite);
  }
  EXPECT_THAT(icons, Contains("pictures/apple"));
  // The record holds four rows of six tiles. Two of the 24 are merged and have an icon, so 22
  // empty entries remain.
  EXPECT_EQ(std::ranges::count(icons, ""), 24 - merged);
}

TEST_F(GameFieldHandlerTest, PicturesLandBeforeTheirRowIsDrawnTogether) {
  LevelInfo level = With(&LevelInfo::pictureLevel, Words());
  std::ranges::sort(level.cells, {}, &TileInfo::word);
  // Sorted by word, the cells form finished rows of six. Cells 5 and 18 lie in the first and the
  // fourth row, so exchanging them spoils both, and the single drag below repairs both.
  std::swap(level.cells[5], level.cells[18]);
  Open(level);
  player.Drag({0, 0}, {5, 3});  // takes longer than the wait before the rows are checked
  player.Wait(4);
  EXPECT_EQ(board->Level().CompletedTotalCategoryCount(), 4);
  // No tile may be left in the layer for moving ones, even though the rows are checked before the
  // long flight ends.
  EXPECT_TRUE(screen->Field().Moving().Children().empty());
}

TEST_F(GameFieldHandlerTest, ARefilledTileRisesMovesAndSettles) {
  Open(Words());
  Engine::SceneObject& object = *screen->Field().Tiles().Children().back();
  TileView& tile = *object.Find<TileView>();
  const Engine::Vec2 from = tile.StartPosition(), to = from - Engine::Vec2{0, 300};
  tile.SetStartPosition(to);
  tile.Drop();
  player.Wait(0.15);
  // After 0.15 s the tile has covered 15 of 300 units, a twentieth of the way, and is shrunk to
  // 0.9. At 0.4 s it is still more than 5 units short, and at 0.5 s it has arrived. Size and
  // shadow are back to rest by 0.85 s.
  EXPECT_NEAR(object.Place().position.y, from.y - 15, 1);
  EXPECT_NEAR(object.Place().scale.y, 0.9, 0.01);
  player.Wait(0.25);
  EXPECT_GT(object.Place().position.y, to.y + 5);
  player.Wait(0.1);
  EXPECT_NEAR(object.Place().position.y, to.y, 1);
  EXPECT_EQ(object.Get("shadow").GetGroup().alpha, 1);
  player.Wait(0.35);
  EXPECT_EQ(object.Place().scale.y, 1);
  EXPECT_EQ(object.Get("shadow").GetGroup().alpha, 0);
}

TEST_F(GameFieldHandlerTest, TheExtraPhaseOpensAndCountsInTime) {
  Open(WithExtraCategory(Words()), LevelType::Daily);
  double opened = 0, counted = 0;
  const auto open = field.OpenExtraCategoryView.Subscribe([&] { opened = Now(); });
  const auto category = field.CompleteCategory.Subscribe([&](const std::string&, bool isLast) {
    if (isLast) counted = Now();
  });
  while (!board->IsExtraCategoryStarted()) ASSERT_NO_FATAL_FAILURE(SolveCategory());
  WaitForInput();
  const double started = Now();
  EXPECT_EQ(field.GetCategoryType("A"), AnalyticsCategoryType::Standard);
  player.Tap("ShowColorHint");
  player.Wait(1.2);
  // The extra category has a word count of 1 in the configuration, against 2 for the others, so
  // one hint colours exactly one tile. The template keyword is needed because the type of tile
  // depends on the lambda's parameter.
  EXPECT_EQ(std::ranges::count_if(screen->Field().Tiles().Children(),
                                  [](const auto& tile) {
                                    return tile->template Get<Engine::Plate>("face").GetLook().top ==
                                           GetExtraCategoryData().backgroundColor;
                                  }),
            1);
  EXPECT_NEAR(opened - started, 0.8, Frames);
  EXPECT_NEAR(haptics.last[HapticsType::Warning] - started, 1, Frames);
  EXPECT_EQ(field.GetCategoryType("X"), AnalyticsCategoryType::Extra);

  SolveCategory();
  const double dropped = Now();
  // The counter is read on both sides of the event at 0.8 s: the old number at 0.7 s and the new
  // one at 1.2 s.
  player.Wait(0.7);
  EXPECT_EQ(Counter(), "4/5");
  player.Wait(0.5);
  EXPECT_EQ(Counter(), "5/5");
  EXPECT_NEAR(haptics.last[HapticsType::LightImpact] - dropped, 0.7, Frames);
  EXPECT_NEAR(counted - dropped, 0.8, Frames);

  const ViewCompletedLevelData& solved = completed.CompletedLevelData();
  EXPECT_EQ(solved.levelType, LevelType::Daily);
  EXPECT_TRUE(solved.isDefaultLevelSize && solved.HasExtraCategory());
  // Five categories but four rows: the extra one gets no row of its own. Its word sits inside an
  // ordinary row and is told apart by its colours, as tiles 0 and 5 show.
  ASSERT_EQ(solved.categories.size(), 4);
  const ViewCompletedLevelCategoryData& row = solved.categories[1];
  EXPECT_EQ(row.name, board->At({5, 1})->category);
  EXPECT_EQ(row.tiles[0].colors, GetExtraCategoryData());
  EXPECT_EQ(row.tiles[5].colors, row.colors);
}

TEST_F(GameFieldHandlerTest, TheTimerBoosterFreezesARunningCountdown) {
  struct : IPictureLevelTimer {
    // The timer reports itself as disabled once frozen. The first tap, before a timer is set, and
    // the last, while it is frozen, must therefore cost nothing: the stock goes from 2 to 1 only.
    bool IsEnabled() const override { return frozenFor == 0; }
    void FreezeTime(float seconds) override { frozenFor = seconds; }
    float frozenFor = 0;
  } timer;
  configs->pictureLevelsData = {{.timerEnabled = true, .hintTimeInSeconds = 30}};
  int& stock = player.User().UserData().pictureLevelsData.timerHintCount;
  stock = 2;
  Open(With(&LevelInfo::pictureLevel, Words()));
  player.Tap("PictureTimerHint");
  EXPECT_EQ(stock, 2);
  field.SetPictureLevelTimer(&timer);
  player.Tap("PictureTimerHint");
  player.Tap("PictureTimerHint");
  EXPECT_EQ(timer.frozenFor, 30);
  EXPECT_EQ(stock, 1);

  double counted = 0;
  const auto category = field.CompleteCategory.Subscribe([&](const std::string&, bool) { counted = Now(); });
  SolveCategory();
  const double dropped = Now();
  timer.frozenFor = 0;
  field.UpdateBoosterView();
  // Unlike the colour hint, this booster does not wait for the row to finish. The clock would run
  // on meanwhile, so it freezes during the busy phase.
  player.Tap("PictureTimerHint");
  ASSERT_TRUE(field.IsInProcess());
  EXPECT_EQ(timer.frozenFor, 30);
  WaitForInput();
  EXPECT_NEAR(counted - dropped, 0.75, Frames);  // when the row has been drawn together
}

}  // namespace
}  // namespace Tilvane
