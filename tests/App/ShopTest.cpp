/*
 * Buys things in the menu and in levels and compares what the player owns before and after, also
 * when the game is killed on the way. Owned and Listed give the same four amounts in the same
 * order, so what a popup promises can be compared directly with what arrives. Most purchases run
 * through ExpectOnceOrNotAtAll, and offers are opened through Offer, which keeps the running
 * request for the test to look at. The setups OnlineWithOffers and WithoutCoins stand for the two
 * kinds of shop. The other tests cover prices, the times at which offers appear, screens that fail
 * to load, and sounds.
 */
#include <gmock/gmock.h>
#include <set>

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Economy/SpecialOffer/SpecialOfferService.h"
#include "Support/ChangedAssets.h"
#include "Support/LevelPlayer.h"
#include "Support/MenuPlayer.h"
#include "Support/RecordingSpeaker.h"
#include "Support/RecordingVibrator.h"
#include "Support/Started.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Clears the way for the offers: no daily reward, no video for a hint, and a hint price far above
// the largest pack of 12000 coins, so that a hint can't simply be paid for. No offer waits for a
// level.
void OffersFromTheStart(Config::RemoteConfigs& configs) {
  configs.currencyData.enableDailyReward = false;
  configs.currencyData.enableHintRV = false;
  configs.currencyData.priceHintDefault = 100000;
  for (auto& offer : configs.specialOfferData.offersData) offer.minLevel = 0;
}

PlayerSetup OnlineWithOffers() { return {.isOnline = true, .configure = OffersFromTheStart}; }

// Here the shop sells goods directly. The first item has only an id and so nothing to give, which
// one test below relies on. The ids are just products here: coins_550 brings 14 days without ads
// and no coins.
PlayerSetup WithoutCoins() {
  return {.isOnline = true, .configure = [](Config::RemoteConfigs& configs) {
            configs.currencyData.enabled = false;
            configs.shopData.minLevel = 0;
            configs.shopData.shopItems = {
                {.productId = "coins_200"},
                {.productId = "starter_pack", .count = 4},
                {.productId = "coins_550", .noAdsDays = 14},
                {.productId = "no_ads_month", .count = 3, .categoryHints = 9, .noAdsDays = 7}};
          }};
}

// Hints, category hints, coins and days.
std::vector<int> Owned(Player& player) {
  // The last number is the length of the period, expiry minus purchase, and not the days left. It
  // therefore stays the same when a test moves the date.
  const Record::UserData& user = player.Get<UserDataProvider>().UserData();
  return {user.boosterData->colorHintsCount, user.boosterData->categoryHintsCount,
          user.currencyData.balance.Balance(),
          static_cast<int>((user.noAdsData.expiryDate - user.noAdsData.purchaseDate) / std::chrono::days(1))};
}

// 0 when the label is not visible.
int NumberOn(Player& player, const std::string& name) {
  const Engine::SceneObject* label = player.Find(name);
  // The leading zero gives stoi a digit to read even when the label is hidden or has none.
  // Everything but digits is dropped, so "1,200" becomes "01200" and then 1200. A price with
  // decimals would come out wrong: "$5.12" gives 512.
  std::string digits = "0" + (label ? label->Find<Engine::Label>()->Text() : "");
  std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
  return std::stoi(digits);
}

// The same four as in Owned, as the popup lists them.
std::vector<int> Listed(Player& player, const std::string& popup) {
  // A row that the popup leaves out counts as 0, so the same four numbers describe popups with
  // different rows. The order of the paths must stay that of Owned.
  std::vector<int> amounts;
  for (const char* row : {"/hints/amount", "/categoryHints/amount", "/coins/amount", "/days/amount"})
    amounts.push_back(NumberOn(player, popup + row));
  return amounts;
}

// Lets a fixed time pass instead of waiting for the game to settle. Callers pass a longer time
// where coins fly or a level goes on.
void TapAndWait(Player& player, const std::string& name, double seconds = 0.6) {
  player.Tap(name);
  player.Wait(seconds);
}

