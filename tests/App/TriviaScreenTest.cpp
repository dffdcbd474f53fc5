#include <gmock/gmock.h>

#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/Locales.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/Trivia/Views/TriviaModeCategoryView.h"
#include "Features/Modes/Trivia/Views/TriviaModeTileView.h"
#include "Support/RecordingSpeaker.h"
#include "Support/RecordingVibrator.h"
#include "Support/ScriptedAds.h"
#include "Support/Started.h"
#include "Support/TriviaPlayer.h"

namespace Tilvane {
namespace {

using Engine::Vec2;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

constexpr double Settled = 2;  // seconds after a drop, when its word, a heart and the cards are at rest

class TriviaScreenTest : public testing::Test {
 protected:
  TriviaScreenTest() { player.EnterLevel(2); }

  // An object that is absent gives a text no label is expected to have, so a failed comparison
  // says so instead of dereferencing null. An object that is found must have a label at or below
  // it.
  std::string TextOf(std::string_view name) {
    const Engine::SceneObject* object = player.Find(name);
    return object ? object->Find<Engine::Label>()->Text() : "(not shown)";
  }
  // A reference to the live user data, so a test can both read the stock and set it without
  // playing for it.
  int& HintStock() { return player.User().UserData().boosterData->colorHintsCount; }
  ICurrencyCore& Coins() { return player.Get<CurrencyService>().Core(); }
  void TapAndWait(std::string_view name, double seconds = 0.6) {
    player.Tap(name);
    player.Wait(seconds);
  }

  // Each wrong word is given time to come home before the next is taken, so the hearts it costs
  // are already gone when this returns.
  void Misplace(int times) {
    for (int i = 0; i < times; ++i) {
      player.MisplaceWord();
      player.Wait(Settled);
    }
  }

  // Plays until the next right word fills a card, and returns that card.
  int PlayUntilACardLacksOneWord() {
    // A card is full at four words, so three words in it and a right word still on the field mean
    // that one more drop completes it. Until such a card exists, any right word is placed and
    // given a second to land. There is no limit on the rounds, so the level must be able to reach
    // that state.
    for (;;) {
      for (const int card : player.Cards()) {
        if (player.WordsIn(card).size() == 3 && player.RightWord(card)) return card;
      }
      player.PlaceWord();
      player.Wait(1);
    }
  }

