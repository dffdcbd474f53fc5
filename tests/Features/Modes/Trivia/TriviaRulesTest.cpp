/*
 * Runs trivia rounds tick by tick without a scene and checks drops, hints, saves and the shipped
 * levels. Requests go into the event queues of the world, Tick lets the round process them, and
 * the tests read the entities afterwards. Storage, coins and the stock of hints outlive a round,
 * so calling Enter again acts like a restart after a kill. The last tests play every shipped level
 * at random and compare the levels of all languages.
 */
#include <gmock/gmock.h>

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/Trivia/Content/TriviaLevelContainer.h"
#include "Features/Modes/Trivia/Progress/TriviaLevelStateHandler.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Modes/Trivia/Rules/TriviaRound.h"
#include "Features/Modes/Trivia/State/TriviaResourceService.h"
#include "Features/Modes/Trivia/State/TriviaTimerController.h"
#include "Modules/Di/Factory.h"
#include "Support/Environment.h"
#include "Support/MemoryStorage.h"
#include "Support/MenuPlayer.h"

namespace Tilvane::Trivia {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using TriviaLevelStateHandler::CreateSaveFromState;
using TriviaLevelStateHandler::FitSaveToLevel;

constexpr std::uint16_t Hearts = 3;
// Passed as the number of styles when a save is fitted to a level. A style id of 99 is beyond it
// and comes back as 0.
constexpr std::size_t Styles = 12;

// One digit for each word: its card.
TriviaLevelConfig LevelOf(std::string_view words) {
  // The highest digit sets the number of cards, so "011" makes two cards with one and two words. A
  // digit left out below the highest would leave a card without words.
  TriviaLevelConfig level{.LevelNumber = 1, .CategoriesAmount = std::ranges::max(words) - '0' + 1};
  level.Categories.resize(static_cast<std::size_t>(level.CategoriesAmount));
  for (const char digit : words) {
    const auto card = static_cast<std::uint16_t>(digit - '0');
    level.PlayfieldWords.push_back({.CategoryIndex = card});
    ++level.Categories[card].CategoryWordAmount;
  }
  return level;
}

// Rounds without a scene. The coins and the stock of hints are those of a running game.
class TriviaRulesTest : public testing::Test {
 protected:
  // A fixed seed makes a failing random round repeatable.
  TriviaRulesTest() { random.Seed(1); }

  // Starts from the file alone, as after a kill.
  void Enter() {
    // The old round goes first, before the progress and context it was built from are replaced.
    // They are then rebuilt in the order in which they need each other. The huge maximum keeps
    // wins from reaching the random repeats.
    round.reset();
    progress.emplace(storage, random);
    progress->Initialize();
    progress->SetMaxLevelAmountIndexAndSave(1'000'000);
    context.emplace(TriviaLogicContext{
        .LevelData = {.RawLevelData = level,
                      .SaveDelta = FitSaveToLevel(progress->LevelSaveDelta(), level, Hearts, Styles)},
        .GameStateData = {observer, player.Get<LevelAnalyticsSender>(), player.Get<InLevelAnalyticsSender>(),
                          timer, Coins(), currency.Hints(), random},
        .RemoteConfig = {.HealthAmount = Hearts},
        .UserData = {.ProgressDataProvider = *progress},
        .ResourceData = {true, *stock}});
    round.emplace(*context);
  }
  // A save that still lies in storage and fits these words is restored, so a test that starts the
  // same level twice may have to clear it. The three ticks let the round deal its first cards and
  // words.
  void Start(std::string_view words) {
    level = LevelOf(words);
    Enter();
    Tick(3);
  }
  void Tick(int count = 1) {
    for (; count > 0; --count) {
      // Takes the place of the game loop. The queues are turned over after each update, so between
      // ticks a test can read what the last update raised.
      round->Update();
      World().CleanSwapEventQueues();
    }
  }
  // Just queues the request, and nothing changes before the next tick. Word and card are indexes
  // into the level, and the card may be the wrong one.
  void Drop(std::uint16_t word, std::uint16_t card) {
    World().TileEventQueue.Add(TriviaTileEvent::OnTileConsumeRequested, {{word}, {card}});
  }
  // Drops words on their own cards, one after another. Four ticks leave time for a successor to
  // take the freed place, which makes the order of the words decide who goes where.
  void Place(std::initializer_list<std::uint16_t> words) {
    for (const std::uint16_t word : words) {
      Drop(word, level.PlayfieldWords[word].CategoryIndex);
      Tick(4);
    }
  }
  void PressHint() { World().ResourceEventQueue.Add(ResourceEvent::OnHintButtonClicked); }
  void Hint() {
    PressHint();
    Tick(10);
  }