// Runs the purchase with kills along the way and notes what the player owns after each restart.
// Only two states are allowed, nothing or all of the contents, and both must turn up. The player
// must not have bought anything before, because the time of the first purchase has to be missing
// as long as the goods are.
void ExpectOnceOrNotAtAll(Player& player, const std::string& button, const std::string& confirmation,
                          const std::vector<int>& contents) {
  const std::vector<int> before = Owned(player);
  std::vector<int> after = before;
  // The contents are listed in the order of Owned, so each amount is added to its own kind.
  for (std::size_t i = 0; i < after.size(); ++i) after[i] += contents[i];
  std::set<std::vector<int>> found;
  player.KillAtEveryFrame(
      [&] {
        TapAndWait(player, button);
        EXPECT_EQ(Listed(player, confirmation), contents);
        TapAndWait(player, "okButton", 2);
        // In a run that reaches its end, the goods must be there once and no more.
        EXPECT_EQ(Owned(player), after);
      },
      [&] {
        player.Wait(0.5);
        found.insert(Owned(player));
        // The goods and the note of the first purchase have to be saved together. One without the
        // other after a restart would mean that a kill can fall between them.
        EXPECT_EQ(player.Get<IFirstPurchase>().FirstPurchaseTime().has_value(), Owned(player) == after);
      });
  // A set is sorted, and after is the larger vector because the contents are never negative and
  // hold at least one positive amount. So before comes first. A third, partial state would make
  // the set too long.
  EXPECT_THAT(found, ElementsAre(before, after));
}

// The caller owns the request, which lets it ask later whether the offer is over and how it ended.
// The double star in the tests goes through the optional first and then through the request to its
// result.
void Offer(Player& player, OfferType type, std::optional<Started<OfferResult>>& request) {
  request.emplace(player.Get<ISpecialOfferService>().TryShowSpecialOfferPopup(type, LevelType::Default));
  player.Wait(0.5);
}

// One day is granted and the date then set past its end. The menu is loaded again so that it
// notices.
void LetAPeriodRunOut(MenuPlayer& player) {
  player.Get<INoAdsPersistent>().Activate("no_ads_month", 1);
  player.SetDate("2026-03-12 12:00");
  player.ReloadMenu();
}

// A player who sees the coin counter at that placement.
std::unique_ptr<Player> PlayerAt(std::string_view placement) {
  // Any name other than "main" and "win" gives a running level. For "win" the level is played to
  // its end, where the offer without ads comes up first; it has to be closed, or it would cover
  // the coin counter.
  if (placement == "main") return std::make_unique<MenuPlayer>(OnlineWithOffers());
  auto player = std::make_unique<LevelPlayer>(3, OnlineWithOffers());
  if (placement == "win") {
    while (player->PlayMove()) {
    }
    player->WaitFor("SpecialOfferNoAdsPopup");
    player->Wait(0.5);
    TapAndWait(*player, "SpecialOfferNoAdsPopup/closeButton", 4);
  }
  return player;
}

// The three placements and six packs combine to 18 runs. The placement is also the word expected
// in the event, so it can't be renamed freely.
struct CoinPackTest : testing::TestWithParam<std::tuple<std::string, int>> {};
INSTANTIATE_TEST_SUITE_P(Shop, CoinPackTest,
                         testing::Combine(testing::Values("main", "gamescreen", "win"),
                                          testing::Values(200, 550, 1200, 2600, 5500, 12000)));

TEST_P(CoinPackTest, ArrivesOnceWhereverTheGameIsKilled) {
  const auto& [placement, coins] = GetParam();
  const auto player = PlayerAt(placement);
  TapAndWait(*player, "currencyButton");
  // The shop's event has to be the last one logged, so this must be read before the next tap.
  EXPECT_THAT(player->Events().all.back().params.ToString(), HasSubstr("placement='" + placement + "'"));
  const std::string id = "coins_" + std::to_string(coins);
  EXPECT_EQ(NumberOn(*player, id + "/currencyNum"), coins);
  ExpectOnceOrNotAtAll(*player, id + "/buyButton", "InappCompleteCurrencyPopup", {0, 0, coins, 0});
  // ElementsAre with a single matcher also checks the count: one completed purchase may be logged,
  // not two.
  EXPECT_THAT(player->Events().Of("iap_buy_complete"),
              ElementsAre(HasSubstr("content_id='" + id + "' item_name='coins'")));
}

