/*
 * Passes a tap to BoosterController and acts on its answer: board events go back to the caller,
 * while a video or an offer runs as a task in _refill. Taps that come while that task runs are
 * dropped. The task holds a pause of the level until it ends, and a watched video adds to the
 * stock. Signals from the currency and the shop redraw the panel, so changes made outside a tap
 * show up too.
 */
#include "Features/Puzzle/Boosters/BoosterFlow.h"

#include <cstdlib>

#include "Engine/Core/Saturate.h"
#include "Features/Puzzle/Boosters/BoostersPanelView.h"

namespace Tilvane {

namespace {

using Next = BoosterController::Answer::Next;

// The two boosters for ciphered words have placements of their own; for the others the placement
// depends on the level's type.
std::string VideoPlacement(BoosterType type, LevelType levelType) {
  if (type == BoosterType::Anagram) return AdsAnalyticPlacements::BoosterAnagramRewarded;
  if (type == BoosterType::Blanks) return AdsAnalyticPlacements::BoosterBlankRewarded;
  return ToAnalyticsPlacement(levelType);
}

// In the order in which they are tried.
std::vector<OfferType> OffersFor(BoosterType type, bool hasCoins) {
  // An empty list sends the player straight to the shop view in OfferMore.
  if (type == BoosterType::Anagram || type == BoosterType::Blanks) return {};
  if (hasCoins) return {OfferType::StarterPackCurrency};
  if (type == BoosterType::ShowColorHint) return {OfferType::StarterPack, OfferType::StarterPackSecond};
  return {};
}

}  // namespace

// The members are built in the order of their declaration, so _level must stay declared before
// _boosters, which takes its board. The callbacks use both, so the connections come after them.
BoosterFlow::BoosterFlow(Services& services, Level level)
    : _services(services),
      _level(std::move(level)),
      _boosters(_level.board, services.user, services.cipherWords, services.configs,
                services.currency.Hints(), services.random),
      _balance(services.currency.Core().BalanceChanged.Subscribe([this](int, int) { UpdateBoosterView(); })),
      _purchased(services.shop.OnBoosterCountChanged.Subscribe([this] { UpdateBoosterView(); })) {}

void BoosterFlow::UpdateBoosterView() { _level.panel.Show(_boosters.Buttons()); }

std::optional<std::vector<BoardEvent>> BoosterFlow::Use(BoosterType type) {
  if (!_refill.IsIdle()) return {};
  BoosterController::Answer answer = _boosters.Use(type);
  // Coins that were given for free don't count as payment. With deltaPaid 0 and deltaFree -50 the
  // amount sent is 50 and isFree is true.
  const bool isFree = answer.coins.deltaPaid == 0;
  // A purchase sends two events, coins used and booster collected; the use of the booster itself
  // is reported below.
  if (answer.coins.isValid) {
    SendUsed(AnalyticsConstants::Coins, std::abs(answer.coins.deltaPaid + answer.coins.deltaFree), isFree);
    SendCollected(type, AnalyticsConstants::PurchaseWithCoins, 1, isFree);
  }
  // Must come before the switch, since the Play branch returns from inside it.
  UpdateBoosterView();
  switch (answer.next) {
    // Even an empty list of events comes back as a filled optional, which tells the caller that
    // the booster was applied.
    case Next::Play: SendUsed(ToAnalytics(type), 1, isFree); return std::move(answer.events);
    case Next::ShowVideo: _refill.Start(TryGetHintForReward(type)); break;
    case Next::OpenShop: _refill.Start(OfferMore(type)); break;
    case Next::Nothing: _level.panel.Refuse(type); break;
  }
  return {};
}

// The booster is only added to the stock; the player taps again to use it.
Engine::Task<> BoosterFlow::TryGetHintForReward(BoosterType type) {
  // Held until the coroutine ends, so the clocks also stand still during the wait for the popup
  // below.
  const auto pause = _level.pauses.Take();
  if (!co_await _services.videos.ShowRewardAd(VideoPlacement(type, _level.type), ToAnalytics(_level.type))) {
    // After a failed video the level stays paused until the player has closed the popup about the
    // connection.
    co_await _services.loop.Until([this] { return !_services.videos.IsNoInternetPopupOpen(); });
    co_return;
  }
  // AddForVideo runs before the body of SendCollected, so the count read there already follows the
  // addition.
  SendCollected(type, AnalyticsConstants::AdRewardedKey, _boosters.AddForVideo(type), true);
  UpdateBoosterView();
  _level.panel.Celebrate(type);
}

// The player has no booster, too few coins and no video left.
Engine::Task<> BoosterFlow::OfferMore(BoosterType type) {
  // When an offer leads to a video, TryGetHintForReward takes a second pause while this one is
  // still held, so the clocks don't run in between.
  const auto pause = _level.pauses.Take();
  for (const OfferType offer : OffersFor(type, _services.currency.IsEnabled())) {
    const OfferResult result = co_await _services.offers.TryShowSpecialOfferPopup(offer, _level.type);
    if (result == OfferResult::RewardChosen) co_await TryGetHintForReward(type);
    // An offer that was shown ends the flow, whatever the player chose. The next offer, and at
    // last the shop, get their turn only after NotShown.
    if (result != OfferResult::NotShown) co_return;
  }
  co_await _services.shop.RequestShopView(AnalyticsConstants::GameScreenKey, _level.type);
}

void BoosterFlow::SendUsed(const std::string& item, int amount, bool isFree) const {
  _services.analytics.SendBoosterUsedEvent({.type = item,
                                            .levelNumber = LevelNumber(),
                                            .randomLevelNumber = _services.user.RandomLevelNum(),
                                            .levelId = _level.board.Level().levelUniqId,
                                            .levelStatus = _level.status,
                                            .levelType = ToAnalytics(_level.type),
                                            .isFree = isFree,
                                            .spentCount = amount});
}

// The index of a picture level is sent as it is, so 4 stays 4, while in the default branch 4
// becomes 5. The saturated addition keeps the largest int from overflowing.
int BoosterFlow::LevelNumber() const {
  switch (_level.type) {
    case LevelType::Default: return _services.user.LevelNum();
    case LevelType::Picture: return _level.index;  // counts from 1 already
    default: return Engine::AddSaturated(_level.index, 1);
  }
}

// The current count is read at the time of the call, so call this after the stock has changed. The
// amount is what was added, not the new total.
void BoosterFlow::SendCollected(BoosterType type, const std::string& source, int amount, bool isFree) const {
  _services.analytics.SendGetBooster({.isFree = isFree,
                                      .collectedType = source,
                                      .currentCount = _boosters.Count(type),
                                      .addedCount = amount,
                                      .levelNum = _services.user.GetLevelNumberByType(_level.type),
                                      .placement = AnalyticsConstants::GameScreenKey,
                                      .itemName = ToAnalytics(type),
                                      .levelTypeString = ToAnalyticsWord(_level.type),
                                      .levelType = _level.type});
}

}  // namespace Tilvane