  TriviaLogicWorld& World() { return round->World(); }
  TriviaGameStateEntity& Game() { return World().Game(); }
  ICurrencyCore& Coins() { return currency.Core(); }
  int Price() { return currency.Hints().GetPrice(CurrencySinkPreset::HintDefault); }
  // Sets both means of payment to exact amounts, with the old balance cleared before the coins are
  // added.
  void Own(int hints, int coins) {
    player.User().UserData().boosterData->colorHintsCount = hints;
    player.User().UserData().currencyData.balance = {};
    Coins().AddFromLevel(coins);
  }
  // Values unused hints at their price in coins. A hint taken from the stock and one bought with
  // coins both lower the sum by one price, so tests need not know which was used.
  int Wealth() { return Coins().Balance() + stock->HintAmount() * Price(); }

  // The card in each place.
  std::vector<int> OpenCards() {
    // An entry of -1 marks a place without an open card.
    std::vector<int> cards(3, -1);
    for (const CategoryHandle card : World().Categories(TriviaCategoryState::Active)) {
      cards[World().CategoryEntities[card].AssociatedTriviaContainerID.Index] = card.Index;
    }
    return cards;
  }
  std::string CardsOfMarkedWords() {
    std::string cards;
    for (const TileHandle word : World().Tiles(TriviaHintState::Hinted)) {
      cards += std::to_string(World().TileEntities[word].TriviaCategoryID.Index);
    }
    return cards;
  }

  void MakeRandomMove();
  void PlayAtRandom();