TEST(ShopTest, EveryItemOfTheShopWithoutCoinsArrivesOnceWhereverTheGameIsKilled) {
  // The contents are hints, category hints, coins and days. The setup gives no_ads_month 9
  // category hints as well, but neither the popup nor the player gets them, hence the 0 in its
  // second place.
  const std::tuple<const char*, const char*, std::vector<int>> items[] = {
      {"starter_pack/buyButton", "InappCompleteHintsPopup", {4, 0, 0, 0}},
      {"coins_550/buyButton", "InappCompleteNoAdsPopup", {0, 0, 0, 14}},
      {"no_ads_month/buyButton", "InappCompleteNoAdsPopup", {3, 0, 0, 7}}};
  for (const auto& [button, confirmation, contents] : items) {
    // Each item gets a player of its own, since ExpectOnceOrNotAtAll needs one who has bought
    // nothing yet.
    MenuPlayer player(WithoutCoins());
    TapAndWait(player, "shopButton");
    ExpectOnceOrNotAtAll(player, button, confirmation, contents);
  }
}

TEST(ShopTest, TheRenewalBlocksTheCoinCounterAndArrivesOnceWhereverTheGameIsKilled) {
  MenuPlayer player(OnlineWithOffers());
  LetAPeriodRunOut(player);
  // The renewal popup lies over the menu, so this tap may find nothing to press. What matters is
  // that the shop doesn't open behind the popup.
  player.TryTap("currencyButton");
  player.Settle();
  ASSERT_FALSE(player.Find("ShopScreenNew"));
  EXPECT_THAT(Listed(player, "NoAdsEndedPopup"), ElementsAre(5, 0, 0, 30));
  ExpectOnceOrNotAtAll(player, "purchaseButton", "InappCompleteNoAdsPopup", {5, 0, 0, 30});
}

TEST(ShopTest, EveryOfferBringsWhatItShowsOnceWhereverTheGameIsKilled) {
  const std::tuple<OfferType, const char*, std::vector<int>> offers[] = {
      {OfferType::StarterPack, "InappCompleteHintsPopup", {10, 5, 0, 0}},
      {OfferType::StarterPackSecond, "InappCompleteHintsPopup", {20, 10, 0, 0}},
      {OfferType::StarterPackCurrency, "InappCompleteCurrencyStarterPackPopup", {5, 3, 1000, 0}},
      {OfferType::NoAdsPack, "InappCompleteNoAdsPopup", {5, 0, 0, 30}}};
  for (const auto& [type, confirmation, contents] : offers) {
    MenuPlayer player(OnlineWithOffers());
    std::optional<Started<OfferResult>> request;
    Offer(player, type, request);
    // The amounts are read from the offer itself before the purchase, and the same numbers are
    // then expected in the confirmation and in what the player owns.
    EXPECT_EQ(Listed(player, "contents"), contents);
    ExpectOnceOrNotAtAll(player, "purchaseButton", confirmation, contents);
    EXPECT_EQ(**request, OfferResult::Bought);
  }
}

TEST(ShopTest, AVideoInPlaceOfTheStarterPackBringsOneHint) {
  LevelPlayer player(20, OnlineWithOffers());
  // A reference into the user data, so the count read at the end is the live one. At 0 the hint
  // button can't spend a hint and opens the offer instead.
  int& hints = player.User().UserData().boosterData->colorHintsCount;
  hints = 0;
  TapAndWait(player, "ShowColorHint");
  TapAndWait(player, "SpecialOfferStarterPackCurrencyPopup/rewardButton");
  // The close button of the video is tapped only after its full length, so that the reward counts
  // as earned.
  player.Wait(TestVideoScreen::Seconds);
  TapAndWait(player, "TestVideoScreen/closeButton");
  EXPECT_EQ(hints, 1);
  EXPECT_FALSE(player.Find("SpecialOfferStarterPackCurrencyPopup"));
}

