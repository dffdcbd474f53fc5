/*
 * Follows books from the page earned by a win, through the popup of a full book, to the library
 * and its prize. The rules are tested directly on the service with prepared save data, the screens
 * by taps in a running game. BookWinner starts in the first level with a book in progress, and
 * Reader starts in the library with some books completed. Two tests kill the game at every frame
 * of a sequence and check that the save holds either the state before or the state after, with
 * nothing in between.
 */
#include <climits>
#include <gmock/gmock.h>
#include <ranges>
#include <set>

#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/ProgressBar.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Books/BookCollectPresenter.h"
#include "Features/Meta/Books/BooksFacade.h"
#include "Features/Meta/Books/LibraryDataProvider.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"
#include "Support/RecordingHaptics.h"
#include "Support/RecordingSpeaker.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Pages of a book at the lowest price, and coins for one library prize. The tests below count on
// these values of the shipped configuration.
constexpr int BookPrice = 12, Prize = 750;

Record::BooksData& DataOf(Player& player) { return player.Get<UserDataProvider>().UserData().booksData; }
int CoinsOf(Player& player) { return player.Get<CurrencyService>().Core().Balance(); }

// In the first level, which a new player enters without a menu, with the first book at that progress.
struct BookWinner : LevelPlayer {
  explicit BookWinner(int progress, PlayerSetup setup = {}) : LevelPlayer(1, std::move(setup)) {
    DataOf(*this).activeBookProgress = progress;
    // Saved at once, so that the progress is also there when the game is killed and started again.
    User().Save();
  }

  // Ends when the win has raised the level number or no move is left, then waits for the win
  // screen.
  void Win() {
    while (User().LevelNum() == 1 && PlayMove()) Wait(1.5);
    WaitFor("WinScreen");
  }
};

// In the library, with that many books completed.
struct Reader : MenuPlayer {
  explicit Reader(int books, PlayerSetup setup = {}) : MenuPlayer(std::move(setup)) {
    // Takes the books in the order of the database, so a count of 2 stands for its first two
    // books.
    for (const BookInfo& book : Get<BooksDatabase>().Books() | std::views::take(books)) {
      DataOf(*this).completedBooks.push_back(book.id);
    }
    // Marks the introduction as shown before the library is requested, as its popup would
    // otherwise stand in the way of the taps.
    Get<BooksFacade>().SetStartPopupShown();
    Notifier().RequestLibrary();
    Settle();
  }
};

TEST(BooksTest, AWinFillsTheActiveBookAndMovesOnWhenItIsFull) {
  struct Case {
    const char* name;
    // The number of books already completed. They are filled in as "old", an id that stands for no
    // real book, because just their number sets the price.
    int completed;
    std::string active;
    int progress;
    std::string nextActive;
    int nextProgress, nextPrice;
  };
  // The price is 12 pages up to 19 completed books, 24 from 20 on and 36 from 110 on. With 19
  // completed, page 12 finishes the book and makes the next cost 24; with 20 completed, the same
  // page leaves it at 12 of 24.
  const Case cases[] = {
      {"a page", 0, "treasure_island", 3, "treasure_island", 4, 12},
      {"the 19th book", 18, "treasure_island", 11, "tom_sawyer", 0, 12},
      {"the 20th book", 19, "treasure_island", 11, "tom_sawyer", 0, 24},
      {"the 21st book costs double", 20, "treasure_island", 11, "treasure_island", 12, 24},
      {"the 109th book", 108, "treasure_island", 23, "tom_sawyer", 0, 24},
      {"the 110th book", 109, "treasure_island", 23, "tom_sawyer", 0, 36},
      {"the last book", 0, "meditations", 11, "", 0, 12},
      {"a book gone from the content fills", 0, "gone", 3, "gone", 4, 12},
      {"and has no successor", 0, "gone", 11, "", 0, 12},
      {"no book", 0, "", 0, "", 0, 12},
  };
  MenuPlayer player;
  auto& books = player.Get<BooksService>();
  for (const Case& row : cases) {
    SCOPED_TRACE(row.name);
    DataOf(player) = {row.active, row.progress, std::vector<std::string>(row.completed, "old")};
    books.IncrementProgress();
    // Completion is tried only when the book is ready, so a row with an unfinished book keeps its
    // active book and its progress.
    const bool isCompleted = books.IsActiveBookReadyToBeComplete() && books.TryCompleteActiveBook();
    EXPECT_EQ(isCompleted, row.active != row.nextActive);
    EXPECT_EQ(books.ActiveBookId(), row.nextActive);
    EXPECT_EQ(books.ActiveBookProgress(), row.nextProgress);
    EXPECT_EQ(books.ActiveBookPrice(), row.nextPrice);
    // The flag counts as 0 or 1, so a completed book must have been added exactly once.
    EXPECT_EQ(std::ssize(DataOf(player).completedBooks), row.completed + isCompleted);
    EXPECT_EQ(books.HasEarnedBookProgress(), !row.active.empty());
  }

  // With the neighbours already completed, the next book is the first one in order that is still
  // unread.
  DataOf(player) = {.completedBooks = {"treasure_island", "eighty_days"}};
  player.Get<BooksFacade>().TryActivateNextBook();
  EXPECT_EQ(books.ActiveBookId(), "tom_sawyer");
  books.IncrementProgress();
  // Activating the active book again is refused, and so is an unknown one; the page earned above
  // must survive both attempts.
  EXPECT_FALSE(books.TryActivateBook("tom_sawyer"));
  EXPECT_FALSE(books.TryActivateBook("gone"));
  EXPECT_EQ(books.ActiveBookProgress(), 1);
}