  // The player comes first because currency and stock are taken from it. The round is declared
  // last and is therefore destroyed before the objects it works with.
  MenuPlayer player;
  CurrencyService& currency = player.Get<CurrencyService>();
  std::unique_ptr<TriviaResourceService> stock =
      player.Get<Velmora::IFactory>().Create<TriviaResourceService>();
  Engine::Random random;
  Engine::Clock clock;
  TriviaTimerController timer{clock};
  IRootGameEventObserver observer;
  MemoryStorage storage;
  TriviaLevelConfig level;
  std::optional<TriviaProgressDataProvider> progress;
  std::optional<TriviaLogicContext> context;
  std::optional<TriviaRound> round;
};

// --- Drops ---

TEST_F(TriviaRulesTest, TheNextWordAndTheNextCardTakeTheFreedPlaces) {
  // Fifteen words meet twelve places, so words 12 to 14 wait. Placing word 2 frees place 2 for
  // word 12. Word 1 then completes card 1, whose place goes to card 3, and lets word 13 in, while
  // word 14 stays hidden.
  Start("011002223333444");
  EXPECT_THAT(OpenCards(), ElementsAre(0, 1, 2));
  EXPECT_EQ(World().Tiles(TriviaTileState::Active).Length(), 12);

  Place({2, 1});
  EXPECT_EQ(World().TileEntities[12].AssociatedTriviaContainerID.Index, 2);
  EXPECT_EQ(World().TileEntities[14].TileState, TriviaTileState::Hidden);
  EXPECT_THAT(OpenCards(), ElementsAre(0, 3, 2));

  Drop(0, 1);
  Tick(3);
  EXPECT_EQ(Game().HealthAmount, 3) << "a completed card costs no heart";
  Drop(0, 2);
  Tick(3);
  EXPECT_EQ(Game().HealthAmount, 2);
}

// Cards 2 and 0 are completed one tick apart, before the first successor has settled. Card 3 must
// take place 2 and card 4 place 0. The doubled drop of word 0 counts once, so progress is 2.
TEST_F(TriviaRulesTest, CardsFilledInConsecutiveTicksGetSuccessorsInPlacesOfTheirOwn) {
  Start("01234");
  Drop(2, 2);
  Tick();
  Drop(0, 0);
  Drop(0, 0);
  Tick(5);
  EXPECT_THAT(OpenCards(), ElementsAre(4, 1, 3));
  EXPECT_EQ(Game().LevelProgress, 2);
}

TEST_F(TriviaRulesTest, HeartsStopAtZeroAndAnEarnedOneIsSavedAtOnce) {
  Start("0011");
  Place({0});
  // Five wrong drops meet three hearts. The amount must stop at 0, and an offer that was not
  // earned adds nothing.
  for (int count = 0; count < 5; ++count) Drop(1, 1);
  Tick(3);
  observer.OnHealthAdd(false);
  EXPECT_EQ(Game().State, GameState::Lose);
  EXPECT_EQ(Game().HealthAmount, 0);

  observer.OnHealthAdd(true);
  // No tick lies between the earned heart and the restart, so the heart must have been saved at
  // once.
  Enter();
  EXPECT_EQ(Game().State, GameState::Game);
  EXPECT_EQ(Game().HealthAmount, 1);
  EXPECT_EQ(Game().LevelProgress, 1);
}

TEST_F(TriviaRulesTest, TheWinIsSavedOnceInTheTickOfTheLastWord) {
  Start("01");
  Place({0});
  Drop(1, 1);
  Tick(2);
  EXPECT_EQ(progress->CurrentLevelIndex(), 1);

  // A late save, such as one on leaving the app, must not bring back the round that was just won.
  // Further ticks must not count the win twice either.
  round->SaveTriviaGameState();
  EXPECT_FALSE(progress->HasSavedProgress());
  Tick(5);
  EXPECT_EQ(Game().State, GameState::Win);
  EXPECT_EQ(progress->CurrentLevelIndex(), 1);
}

// --- Hints ---

TEST_F(TriviaRulesTest, HintsPreferNewOpenCardsThenOpenCardsThenPairs) {
  Own(9, 0);
  Start("000011332");
  for (int count = 0; count < 9; ++count) Hint();
  EXPECT_THAT(CardsOfMarkedWords(), testing::AnyOf("001100332", "110000332"));
  EXPECT_EQ(stock->HintAmount(), 4) << "nothing is paid once every word is marked";
  EXPECT_EQ(Game().HintsUsed, 5);
}

TEST_F(TriviaRulesTest, AHintComesFromTheStockThenFromCoinsAndThenFails) {
  Own(0, Price() + 1);
  Start("00112233");
  // Set after the start, so the round has to look at the current stock and not at an amount taken
  // when it began.
  player.User().UserData().boosterData->colorHintsCount = 1;  // bought in the shop meanwhile
  Hint();
  EXPECT_EQ(Coins().Balance(), Price() + 1);
  Hint();
  EXPECT_EQ(Coins().Balance(), 1);
  EXPECT_EQ(stock->HintAmount(), 0);

  // With one coin and no hint left, the press ends in a failure event. The four marked words come
  // from the two hints that were paid.
  PressHint();
  Tick(2);
  EXPECT_EQ(World().ResourceEventQueue.begin()->Event, ResourceEvent::OnHintSpendFailed);
  EXPECT_EQ(CardsOfMarkedWords().size(), 4u);
}

// One hint marks both words, so a second press has nothing left to buy. The gap runs from 0 to 8
// ticks to catch the second press at different stages of the first.
TEST_F(TriviaRulesTest, ADoubleTapPaysForOneHint) {
  for (int ticksBetween = 0; ticksBetween < 9; ++ticksBetween) {
    Own(0, 2 * Price());
    Start("00");
    PressHint();
    Tick(ticksBetween);
    Hint();
    EXPECT_EQ(Wealth(), Price()) << ticksBetween;
  }
}

TEST_F(TriviaRulesTest, AHintIsPaidOnlyIfItMarksAWord) {
  for (int dropTick = 0; dropTick < 9; ++dropTick) {
    Own(1, Price());
    // The first hint marks the pair and uses the stock, which leaves word 2 and the price of one
    // hint in coins. The second press then races a drop of that same word, starting in a different
    // tick on each pass.
    Start("001");
    Hint();
    PressHint();
    bool isMarked = false;
    for (int tick = 0; tick < 12; ++tick) {
      if (tick == dropTick) Drop(2, 1);
      Tick();
      // Collected over all ticks, because a marked word may be consumed before the loop ends.
      isMarked |= World().TileEntities[2].TileHintState == TriviaHintState::Hinted;
    }
    EXPECT_EQ(Wealth(), isMarked ? 0 : Price()) << dropTick;
    // Otherwise the next pass would restore this round with its word already placed.
    progress->ClearSavedProgressAndSave();
  }
}

// --- Restoring ---

TEST_F(TriviaRulesTest, ARestoredRoundIsAsItWasWithoutItsMarks) {
  // The round gets a style, completed and partly filled cards, a lost heart and a used hint before
  // it is saved, so that the comparison covers each of them. Marks are not part of the save.
  Start("011002223333444");
  World().CategoryEntities[2].AssociatedStyleSettingID = {7};
  Place({2, 1, 5});
  Drop(0, 2);
  Hint();
  const std::string before = Velmora::ToJson(CreateSaveFromState(World()));

  Enter();
  // Without a scene nobody hands the saved style to the card, so the test copies it before
  // comparing.
  World().CategoryEntities[2].AssociatedStyleSettingID = {
      context->LevelData.SaveDelta->categories[2].styleId};
  Tick(3);
  EXPECT_EQ(Velmora::ToJson(CreateSaveFromState(World())), before);
  EXPECT_THAT(CardsOfMarkedWords(), IsEmpty());
}

TEST_F(TriviaRulesTest, WhatDoesNotFitTheLevelIsDropped) {
  Start("011002223333444");
  Place({0});
  TriviaLevelSaveDelta save = progress->LevelSaveDelta();
  // The first level has the same words for each card in another order, and the second has fewer
  // words. Either difference is enough to refuse the save.
  EXPECT_FALSE(FitSaveToLevel(save, LevelOf("101002223333444"), Hearts, Styles));
  EXPECT_FALSE(FitSaveToLevel(save, LevelOf("0110"), Hearts, Styles));

  // Word 8 belongs to card 3, which cannot have been open yet, so it returns to play. Word 0
  // remains the one consumed word and progress is counted from it as 1, whatever number the save
  // holds.
  save.tiles[8].tileState = TriviaTileState::Consumed;  // its card is still hidden
  for (auto& tile : save.tiles) tile.containerId = 99;
  for (auto& category : save.categories)
    category = {.consumedTilesAmount = 9, .containerId = 1, .styleId = 99};
  save.gameState = {.state = GameState::Win, .healthAmount = 65535, .levelProgress = 14};
  progress->SaveCurrentLevelState(save);
  Enter();
  EXPECT_EQ(Game().HealthAmount, Hearts);
  EXPECT_EQ(Game().LevelProgress, 1);
  EXPECT_THAT(OpenCards(), ElementsAre(0, 1, 2));
  EXPECT_EQ(context->LevelData.SaveDelta->categories[0].styleId, 0);
  // Fourteen words are left for twelve places, so the unusable place numbers must have been
  // replaced until no place is empty.
  EXPECT_TRUE(std::ranges::all_of(World().TileContainerEntities, &TriviaTileContainerEntity::IsOccupied));

  // A round without hearts was lost, so there is nothing to resume.
  save.gameState.healthAmount = 0;
  EXPECT_FALSE(FitSaveToLevel(save, level, Hearts, Styles));
}

// --- The shipped levels ---

void TriviaRulesTest::MakeRandomMove() {
  const auto& words = World().Tiles(TriviaTileState::Active);
  const auto& cards = World().Categories(TriviaCategoryState::Active);
  // Drawing from an empty set would index past its end, and a finished round takes no moves.
  if (!round->IsPlaying() || words.Length() == 0 || cards.Length() == 0) return;
  const auto anyOf = [this](const auto& set) {
    return set[static_cast<std::size_t>(random.NextInt(0, set.Length()))];
  };
  const TileHandle word = anyOf(words);
  const CategoryHandle ownCard = World().TileEntities[word].TriviaCategoryID;
  // Of ten values, 0 presses the hint, 1 drops on a random open card, 5 to 9 drop on the right
  // card if it is open, and 2 to 4 let the tick pass. Right drops prevail, so rounds come to an
  // end.
  const int move = random.NextInt(0, 10);
  if (move == 0) PressHint();
  if (move == 1) Drop(word.Index, anyOf(cards).Index);
  if (move > 4 && cards.Contains(ownCard)) Drop(word.Index, ownCard.Index);
}

// Plays the level set by the caller until its win is saved. Wrong drops are paid for with earned
// hearts, and the checks after a tick hold the rules that no mixture of moves and kills may break.
void TriviaRulesTest::PlayAtRandom() {
  Own(2, 3 * Price());
  const int wealth = Wealth();
  Enter();
  const int index = progress->CurrentLevelIndex();
  for (int tick = 0; progress->CurrentLevelIndex() == index; ++tick) {
    ASSERT_LT(tick, 5000) << "The round can't be won.";
    if (Game().HealthAmount == 0) observer.OnHealthAdd(true);
    // About one tick in fifty the round is killed and restored. Consumed words, hearts and used
    // hints must come back unchanged.
    if (random.NextInt(0, 50) == 0) {
      const auto standing = [this] {
        return std::array{World().Tiles(TriviaTileState::Consumed).Length(), Game().HealthAmount,
                          Game().HintsUsed};
      };
      const auto before = standing();
      Enter();
      ASSERT_EQ(standing(), before);
    }
    MakeRandomMove();
    Tick();

    std::set<int> places;
    for (const TileHandle word : World().Tiles(TriviaTileState::Active)) {
      // A second word in the same place fails to insert, which would mean that two words overlap.
      ASSERT_TRUE(places.insert(World().TileEntities[word].AssociatedTriviaContainerID.Index).second);
    }
    // Two open cards sharing a place would fill one entry but count as two.
    ASSERT_EQ(3 - std::ranges::count(OpenCards(), -1),
              World().Categories(TriviaCategoryState::Active).Length());
    // Used hints are restored after a kill, so the sum also shows whether a hint was paid twice or
    // lost its payment.
    ASSERT_EQ(Wealth(), wealth - Game().HintsUsed * Price());
  }
  // The index changes in the tick of the last word, before the round reaches its final state.
  Tick(3);
  ASSERT_EQ(Game().State, GameState::Win);
  ASSERT_EQ(World().Categories(TriviaCategoryState::Completed).Length(), level.Categories.size());
  ASSERT_EQ(progress->CurrentLevelIndex(), index + 1);
}

// TILVANE_TRIVIA_ROUNDS=100 plays each level that often.
TEST_F(TriviaRulesTest, EveryShippedLevelIsWonThroughWrongDropsHintsAndKills) {
  const int rounds = FromEnvironment("TILVANE_TRIVIA_ROUNDS", 1);
  const auto& content = player.Get<TriviaLevelContainer>();
  ASSERT_GE(content.LevelData().size(), 4u);
  for (const TriviaLevelContainerData& locale : content.LevelData()) {
    const TriviaLevelConfigList list = content.GetTriviaLevelContainerData(locale.LocaleId);
    ASSERT_THAT(list.Levels, testing::Not(IsEmpty())) << locale.LocaleId;
    for (const TriviaLevelConfig& shipped : list.Levels) {
      // Enter builds the round from this member, so the shipped level is copied into it first.
      level = shipped;
      for (int count = rounds; count > 0; --count) {
        // An assertion in the helper would otherwise end just that one round and let the loop go
        // on.
        ASSERT_NO_FATAL_FAILURE(PlayAtRandom()) << locale.LocaleId << " " << level.LevelNumber;
      }
    }
  }
}

// A save is recognised by its number and this order, since the file names no language.
TEST_F(TriviaRulesTest, NoTwoLanguagesDealALevelInTheSameOrder) {
  const auto& content = player.Get<TriviaLevelContainer>();
  std::set<std::vector<int>> orders;
  for (const TriviaLevelContainerData& locale : content.LevelData()) {
    for (const TriviaLevelConfig& shipped : content.GetTriviaLevelContainerData(locale.LocaleId).Levels) {
      // The level number comes first, so two levels with different numbers may share an order.
      // With the same number the orders must differ, or a save made in one language would fit the
      // level of another.
      std::vector<int> order{shipped.LevelNumber};
      for (const auto& word : shipped.PlayfieldWords) order.push_back(word.CategoryIndex);
      EXPECT_TRUE(orders.insert(order).second) << locale.LocaleId << " " << shipped.LevelNumber;
    }
  }
}

}  // namespace
}  // namespace Tilvane::Trivia