TEST(ShopTest, AnOfferIsComparedWithWhatTheShopChargesForItsContents) {
  Player player({.isOnline = true});
  // An offer without a discount gives an empty string, so both outcomes can be compared as text.
  const auto discountOn = [&](const char* product, const PurchaseContents& contents) {
    const auto discount = player.Get<ShopComparison>().DiscountOn(product, contents);
    return discount ? Engine::Fill("{0} -{1}%", discount->previousPrice, discount->percent) : "";
  };
  // 1000 coins, 5 hints for 60 coins each and 3 for 80, at the rate of 1200 coins for $3.99.
  EXPECT_EQ(discountOn("starter_pack_coins", {5, 3, 1000}), "$5.12 -61%");
  // The first case above adds up to 1000 + 300 + 240 = 1540 coins, and 1540 × 3.99 / 1200 is 5.12.
  // At that rate 2500 coins would cost 8.31, more than the whole pack of 2600 at 7.99, so the
  // lower price is the one to compare with. Both percentages leave about $2, the price of the same
  // product.
  EXPECT_EQ(discountOn("starter_pack_coins", {.currencyNum = 2500}), "$7.99 -75%") << "2600 coins cost that";
  EXPECT_EQ(discountOn("starter_pack", {.currencyNum = 100}), "") << "the shop is cheaper";
  EXPECT_EQ(discountOn("no_ads_month", {.count = 500, .noAdsDays = 30}), "") << "the shop sells no days";

  // The new price takes over the sign, its side, the decimal mark and the number of decimals from
  // the store's text. Grouping is dropped, as in "2400,00 ₽", and a half is rounded up, so 1234.5
  // becomes 1235. The result is empty when the text has no number, or when its number isn't the
  // given value, as with 5 against 20.
  const std::tuple<const char*, double, double, const char*> prices[] = {
      {"$0.99", 0.99, 5.118, "$5.12"},
      {"0,99 €", 0.99, 0.05, "0,05 €"},
      {"¥300", 300, 1234.5, "¥1235"},
      {"1 299,50 ₽", 1299.5, 2400, "2400,00 ₽"},
      {"KWD 1.250", 1.25, 2, "KWD 2.000"},
      {"Gratis", 0, 5, ""},
      {"$5 a week", 20, 30, ""}};
  for (const auto& [text, value, price, expected] : prices)
    EXPECT_EQ(FormatPriceLike({.price = text, .priceValue = value}, price), expected);
}

TEST(ShopTest, AnOfferEndsWithItsConfirmationWhileTheCoinsStillFly) {
  MenuPlayer player(OnlineWithOffers());
  std::optional<Started<OfferResult>> request;
  Offer(player, OfferType::StarterPackCurrency, request);
  TapAndWait(player, "purchaseButton", 3);
  EXPECT_FALSE(request->IsDone());
  // Tapped without a wait, because the next line has to stop at the moment the offer ends. A fixed
  // wait could run past the flight of the coins, and the service would no longer be busy.
  player.Tap("okButton");
  player.WaitUntil([&] { return request->IsDone(); });
  EXPECT_FALSE(player.Find("okButton"));
  EXPECT_TRUE(player.Get<PurchaseService>().IsBusy());
}

TEST(ShopTest, AStarterPackShowsOnceADayAndNeverAfterAPurchase) {
  MenuPlayer player(OnlineWithOffers());
  player.Get<IAdsServiceFacade>().InterstitialAdLoaded(0);
  // An offer that isn't shown ends at once. A request that is still running after half a second
  // therefore means that the popup is open.
  const auto shows = [&](OfferType type) {
    std::optional<Started<OfferResult>> request;
    Offer(player, type, request);
    return !request->IsDone();
  };
  EXPECT_TRUE(shows(OfferType::StarterPackCurrency));
  player.Kill();
  // One minute short of a full day after the first show, and with another starter pack: the limit
  // is shared by the packs and survives a restart. Two minutes later the day is over.
  player.SetDate("2026-03-11 11:59");
  player.Launch();
  player.Settle();
  EXPECT_FALSE(shows(OfferType::StarterPack));
  player.SetDate("2026-03-11 12:01");
  EXPECT_TRUE(shows(OfferType::StarterPack));
  // An ordinary coin pack is enough to end the starter packs for good. The date is then moved on
  // by days, so the daily limit can't be the reason for the refusal below.
  for (const char* name : {"currencyButton", "coins_200/buyButton", "okButton"}) TapAndWait(player, name, 2);
  player.SetDate("2026-03-20 12:00");
  EXPECT_FALSE(shows(OfferType::StarterPackCurrency));
  EXPECT_TRUE(shows(OfferType::NoAdsPack));
  EXPECT_FALSE(shows(OfferType::NoAdsPack));
  // The pack without ads is shown once and then held back. Only a granted purchase of it lifts
  // that.
  player.Get<PurchaseService>().Granted({.place = PurchasePlace::NoAdsPack});
  EXPECT_TRUE(shows(OfferType::NoAdsPack)) << "again when the bought period is over";
}