TEST(BooksTest, TheSwitchAndTheLanguageCountAtOnceAndThePriceFromTheNextRun) {
  MenuPlayer player({.configure = [](auto& configs) {
    configs.booksData.price = 0;
    configs.booksData.locale = {"EN", "DE"};
  }});
  auto& books = player.Get<BooksService>();
  // The new price has no effect on the running game, which still uses the one from its start,
  // where the configured 0 led to 5.
  LiveConfigs(player).booksData.price = 7;
  EXPECT_EQ(books.ActiveBookPrice(), 5);
  books.IncrementProgress();

  // Italian is not among the configured languages: no book is active, the win adds no page, and
  // the price is out of reach. Back in German, the one page from before is still there.
  player.Get<ILocalizationService>().TrySetLanguage(GameLanguage::Italian);
  books.IncrementProgress();
  EXPECT_FALSE(books.IsBookActive());
  EXPECT_EQ(books.ActiveBookPrice(), INT_MAX);
  player.Get<ILocalizationService>().TrySetLanguage(GameLanguage::German);
  EXPECT_EQ(books.ActiveBookProgress(), 1);
  LiveConfigs(player).booksData.enabled = false;
  EXPECT_FALSE(books.IsBookActive());
}

TEST(BooksTest, AWinShowsItsPageAndTheMenuShowsTheBook) {
  BookWinner player(0);
  player.Win();
  player.WaitFor("book-pages");
  // The bar first shows the old progress and moves on to the new page afterwards, so the two texts
  // are read 2.5 seconds apart.
  EXPECT_EQ(player.Text("book-pages"), "Page 0 of 12");
  player.Wait(2.5);
  EXPECT_EQ(player.Text("book-pages"), "Page 1 of 12");
  EXPECT_FLOAT_EQ(player.Find("book-bar")->Find<Engine::ProgressBar>()->Value(), 1.0f / BookPrice);
  EXPECT_FALSE(player.Find("book-level-completed"));  // the statistic stands there

  player.Tap("main-menu");
  player.Wait(1);
  EXPECT_EQ(player.Text("centerBookButton/book-title"), "Treasure Island");
  EXPECT_EQ(player.Text("centerBookButton/book-pages"), "1/12");
  EXPECT_FALSE(player.Find("libraryButton"));
}

TEST(BooksTest, AFullBookOpensAndLeadsToTheLibrary) {
  // One page short of the price, so the first win completes the book.
  BookWinner player(BookPrice - 1);
  ConsoleLines console;
  player.Win();
  player.WaitFor("BookCollectView");
  player.Wait(0.5);
  EXPECT_EQ(player.Text("BookCollectView/title"), "Treasure Island");
  // The coins stay hidden while the popup is open and return after the claim.
  EXPECT_FALSE(player.Find("currencyText"));
  player.Tap("claim");
  player.Wait(0.5);
  EXPECT_TRUE(player.Find("currencyText"));
  EXPECT_EQ(player.Text("book-title"), "Tom Sawyer");
  EXPECT_EQ(player.Text("book-pages"), "Page 0 of 12");
  EXPECT_THAT(player.Events().Of("g_screen_show"), Contains(HasSubstr("win_meta")));
  EXPECT_THAT(player.Events().Of("g_screen_action"),
              ElementsAre(AllOf(HasSubstr("win_meta"), HasSubstr("collect"))));

  player.Tap("main-menu");
  player.Wait(1);
  player.Tap("LibraryStartPopUp/mainButton");
  player.Wait(1);
  EXPECT_THAT(player.Events().Of("g_popup_show"), Contains(HasSubstr("library_start")));
  EXPECT_EQ(player.Text("total"), "Books read: 1");
  player.Tap("exit");
  player.Wait(1);
  EXPECT_FALSE(player.Find("LibraryStartPopUp"));
  player.Tap("centerBookButton");
  EXPECT_TRUE(player.WaitFor("LibraryScreen"));
  // The whole way from the win to the library must not write a single line to the console.
  EXPECT_EQ(console.Take(), "");
}