  // These three stand before the player because its installer hands out references to them.
  // Members are built in this order and destroyed in reverse, so the game is gone before the
  // objects it uses.
  ScriptedAds ads;
  RecordingSpeaker speaker;
  RecordingVibrator phone;
  TriviaPlayer player{{.isOnline = true, .install = [this](Engine::ContainerBuilder& builder) {
                         ads.Installer()(builder);
                         builder.Replace<Engine::ISpeaker>(speaker);
                         builder.Replace<Velmora::Vibrator>(phone);
                       }}};
};

TEST_F(TriviaScreenTest, ARightWordSettlesIntoItsCardAndAWrongOneComesHomeAndCostsAHeart) {
  EXPECT_EQ(TextOf("levelInfo"), "Level 2");
  EXPECT_THAT(player.Cards(), ElementsAre(0, 1, 2));
  ASSERT_THAT(player.WordsOnField(), SizeIs(12));

  // Sounds and vibrations from entering the level are dropped, so the lists below hold just those
  // of the two drops.
  speaker.played.clear();
  phone.played.clear();
  const Vec2 freed = player.Word(*player.RightWord()).CanvasPosition();
  const int right = player.PlaceWord();
  player.Wait(Settled);
  EXPECT_THAT(player.WordsIn(player.CardOf(right)), ElementsAre(right));
  // The field starts with words 0 to 11, so 12 is the next in the queue, and it must appear
  // exactly where the placed word was.
  EXPECT_EQ(player.Word(12).CanvasPosition(), freed);
  EXPECT_THAT(TextOf("progressBar/count"), testing::StartsWith("1/"));

  const std::vector<int> field = player.WordsOnField();
  player.MisplaceWord();
  // The two waits add up to the settling time, 1.2 + 0.8 = 2. The split shows that the heart is
  // taken when the word is home and not when it is dropped.
  player.Wait(1.2);
  EXPECT_EQ(player.Hearts(), 3) << "the word is not home yet";
  player.Wait(0.8);
  EXPECT_EQ(player.Hearts(), 2);
  EXPECT_EQ(player.WordsOnField(), field);
  // The first pair belongs to the right word and the second to the wrong one. Exact lists also
  // prove that nothing else was played in between.
  EXPECT_THAT(speaker.played, ElementsAre(HasSubstr("TilePickUp"), HasSubstr("ValidationProccess"),
                                          HasSubstr("TilePickUp"), HasSubstr("TileDrop")));
  using enum HapticsType;
  EXPECT_THAT(phone.played, ElementsAre(Selection, LightImpact, Selection, RigidImpact));
}

TEST_F(TriviaScreenTest, AWordKeepsItsGripAndGoesToTheNearestCardThatItTouches) {
  const int word = *player.RightWord(), card = player.CardOf(word);
  const Engine::Rect target = player.Card(card).CanvasRect();
  // The word is taken off its centre. Adding the same grip to the press and to the target means
  // the centre must end at the target, without jumping under the finger.
  const Vec2 home = player.Word(word).CanvasPosition(), grip{40, -70};
  // Half the word's height plus 5 puts its upper edge 5 units under the card. It touches nothing
  // there, so the lift must send it home.
  const Vec2 below{target.Center().x, target.max.y + player.Word(word).Size().y / 2 + 5};
  player.Press(home + grip);
  player.MoveTo(below + grip);
  player.Wait(0.1);
  EXPECT_LT((player.Word(word).CanvasPosition() - below).Length(), 0.1);
  player.Lift();
  player.Wait(0.4);
  EXPECT_EQ(player.Word(word).CanvasPosition(), home);

  // A flick, with no frame between the last move and the lift. The word lies over two cards.
  player.Hold(word, home);
  // The centre is 5 units inside the side edge that faces a neighbour, so the word overlaps both
  // cards but is nearer to its own. The 20 units upwards turn the gap of 5 into an overlap of 15.
  player.MoveTo({card == 0 ? target.max.x - 5 : target.min.x + 5, below.y - 20});
  player.Lift();
  player.Wait(Settled);
  EXPECT_THAT(player.WordsIn(card), ElementsAre(word));
  EXPECT_EQ(player.Hearts(), 3);
}

TEST_F(TriviaScreenTest, ALossOfFocusInMidDragSendsTheWordHome) {
  const std::vector<int> field = player.WordsOnField();
  // The word is held over a wrong card, so if the drag outlived the loss of focus, the lift below
  // would cost a heart.
  player.Hold(field[0], player.Card(player.WrongCardFor(field[0])).CanvasPosition());
  Engine::TaskScope work;
  work.Start(player.TheGame().OnFocus(false));
  player.Wait(0.1);
  work.Start(player.TheGame().OnFocus(true));
  player.Lift();
  player.Wait(Settled);
  EXPECT_EQ(player.WordsOnField(), field);
  EXPECT_EQ(player.Hearts(), 3);
}

TEST_F(TriviaScreenTest, AHastyPlayerWinsAndTheNextLevelStartsByItself) {
  int last = 0;
  // No wait between the drops: words are still flying while the next ones are taken. The last
  // index is kept to find its card afterwards.
  for (std::size_t i = 0; i < player.Level().PlayfieldWords.size(); ++i) last = player.PlaceWord();
  ASSERT_TRUE(player.WaitFor("TriviaWinPopup"));
  EXPECT_THAT(player.WordsIn(player.CardOf(last)), SizeIs(4)) << "the last word has landed";
  EXPECT_THAT(player.Cards(), SizeIs(3));
  EXPECT_EQ(player.Hearts(), 3);
  player.Wait(0.6);
  EXPECT_EQ(TextOf("winScreenLabel"), "Level 2 complete!");

  // Nothing is tapped here, so the change of the level label can only come from the game itself.
  ASSERT_TRUE(player.WaitUntil([&] { return TextOf("levelInfo") == "Level 3"; }));
  player.WaitForTable();
  const int word = player.PlaceWord();
  player.Wait(Settled);
  EXPECT_THAT(player.WordsIn(player.CardOf(word)), ElementsAre(word));
}

TEST_F(TriviaScreenTest, AFullCardLeavesAfterItsLastWordAndTheNextTakesItsPlace) {
  // Counts the words on the field that belong to the card, by projecting each word to its card.
  const auto waitingFor = [&](int card) {
    return std::ranges::count(player.WordsOnField(), card, [&](int word) { return player.CardOf(word); });
  };
  std::optional<int> card;
  while (!card) {
    for (const int open : player.Cards()) {
      // All four words must be within reach, for example two in the card and two on the field. At
      // least two must still wait, because the test needs an earlier word and a last one.
      // Otherwise another right word is placed and the search is repeated.
      if (waitingFor(open) >= 2 && waitingFor(open) + std::ssize(player.WordsIn(open)) == 4) card = open;
    }
    if (!card) player.PlaceWord();
    player.Wait(1);
  }
  const std::vector<int> before = player.Cards();
  while (waitingFor(*card) > 1) player.PlaceWord(card);
  player.Wait(0.5);
  player.PlaceWord(card);
  // At this point the word before the last was dropped at least 1.4 s ago and the last one 0.9 s
  // ago. The card must wait for the last one to land, although it has already been given all its
  // words.
  player.Wait(0.9);
  ASSERT_EQ(player.Cards(), before) << "an earlier word has landed, the last one has not";

  speaker.played.clear();
  player.Wait(1);
  std::vector<int> after = before;
  // The new card takes the next unused number and the same slot. If 0, 1, 2 are open and 1 is
  // full, the table becomes 0, 3, 2.
  std::ranges::replace(after, *card, std::ranges::max(before) + 1);
  EXPECT_EQ(player.Cards(), after);
  EXPECT_THAT(speaker.played, ElementsAre(HasSubstr("PopupOpened")));
}

TEST_F(TriviaScreenTest, TheLastHeartGoesWhileACardFillsAndAVideoBringsOneBack) {
  // Two of three hearts go first, so that the next mistake is the losing one.
  Misplace(2);
  const int card = PlayUntilACardLacksOneWord();
  player.PlaceWord(card);
  // The wrong word follows 0.1 s after the one that fills the card, so the card's departure and
  // the loss overlap.
  player.Wait(0.1);
  player.MisplaceWord();
  player.Wait(1.1);
  EXPECT_FALSE(player.Find("TriviaLosePopup")) << "the wrong word is not home yet";
  player.Wait(1);
  EXPECT_EQ(player.Hearts(), 0);

  ads.video = ScriptedAds::Video::ClosedEarly;
  // A video closed early gives nothing. The second round proves that the button still answers
  // after the first refusal.
  for (int refusals = 0; refusals < 2; ++refusals) {
    TapAndWait("watchAdButton");
    EXPECT_EQ(player.Hearts(), 0);
  }
  ads.video = ScriptedAds::Video::Earned;
  TapAndWait("watchAdButton", 1);
  EXPECT_FALSE(player.Find("TriviaLosePopup"));
  EXPECT_EQ(player.Hearts(), 1);
  // The filled card has left in spite of the loss, and number 3, the first one after the opening
  // three, has taken its place.
  EXPECT_THAT(player.Cards(), testing::AllOf(SizeIs(3), Contains(3), testing::Not(Contains(card))));

  // The heart from the video is the only one left, so a single mistake brings the popup back.
  Misplace(1);
  TapAndWait("TriviaLosePopup/restartButton");
  player.WaitForTable();
  EXPECT_EQ(player.Hearts(), 3);
  EXPECT_THAT(player.Cards(), ElementsAre(0, 1, 2));
  EXPECT_THAT(TextOf("progressBar/count"), testing::StartsWith("0/"));
}

TEST_F(TriviaScreenTest, AHintIsFreeThenBoughtThenLeadsToTheShop) {
  // Spending down to less than one price makes sure that a hint cannot be bought until the test
  // adds the coins for it. The rest is kept to check the balance later.
  const int price = player.Get<CurrencyService>().Hints().GetPrice(CurrencySinkPreset::HintDefault);
  while (Coins().Balance() >= price) Coins().Spend(CurrencySinkPreset::HintDefault);
  const int change = Coins().Balance();
  HintStock() = 1;
  TapAndWait("ShowColorHint");
  const std::vector<int> pair = player.HintedWords();
  ASSERT_THAT(pair, SizeIs(2));
  EXPECT_THAT(speaker.played, Contains(HasSubstr("HintUse")));
  EXPECT_THAT(phone.played, Contains(HapticsType::MediumImpact));
  // Both words of the pair and their card share one colour, so the card of the first is compared
  // with the tile of the second.
  const Engine::Color color = player.ColorOf(player.Card(player.CardOf(pair[0])));
  EXPECT_EQ(player.ColorOf(player.Word(pair[1])), color);
  // The single free hint is used up, so the button now shows what the next one costs.
  EXPECT_EQ(TextOf("price-text"), std::to_string(price));

  player.Drop(pair[0], player.WrongCardFor(pair[0]));
  player.Wait(Settled);
  EXPECT_EQ(player.HintedWords(), pair) << "a wrong drop keeps the mark";
  player.Drop(pair[0], player.CardOf(pair[0]));
  player.Wait(Settled);
  EXPECT_NE(player.ColorOf(player.Word(pair[0])), color);

  Coins().AddFromChest(price);
  TapAndWait("ShowColorHint");
  // One word of the first pair is still marked and the bought hint marks two more.
  EXPECT_THAT(player.HintedWords(), SizeIs(3));
  // Exactly one price was added and spent, so the balance is back at the remainder while the stock
  // stays at zero.
  EXPECT_EQ(Coins().Balance(), change);
  EXPECT_EQ(HintStock(), 0);

  TapAndWait("ShowColorHint", 1);
  ASSERT_TRUE(player.Find("ShopScreenNew"));
  // The stock changes while the shop covers the screen, so the count must be read again when the
  // shop closes.
  HintStock() = 5;
  TapAndWait("ShopScreenNew/closeButton", 1);
  EXPECT_EQ(TextOf("count-text"), "5");

  TapAndWait("rvButton", 4);
  EXPECT_GT(Coins().Balance(), change);
}

TEST_F(TriviaScreenTest, ARoundWaitsAsItWasAfterAKillAndRestartsFromThePause) {
  // The words of a card are compared as a set, so their order within it may differ after a
  // restart. The order of the cards and their colours may not.
  const auto look = [&] {
    std::vector<std::pair<Engine::Color, std::set<int>>> cards;
    for (const int card : player.Cards())
      cards.emplace_back(player.ColorOf(player.Card(card)), player.WordsIn(card));
    return std::tuple(player.Cards(), cards, player.WordsOnField(), player.Hearts(),
                      TextOf("progressBar/count"));
  };
  const auto expectSameAfterKill = [&] {
    // The snapshot is taken at rest. A word still in flight would make the state before the kill
    // differ from the one restored.
    player.Wait(Settled);
    const auto before = look();
    player.Kill();
    player.Launch();
    player.Enter();
    EXPECT_EQ(look(), before);
  };
  // A lost heart makes the restored number differ from that of a fresh round.
  Misplace(1);
  player.PlaceWord(PlayUntilACardLacksOneWord());
  expectSameAfterKill();

  // At the end, full cards stay on the table.
  const std::size_t placed = player.Progress().LevelSaveDelta().gameState.levelProgress;
  // Starting one past the progress leaves a single word. With 10 of 24 placed, i runs from 11 to
  // 23, which is 13 drops for 14 words.
  for (std::size_t i = placed + 1; i < player.Level().PlayfieldWords.size(); ++i) player.PlaceWord();
  expectSameAfterKill();
  const int word = player.WordsOnField().at(0);
  // Takes the first card that is not the word's own. As just one word is left, that card is full.
  player.Drop(word, player.Cards()[player.Cards()[0] == player.CardOf(word) ? 1 : 0]);
  player.Wait(0.5);
  EXPECT_THAT(player.WordsOnField(), ElementsAre(word));
  player.Wait(1);
  EXPECT_EQ(player.Hearts(), 2) << "a full card costs nothing";

  TapAndWait("pause");
  TapAndWait("closeButton");
  EXPECT_THAT(player.WordsOnField(), ElementsAre(word));
  TapAndWait("pause");
  TapAndWait("askRestartButton");
  TapAndWait("restartScreen/restartButton");
  player.WaitForTable();
  EXPECT_THAT(player.WordsOnField(), SizeIs(12));
  EXPECT_EQ(player.Hearts(), 3);
}

TEST_F(TriviaScreenTest, WordsPlacedDuringTheAdCountdownDoNotStartItAgain) {
  ads.allowsInterstitials = true;
  player.PlaceWord();
  ASSERT_TRUE(player.WaitFor("adBreak"));
  EXPECT_EQ(TextOf("adBreakText"), "Ad break in 3");
  const int word = player.PlaceWord();
  // The countdown showed 3 before the second word was placed, so 1 after two seconds means that
  // the landing did not set it back.
  player.Wait(2);
  EXPECT_THAT(player.WordsIn(player.CardOf(word)), Contains(word));
  EXPECT_EQ(TextOf("adBreakText"), "Ad break in 1");
  EXPECT_THAT(ads.interstitials, IsEmpty());
  // Together with the two seconds above this is just past the full three.
  player.Wait(1.1);
  EXPECT_FALSE(player.Find("adBreak"));
  EXPECT_THAT(ads.interstitials, SizeIs(1));
  EXPECT_THAT(player.Events().Of("adbreak_icon_showed"), SizeIs(1));
}

TEST_F(TriviaScreenTest, APopupAShopOrAVideoTakesThePlaceOfAnAdBreak) {
  ads.allowsInterstitials = true;
  for (const auto& [open, close] : {std::pair{"pause", "PauseScreenWithAudio/closeButton"},
                                    {"currencyButton", "ShopScreenNew/closeButton"}}) {
    player.PlaceWord();
    ASSERT_TRUE(player.WaitFor("adBreak")) << open;
    TapAndWait(open);
    EXPECT_FALSE(player.Find("adBreak"));
    // As long as the whole countdown, so a break that was only hidden would show its ad within
    // this time.
    player.Wait(3);
    TapAndWait(close, 1);
  }
  player.PlaceWord();
  // The video opens at once after the drop, before the word has landed, so here the countdown
  // never gets to begin.
  TapAndWait("rvButton", 1);
  EXPECT_FALSE(player.Find("adBreak")) << "the word has landed during the video";
  player.Wait(4);
  EXPECT_THAT(ads.interstitials, IsEmpty());

  // The breaks were put off and not used up: the next word placed without interruption still leads
  // to one interstitial.
  player.PlaceWord();
  player.Wait(5);
  EXPECT_THAT(ads.interstitials, SizeIs(1));
}

TEST_F(TriviaScreenTest, NothingOverlapsOnAnyHeightOfScreen) {
  for (const float height : {1770.0f, 1920.0f, 2189.0f, 2190.0f, 2340.0f}) {
    player.TheGame().Scene().SetSafeArea({{0, 0}, {1080, height}});
    player.Wait(0.1);
    // Holds the lower edge of the element before. The names are listed from top to bottom, and
    // each must begin no higher than the last one ended, so a new element has to be added at its
    // place in that order.
    float top = 0;
    for (const char* name : {"pause", "healthBar", "categoryContainer", "tileContainer", "ShowColorHint"}) {
      const Engine::Rect rect = player.Find(name)->CanvasRect();
      EXPECT_GE(rect.min.y, top) << name << " at " << height;
      top = rect.max.y;
    }
    EXPECT_LE(player.Find("ShowColorHint/count")->CanvasRect().max.y, height);
  }
}

TEST_F(TriviaScreenTest, EveryShippedNameAndWordFitsItsPlaceOnTheLowestScreen) {
  player.TheGame().Scene().SetSafeArea({{0, 0}, {1080, 1770}});
  Engine::SceneObject& card = player.Card(0);
  Engine::SceneObject& tile = player.Word(0);
  const auto expectFit = [](Engine::Label& label) {
    // One unit of tolerance on each axis absorbs rounding in the layout.
    const Vec2 text = label.Layout().size, place = label.Object().Size();
    EXPECT_TRUE(text.x <= place.x + 1 && text.y <= place.y + 1)
        << label.Object().Name() << ": " << label.Text();
  };
  const Engine::Catalog catalog(ShippedAssets());
  Locales& locales = player.Get<Locales>();
  // Walks a copy, so nothing that selecting a locale does to the list can disturb the loop.
  for (const Locale& locale : std::vector(locales.available)) {
    locales.Select(locale);
    // Sets, because a name or word that occurs in several levels needs to be measured once per
    // language.
    std::set<std::string> names, words;
    for (const auto& level : TriviaPlayer::LevelsIn(catalog, locale.code)) {
      for (const auto& category : level.Categories) names.insert(category.CategoryKey);
      for (const auto& word : level.PlayfieldWords) words.insert(word.Word);
    }
    // Without this a language whose levels were not found would pass with nothing checked.
    EXPECT_THAT(names, testing::Not(IsEmpty())) << locale.code;
    for (const std::string& name : names) {
      card.Find<Trivia::TriviaModeCategoryView>()->Initialize({}, name, "pictures/brain");
      expectFit(card.Get<Engine::Label>("name"));
    }
    for (const std::string& word : words) {
      tile.Find<Trivia::TriviaModeTileView>()->Initialize({}, word);
      for (const char* label : {"fieldWord", "cardWord"}) expectFit(tile.Get<Engine::Label>(label));
      const Engine::TextLayout& layout = tile.Get<Engine::Label>("fieldWord").Layout();
      // A factor under 1 means the letters were narrowed to fit. On a single line that is only
      // justified if the result is still wider than 130 units.
      if (layout.style.widthFactor < 1 && layout.lines.size() == 1) {
        EXPECT_GT(layout.size.x, 130) << word << " is condensed without need";
      }
    }
  }
}

TEST(TriviaScreensTest, TheTutorialHasAPageAboutHintsOnlyWhenThereAreHints) {
  for (const bool hasHints : {true, false}) {
    TriviaPlayer player(
        {.configure = [=](Config::RemoteConfigs& config) { config.triviaModeData.hintEnabled = hasHints; }});
    player.Enter();
    player.Tap("continueButton");
    player.Settle();
    // The result of the attempt tells whether the page was there, so one line covers both
    // configurations.
    EXPECT_EQ(player.TryTap("hintContinueButton"), hasHints);
    player.Settle();
    EXPECT_EQ(player.Find("ShowColorHint") != nullptr, hasHints);
    EXPECT_FALSE(player.Find("cheat"));
    const int word = player.PlaceWord();
    player.Wait(Settled);
    EXPECT_THAT(player.WordsIn(player.CardOf(word)), ElementsAre(word));
  }
}

TEST(TriviaScreensTest, AnAdThatOpensInMidDragSendsTheWordHome) {
  TriviaPlayer player({.isOnline = true});
  player.EnterLevel(1);
  const std::vector<int> field = player.WordsOnField();
  player.Hold(field[0], player.Card(player.WrongCardFor(field[0])).CanvasPosition());
  // The video is opened while the word is held over a wrong card, and the lift comes while the
  // video is on screen. Neither may count as a drop.
  const Started video(player.Get<IAdsServiceFacade>().ShowRewardedVideoAsync({}));
  player.Wait(0.5);
  player.Lift();
  player.Tap("TestVideoScreen/closeButton");
  player.Wait(Settled);
  EXPECT_EQ(player.WordsOnField(), field);
  EXPECT_EQ(player.Hearts(), 3);
}

TEST(TriviaScreensTest, ALevelPlaysItselfInADeveloperBuild) {
  TriviaPlayer player({.isDeveloper = true});
  player.EnterLevel(1);
  player.Tap("cheat");
  // The index counts from zero, so 1 means that the first level was won. The cheat gets up to 30
  // seconds to play it.
  EXPECT_TRUE(player.WaitUntil([&] { return player.Progress().CurrentLevelIndex() == 1; }, 30));
}

}  // namespace
}  // namespace Tilvane