TEST(ShopTest, APeriodWithoutAdsLastsUntilTheMenuIsVisitedOnlineAndCanBeRenewed) {
  LevelPlayer player(3, OnlineWithOffers());
  while (player.PlayMove()) {
  }
  ASSERT_TRUE(player.WaitFor("SpecialOfferNoAdsPopup"));
  player.Wait(0.5);
  for (const char* name : {"purchaseButton", "okButton"}) TapAndWait(player, name);
  EXPECT_FALSE(player.Find("no-ads"));

  // Date and network are set before the launch, because the menu decides on the way in whether the
  // period is over.
  const auto isActiveOn = [&](const char* date, bool isOnline) {
    player.SetDate(date);
    player.SetOnline(isOnline);
    player.LaunchToMenu();
    player.Wait(1.5);
    return player.Get<INoAdsPersistentReadonly>().IsActive();
  };
  // The first two dates lie an hour before and an hour after the end of the thirty days. Once the
  // time is up, the period still holds offline and ends only with a visit online.
  EXPECT_TRUE(isActiveOn("2026-04-09 11:00", true));
  EXPECT_TRUE(isActiveOn("2026-04-09 13:00", false));
  EXPECT_FALSE(isActiveOn("2026-04-09 13:00", true));
  const int hints = Owned(player)[0];
  for (const char* name : {"NoAdsEndedPopup/purchaseButton", "okButton"}) TapAndWait(player, name);
  EXPECT_EQ(Owned(player)[0], hints + 5);
  EXPECT_THAT(player.Events().Of("g_popup_action").back(), HasSubstr("action='Buy'"));
  // The renewal was bought an hour after the old period ended and counts from then. An hour before
  // its own thirty days are over it must still be active.
  EXPECT_TRUE(isActiveOn("2026-05-09 12:00", true));
}

TEST(ShopTest, TheLevelGoesOnWhicheverScreenFailsToLoad) {
  struct Case {
    const char* missing;
    std::vector<const char*> taps;
    PlayerSetup setup = OnlineWithOffers();
  };
  // "nothing" matches no asset, so the first case shows the normal course. In the case without the
  // starter pack offer, the hint button must fall back to the shop, which is why the shop is
  // closed there.
  const Case cases[] = {
      {"nothing", {"currencyButton", "closeButton"}},
      {"ShopScreenNew", {"currencyButton"}},
      {"InappCompleteCurrencyPopup", {"currencyButton", "coins_200/buyButton", "closeButton"}},
      {"SpecialOfferStarterPackCurrencyPopup", {"ShowColorHint", "ShopScreenNew/closeButton"}},
      {"InappCompleteCurrencyStarterPackPopup", {"ShowColorHint", "purchaseButton"}},
      {"NoInternetConnectionPopup", {"currencyButton"}, {.isOnline = false}},
      {"ShopScreen", {"shopButton"}, WithoutCoins()},
      {"InappCompleteHintsPopup", {"shopButton", "starter_pack/buyButton", "closeButton"}, WithoutCoins()}};
  // Taken by copy, since the cases are const and each setup gets its own assets.
  for (auto [missing, taps, setup] : cases) {
    SCOPED_TRACE(missing);
    ChangedAssets assets;
    assets.Remove(missing);
    setup.assets = assets.Path();
    LevelPlayer player(20, setup);
    player.User().UserData().boosterData->colorHintsCount = 0;
    for (std::size_t i = 0; i < taps.size(); ++i) {
      const int time = player.User().LevelTime();
      TapAndWait(player, taps[i], 3);
      // While a screen is open the level clock must stand still. Three seconds pass after each
      // tap, so a clock that kept running would exceed the one second allowed. After the last tap
      // nothing is open any more, and the clock is checked the other way round.
      if (i + 1 < taps.size()) EXPECT_LE(player.User().LevelTime(), time + 1) << "the clock waits";
    }
    const int time = player.User().LevelTime();
    player.Wait(2);
    EXPECT_GT(player.User().LevelTime(), time);
    // A running clock alone isn't enough: a screen that failed to load could still hold back the
    // taps.
    TapAndWait(player, "pause");
    EXPECT_TRUE(player.Find("PauseScreenWithAudio"));
  }
}