TEST(BooksTest, AKillAtAnyFrameLeavesTheBookCompletedWithTheLevelOrNotAtAll) {
  BookWinner player(BookPrice - 1);
  player.Wait(0.1);
  std::set<int> wins;
  // The first function is the sequence to be interrupted; the second checks the state after a
  // kill.
  player.KillAtEveryFrame(
      [&] {
        player.Win();
        player.WaitFor("BookCollectView");
        player.Wait(0.5);
        player.Tap("claim");
        player.Wait(0.5);
      },
      [&] {
        const int won = player.User().LevelNum() - 1;
        wins.insert(won);
        // The book and the level belong together: with the level won there is one completed book
        // and progress 0, otherwise none and progress 11.
        EXPECT_EQ(std::ssize(DataOf(player).completedBooks), won);
        EXPECT_EQ(DataOf(player).activeBookProgress, won ? 0 : BookPrice - 1);
      });
  // Both outcomes must have occurred, or the kills would have covered just one side of the moment
  // of saving.
  EXPECT_THAT(wins, ElementsAre(0, 1));
}

TEST(BooksTest, TheCollectPopupAppearsWithItsSoundAndHapticAndTakesNoTapWhileItGrows) {
  RecordingSpeaker speaker;
  MenuPlayer player({.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Engine::ISpeaker>(speaker);
    builder.Replace<IHapticsService, RecordingHaptics>();
  }});
  const auto& haptics = dynamic_cast<RecordingHaptics&>(player.Get<IHapticsService>()).last;
  // Forgets the sounds of the start, so that the list below belongs to the popup alone.
  speaker.played.clear();
  Engine::TaskScope work;
  work.Start(player.Get<BooksService>().ShowBookViewScreenAndWait({"alice", true}));
  // Nothing may be heard or felt at the moment of the call; the effects come within the next
  // quarter of a second.
  EXPECT_THAT(speaker.played, testing::IsEmpty());
  EXPECT_FALSE(haptics.contains(HapticsType::Success));
  player.Wait(0.25);
  EXPECT_TRUE(haptics.contains(HapticsType::Success));
  EXPECT_THAT(speaker.played, ElementsAre(HasSubstr("ValidationProccess")));
  // The first tap falls into the growth and must be ignored, so the task is still waiting; the
  // second one closes the popup and ends it.
  for (const bool isRevealed : {false, true}) {
    player.Tap("claim");
    player.Wait(0.6);
    EXPECT_EQ(work.IsIdle(), isRevealed);
  }
}

TEST(BooksTest, TheCollectPopupWorksWithoutItsMaskAndIsClosedAfterAFailure) {
  // One run with all assets, one without the mask and one without the popup itself. The last has
  // nothing to claim, yet its tasks must end too.
  for (const std::string missing : {"", "UITransitionMaskCircle", "BookCollectView"}) {
    SCOPED_TRACE(missing);
    ChangedAssets assets;
    if (!missing.empty()) assets.Remove(missing);
    MenuPlayer player({.assets = assets.Path()});
    Engine::TaskScope work;
    const auto open = [&](const char* id, double seconds) {
      work.Start(player.Get<BooksService>().ShowBookViewScreenAndWait({id, true}));
      player.Wait(seconds);
    };
    // An unknown book ends the task at once, without any time passing.
    open("gone", 0);
    EXPECT_TRUE(work.IsIdle());
    open("alice", 0.2);
    work.Cancel();  // during the reveal
    EXPECT_FALSE(player.Get<BookCollectPresenter>().IsOpen());

    open("alice", 0);
    // Requested while the first popup is still opening. A single claim has to be enough to finish
    // both tasks.
    open("heidi", 0.6);
    EXPECT_EQ(player.TryTap("claim"), missing != "BookCollectView");
    player.Wait(0.4);
    EXPECT_TRUE(work.IsIdle());
    EXPECT_FALSE(player.Find("BookCollectView"));
  }
}