TEST(ShopTest, AnOfferThatFailsToLoadEndsAndDoesNotCountAsShown) {
  ChangedAssets assets;
  // This one removal makes all four offers below fail.
  assets.Remove("SpecialOffer");
  PlayerSetup setup = OnlineWithOffers();
  setup.assets = assets.Path();
  MenuPlayer player(setup);
  for (const OfferType type : {OfferType::StarterPack, OfferType::StarterPackSecond,
                               OfferType::StarterPackCurrency, OfferType::NoAdsPack}) {
    std::optional<Started<OfferResult>> request;
    Offer(player, type, request);
    // The result is read without waiting, so the request has to be over already.
    EXPECT_EQ(**request, OfferResult::NotShown);
  }
  const SpecialOfferSavedData& saved = player.Get<SpecialOfferDataProvider>().SavedData();
  // Both marks must be untouched. If a failed load counted as a show, the player would lose the
  // offer for that day, or the pack without ads altogether.
  EXPECT_EQ(saved.starterPackData.starterPackPopupShowDate, Velmora::DateTime());
  EXPECT_FALSE(saved.noAdsData.noAdsPopupShown);
  TapAndWait(player, "currencyButton");
  EXPECT_TRUE(player.Find("ShopScreenNew"));
}

TEST(ShopTest, TheFirstEntryOfAnOfferHoldsAndItsWindowFollowsTheLowestEcpm) {
  MenuPlayer player({.isOnline = true, .configure = [](Config::RemoteConfigs& configs) {
                       auto& offers = configs.specialOfferData.offersData;
                       // A copy of the existing entry goes to the front with a narrower window,
                       // and the old entry stays behind it. If the later one counted as well, the
                       // button would be offered outside the window too.
                       Config::OfferData first =
                           *std::ranges::find(offers, "NoAdsPack", &Config::OfferData::offerId);
                       first.minimalECPM = 0.25;
                       first.maximalECPM = 0.5;
                       offers.insert(offers.begin(), first);
                     }});
  // The lowest report so far decides. 0.75 is above the window; 0.5 is its upper end and still
  // inside. 0 is no report, or it would fall below the window, and 3 leaves the lowest at 0.5.
  // 0.25 is the lower end, which is outside.
  const std::pair<double, bool> reports[] = {{0.75, false}, {0.5, true}, {0, true}, {3, true}, {0.25, false}};
  for (const auto& [ecpm, isOffered] : reports) {
    player.Get<IAdsServiceFacade>().InterstitialAdLoaded(ecpm);
    EXPECT_EQ(player.Get<ISpecialOfferService>().RequiredOfferButton(OfferType::NoAdsPack), isOffered)
        << ecpm;
  }
  player.Launch();
  // The lowest value has to survive a launch, and it is 0.25 and not the 0 reported in between.
  EXPECT_EQ(player.Get<SpecialOfferDataProvider>().SavedData().minimalEcpm, 0.25);
}

TEST(ShopTest, AnOfferForAnotherLanguageShowsOnceThatLanguageIsChosen) {
  MenuPlayer player({.isOnline = true, .configure = [](Config::RemoteConfigs& configs) {
                       for (auto& offer : configs.specialOfferData.offersData) offer.locale = {"DE"};
                     }});
  // The same service answers before and after the change of language, so it can't have fixed its
  // choice of offers at the start.
  const ISpecialOfferService& offers = player.Get<ISpecialOfferService>();
  EXPECT_FALSE(offers.RequiredOfferButton(OfferType::NoAdsPack));
  player.Get<ILocalizationService>().TrySetLanguage(GameLanguage::German);
  EXPECT_TRUE(offers.RequiredOfferButton(OfferType::NoAdsPack));
}

TEST(ShopTest, TheVideoBringsTheCoinsThatItsCardShows) {
  MenuPlayer player(OnlineWithOffers());
  TapAndWait(player, "currencyButton");
  // Both numbers are read before the video, since the balance and perhaps the card change with the
  // reward.
  const int expected = Owned(player)[2] + NumberOn(player, "videoCoins");
  TapAndWait(player, "ShopScreenNew/videoButton");
  player.Wait(TestVideoScreen::Seconds);
  TapAndWait(player, "TestVideoScreen/closeButton", 3);
  EXPECT_EQ(Owned(player)[2], expected);
  TapAndWait(player, "ShopScreenNew/closeButton");
  EXPECT_FALSE(player.Find("ShopScreenNew"));
}

TEST(ShopTest, ConfirmationsShowOneAfterTheOther) {
  MenuPlayer player(OnlineWithOffers());
  // All three confirmations are started at once and wait in this scope until each has had its
  // turn.
  Engine::TaskScope work;
  for (const int hints : {1, 2, 3})
    work.Start(player.Get<InappsPopups>().ShowPurchaseCompletePopup({.contents = {.count = hints}}));
  // Which one comes first doesn't matter, so the amounts go into a set. One that was lost or shown
  // twice would leave the set short.
  std::set<int> listed;
  for (int i = 0; i < 3; ++i) {
    player.Settle();
    listed.insert(Listed(player, "contents")[0]);
    TapAndWait(player, "okButton");
  }
  EXPECT_THAT(listed, ElementsAre(1, 2, 3));
  EXPECT_TRUE(work.IsIdle());
}

TEST(ShopTest, TheMenuGoesOnWhenTheRenewalOrItsConfirmationFailsToLoad) {
  for (const char* missing : {"NoAdsEndedPopup", "InappCompleteNoAdsPopup"}) {
    SCOPED_TRACE(missing);
    ChangedAssets assets;
    assets.Remove(missing);
    PlayerSetup setup = OnlineWithOffers();
    setup.assets = assets.Path();
    MenuPlayer player(setup);
    LetAPeriodRunOut(player);
    // Compared through a string_view, as == on two char pointers would compare addresses. Only
    // without the confirmation can the purchase be made at all, and it must hold although its
    // popup fails.
    const bool isRenewal = missing == std::string_view("InappCompleteNoAdsPopup");
    if (player.Find("NoAdsEndedPopup")) TapAndWait(player, "purchaseButton");
    EXPECT_EQ(player.Get<INoAdsPersistent>().IsActive(), isRenewal);
    TapAndWait(player, "currencyButton");
    EXPECT_TRUE(player.Find("ShopScreenNew"));
  }
}

TEST(ShopTest, APurchaseOutlivesTheShopAndASecondTapBuysNothing) {
  // Keeps each request and its callback instead of answering, so the test decides when the store
  // replies and can do other things first.
  struct SlowStore : Velmora::LocalStore {
    explicit SlowStore(const Engine::Catalog& catalog) : LocalStore(catalog) {}
    void RequestPurchase(const Velmora::InAppItem&, const Velmora::InAppPurchasePayload& payload,
                         std::function<void(bool)> completed) override {
      requests.emplace_back(payload, std::move(completed));
    }
    std::vector<std::pair<Velmora::InAppPurchasePayload, std::function<void(bool)>>> requests;
  };
  PlayerSetup setup = OnlineWithOffers();
  setup.install = [](Engine::ContainerBuilder& builder) { builder.Replace<Velmora::IStore, SlowStore>(); };
  MenuPlayer player(setup);
  // The second buy button is tapped while the first purchase is still open, and the shop is closed
  // before the store has answered. Only one request may reach the store.
  for (const char* name : {"currencyButton", "coins_550/buyButton", "coins_200/buyButton", "closeButton"})
    TapAndWait(player, name);
  auto& store = dynamic_cast<SlowStore&>(player.Get<Velmora::IStore>());
  ASSERT_EQ(store.requests.size(), 1);
  store.requests[0].second(true);
  player.Wait(1);
  // The callback reports how the request went, and this call hands over the goods, as a store may
  // do later. The player started with 200 coins, so 200 + 550 gives 750.
  store.FiredStoreItemOpened(store.requests[0].first);
  player.Wait(1);
  TapAndWait(player, "okButton", 2);
  EXPECT_EQ(Owned(player)[2], 750);

  for (const char* name : {"currencyButton", "coins_200/buyButton"}) TapAndWait(player, name);
  // at(1) throws if the first purchase has left the shop locked and no second request was made.
  // The refusal must show the connection popup and leave the balance alone.
  store.requests.at(1).second(false);
  player.Settle();
  EXPECT_TRUE(player.Find("NoInternetConnectionPopup"));
  EXPECT_EQ(Owned(player)[2], 750) << "a refused purchase brings nothing";

  // Subscriptions and pending payments arrive later, without a request.
  const std::vector<int> before = Owned(player);
  TapAndWait(player, "noButton");
  store.FiredStoreItemOpened({.productId = "coins_200", .place = PurchasePlace::Shop});
  player.Wait(1);
  EXPECT_EQ(NumberOn(player, "currencyText"), 950);
  // The game is killed without another frame, so the goods have to be saved within this call. The
  // renewal brings 5 hints and 30 days.
  store.FiredStoreItemOpened({.productId = "no_ads_month", .place = PurchasePlace::Renewal});
  player.Kill();
  player.Launch();
  EXPECT_THAT(Owned(player), ElementsAre(before[0] + 5, before[1], 950, 30));
}