TEST(BooksTest, OnePrizeIsPaidForAllWaitingBooksWheneverTheGameIsKilled) {
  Reader player(7);
  EXPECT_EQ(player.Text("prize-progress"), "3/3");
  std::set<int> claims;
  player.KillAtEveryFrame(
      [&] {
        player.Tap("prize");
        // A second tap right after the first must not pay again, which the single event below
        // confirms.
        player.TryTap("prize");
        player.TryTap("exit");  // dead while the coins fly
        player.Wait(3);
        EXPECT_EQ(player.Text("prize-progress"), "0/3");
        EXPECT_FALSE(player.Find("prize-due"));
        // The event carries the change and the new balance: 950 is the 750 of the prize on top of
        // 200 coins.
        EXPECT_THAT(player.Events().Of("g_item_collected"),
                    ElementsAre(AllOf(HasSubstr("library_prize"), HasSubstr("item_diff=750"),
                                      HasSubstr("item_amount=950"))));
      },
      [&] {
        player.Settle();
        // The claim records all seven waiting books and not just three, so the only valid values
        // are 0 and 7, and the coins must match.
        const int claimed = DataOf(player).rewardClaimedBooksCount;
        claims.insert(claimed);
        EXPECT_EQ(CoinsOf(player), StartingCoins + (claimed ? Prize : 0));
        EXPECT_EQ(player.Find("libraryButton/notification") != nullptr, claimed == 0);
      });
  EXPECT_THAT(claims, ElementsAre(0, 7));
}

TEST(BooksTest, ANegativeCountOfPaidBooksInADamagedSaveCountsAsNone) {
  Reader player(2);
  // Subtracting this number from 2 would overflow an int, so the count must be corrected before
  // the subtraction.
  DataOf(player).rewardClaimedBooksCount = std::numeric_limits<int>::min();
  EXPECT_EQ(player.Get<LibraryDataProvider>().RewardProgress(), 2);
}

TEST(BooksTest, TheLibraryOpensOneBookAtATimeAndKeepsThePrizeUntilItIsDue) {
  Reader player(2);
  EXPECT_EQ(player.Text("prize-progress"), "2/3");
  // With two of three books the prize is not due, and the tap must not even be reported as an
  // action.
  player.TryTap("prize");
  EXPECT_THAT(player.Events().Of("g_screen_action"), testing::IsEmpty());

  player.Tap("tom_sawyer");
  // Comes while the first book is opening and must be ignored; the events show that just one book
  // was opened.
  player.TryTap("treasure_island");
  player.Settle();
  EXPECT_EQ(player.Text("author"), "Mark Twain");
  EXPECT_THAT(player.Events().Of("g_screen_show"),
              ElementsAre(HasSubstr("books_amount=2"), HasSubstr("book_name='tom_sawyer'")));
  player.Tap("back");
  player.Settle();
  EXPECT_FALSE(player.Find("LibraryBookViewScreen"));
  player.Tap("treasure_island");
  EXPECT_TRUE(player.WaitFor("LibraryBookViewScreen"));
}

TEST(BooksTest, ACoverFliesFromItsShelfIntoTheOpenedBook) {
  Reader player(2);
  // Taken before the tap, because the cover leaves its shelf as soon as it flies.
  const Engine::Vec2 shelf = player.Find("tom_sawyer/cover")->CanvasRect().Center();
  player.Press(shelf);
  player.Lift();
  ASSERT_TRUE(player.WaitFor("zoomed"));
  const Engine::SceneObject& flying = *player.Find("zoomed");
  // Shortly after the start the flying cover must still be near the shelf, and by the end less
  // than one unit from its place in the book.
  EXPECT_LT((flying.CanvasPosition() - shelf).Length(), 40);
  EXPECT_FALSE(player.Find("tom_sawyer/cover"));

  ASSERT_TRUE(player.WaitFor("LibraryBookViewScreen/cover"));
  EXPECT_LT((flying.CanvasPosition() - player.Find("LibraryBookViewScreen/cover")->CanvasPosition()).Length(),
            1);
  // The flying copy is gone on arrival and the shelf has its cover back, so the book is not shown
  // twice.
  EXPECT_FALSE(player.Find("zoomed"));
  EXPECT_TRUE(player.Find("tom_sawyer/cover"));
}

TEST(BooksTest, AFullLibraryStartsAtItsNewestBooksAndHasNoPrizeWithoutCoins) {
  Reader player(42, {.configure = [](auto& configs) { configs.currencyData.enabled = false; }});
  // The last book of the database is found and the first is not, so the list begins at its end.
  EXPECT_TRUE(player.Find("meditations"));
  EXPECT_FALSE(player.Find("treasure_island"));
  EXPECT_FALSE(player.Find("prize"));
}

TEST(BooksTest, ALibraryWithoutBooksOrWithoutItsScreenReturnsToTheMenu) {
  ChangedAssets assets;
  assets.Remove("LibraryScreen");
  for (const int books : {0, 1}) {
    // Without books the shipped assets are used, and with one book the screen itself is missing,
    // so each reason for returning is tested by itself.
    Reader player(books, {.assets = books ? assets.Path() : ShippedAssets()});
    player.Settle();
    EXPECT_TRUE(player.TryTap("play")) << books;
  }
}

}  // namespace
}  // namespace Tilvane