TEST(ShopTest, ACoinPackHasItsPictureWhereverTheServerPutsIt) {
  RecordingVibrator phone;
  MenuPlayer player({.isOnline = true,
                     .configure =
                         [](Config::RemoteConfigs& configs) {
                           // The setup has room for one configure function, so this one calls the
                           // usual changes itself before it reverses the shop.
                           OffersFromTheStart(configs);
                           std::ranges::reverse(configs.shopData.shopItems);
                         },
                     .install = [&](auto& builder) { builder.template Replace<Velmora::Vibrator>(phone); }});
  const auto picture = [&](const char* icon) { return player.Find(icon)->Find<Engine::Image>()->Address(); };
  TapAndWait(player, "currencyButton");
  // The list is reversed, so a picture chosen by position would now be another one. It has to
  // follow the product, both on the card and in the confirmation.
  EXPECT_EQ(picture("coins_550/icon"), "art/coins-2");
  TapAndWait(player, "coins_550/buyButton");
  EXPECT_EQ(picture("InappCompleteCurrencyPopup/icon"), "art/coins-2");
  EXPECT_EQ(phone.played.back(), HapticsType::MediumImpact) << "whatever a click feels like";
}

TEST(ShopTest, OffersAndErrorsAreSilentButForTheNoAdsButtons) {
  RecordingSpeaker speaker;
  PlayerSetup setup = OnlineWithOffers();
  setup.install = [&](Engine::ContainerBuilder& builder) { builder.Replace<Engine::ISpeaker>(speaker); };
  MenuPlayer player(setup);
  // Drops what was played during the start, so that only the sounds of the steps below are judged.
  speaker.played.clear();
  std::optional<Started<OfferResult>> request;
  Offer(player, OfferType::StarterPack, request);
  EXPECT_TRUE(player.Find("SpecialOfferStarterPackPopup"));
  TapAndWait(player, "closeButton");
  player.SetOnline(false);
  TapAndWait(player, "currencyButton");
  TapAndWait(player, "NoInternetConnectionPopup/noButton");
  EXPECT_THAT(speaker.played, testing::Each("sounds/UIClick"));
  // This takes the way of the button, ShowSpecialOfferPopup, where Offer uses
  // TryShowSpecialOfferPopup. Only an offer opened like this plays the sound of a popup.
  const Started button(
      player.Get<ISpecialOfferService>().ShowSpecialOfferPopup(OfferType::NoAdsPack, LevelType::Default));
  player.Settle();
  EXPECT_THAT(speaker.played, testing::Contains("sounds/PopupOpened"));
}

TEST(ShopTest, TheShopWithoutCoinsSkipsAnEmptyItemAndSellsOnePeriodAtATime) {
  MenuPlayer player(WithoutCoins());
  const std::vector<int> before = Owned(player);
  for (const char* name : {"shopButton", "no_ads_month/buyButton", "okButton"}) TapAndWait(player, name);
  EXPECT_THAT(Owned(player), ElementsAre(before[0] + 3, before[1], 0, 7));
  EXPECT_TRUE(player.Find("starter_pack/buyButton"));
  // coins_200 has nothing to give and is never listed. The other two sell days and disappear while
  // a period is running; the starter pack has none and stays.
  for (const char* name : {"coins_200", "coins_550", "no_ads_month"}) EXPECT_FALSE(player.Find(name)) << name;
  // The store can renew by itself even though the card is hidden. The 3 hints come again, and the
  // period is 7 days long as before, not 14.
  player.Get<Velmora::IStore>().FiredStoreItemOpened(
      {.productId = "no_ads_month", .place = PurchasePlace::Renewal});
  EXPECT_THAT(Owned(player), ElementsAre(before[0] + 6, before[1], 0, 7)) << "the store has renewed it";
}

}  // namespace
}  // namespace Tilvane
