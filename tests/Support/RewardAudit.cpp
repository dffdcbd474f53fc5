/*
 * Checks that the player gains coins and hints only for a reason. Between two calls of Check,
 * subscriptions note coin payments, videos and purchases; Check then compares the saved data with
 * the previous reading and matches each payment with a receipt, which is a noted win, video or
 * purchase, or a changed mark in the saved data. Every launch has new services, so Attach is
 * needed after it and Detach before the game ends.
 */
#include "Support/RewardAudit.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/Store.h"

namespace Tilvane {

using Engine::Fill;
using Velmora::ToJson;

void RewardAudit::Attach(Engine::Container& services) {
  _services = &services;
  _connections.push_back(
      services.Get<CurrencyService>().Core().BalanceChanged.Subscribe([this](int before, int now) {
        // Spending is ignored, and payments stay separate: 200 to 225 to 275 gives 25 and 50.
        if (now > before) _coinPayments.push_back(now - before);
      }));
  _connections.push_back(services.Get<Velmora::AdScript>().Called.Subscribe([this](const std::string& call) {
    if (call.starts_with("show REWARDED")) _earned.insert("video");
  }));
  _connections.push_back(services.Get<Velmora::IStore>().FiredTryPurchase.Subscribe(
      [this](const auto&) { _earned.insert("purchase"); }));
  // Only the first launch sets the starting point. Later ones keep the last checked holdings, so a
  // gain during the restart still shows in the next Check.
  if (_before.marks.empty()) _before = Read();
}

void RewardAudit::Detach() {
  _services = nullptr;
  _connections.clear();
  _openBoard.reset();
  _earned.erase("win");
  _earned.erase("video");  // a purchase that was cut short is delivered at the next launch
  _coinPayments.clear();
}

RewardAudit::Holdings RewardAudit::Read() const {
  Record::UserData& user = _services->Get<UserDataProvider>().UserData();
  const auto& race = user.raceUserDataRemake;
  const auto& league = user.leagueData;
  // A clock that is set back repeats a week, but in the league that the player has moved to.
  const int tier =
      league.currentUserLeaguesBalance ? std::to_underlying(league.currentUserLeaguesBalance->id) : 0;
  const auto& event = user.eventsData;
  // A mark is a text that changes along with the data behind a reward. Marks are only compared for
  // equality, except that Check also reads the daily gift's as a date.
  return {user.currencyData.balance.Balance(),
          std::int64_t{user.boosterData->colorHintsCount} + user.boosterData->categoryHintsCount,
          {{"daily gift", user.currencyData.lastDateDailyReward},
           {"streak", Fill("{0} {1}", user.streakData.currentStreakDay,
                           user.streakData.lastActiveDate.time.time_since_epoch().count())},
           {"library", Fill("{0}", user.booksData.rewardClaimedBooksCount)},
           {"league", Fill("{0} {1} {2} {3}", league.startDate.time.time_since_epoch().count(), tier,
                           league.requiredLeagueResultScreen, league.laterResults.size())},
           {"race", Fill("{0} {1}", race.raceEventStartTime.time.time_since_epoch().count(),
                         race.raceState == RaceState::Finished)},
           {"event",
            Fill("{0} {1} {2}", event.currentEventId, event.currentPart, event.eventRewardData.has_value())},
           {"chest", ToJson(_services->Get<ChestQuestDataProvider>().ChestQuestData())}}};
}

// Remembers the unsolved board from an earlier check, because the user data may hold the next one
// by the time the win is noticed. A solved board is never remembered, so it counts once, and a win
// is noted only if some check saw the board unsolved.
void RewardAudit::NoteSolvedBoard() {
  if (_openBoard && _openBoard->IsLevelComplete()) {
    _earned.insert("win");
    _openBoard.reset();
  }
  const auto& board = _services->Get<UserDataProvider>().LevelData();
  if (!board->IsLevelComplete()) _openBoard = board;
}

bool RewardAudit::Covers(const std::string& kind, int coins) const {
  if (coins == 0) return true;  // hints only
  const auto& config = _services->Get<CurrencyDataConfigProvider>().Config();
  if (kind == "win")
    return std::ranges::count(config.sourceLevels, coins, &Config::CurrencyData::LevelSource::reward) > 0;
  if (kind == "daily gift") return coins == config.sourceDailyReward;
  if (kind == "library") return coins == config.sourceLibraryReward;
  if (kind == "chest") return coins == config.sourceChest;
  if (kind == "streak") {
    const auto& milestones = _services->Get<StreakConfigProvider>().Config().milestones;
    return std::ranges::count(milestones, coins, &Config::StreakMilestoneData::reward) > 0;
  }
  if (kind == "league") return std::ranges::count(config.sourceLeagues, coins) > 0;
  if (kind == "race") return std::ranges::count(config.sourceRace, coins) > 0;
  // The event mark ends up here: its amounts are not compared.
  return true;
}

// Tries the receipts that are tied to an amount first. A purchase or a video covers any amount and
// would otherwise be spent on a payment that a win explains.
bool RewardAudit::UseReceipt(const Holdings& now, int coins) {
  const auto use = [this](const std::string& kind) { return ++_payments[kind] > 0; };
  if (Covers("win", coins) && _earned.erase("win")) return use("win");
  for (const auto& [kind, mark] : now.marks) {
    const std::string& old = _before.marks[kind];
    if (mark == old || !Covers(kind, coins)) continue;
    // Each change of a mark pays once. If the library goes from 1 to 2, the first payment uses up
    // that change, and a second one needs another receipt.
    if (_usedMarks.insert(kind + old + " to " + mark).second) return use(kind);
  }
  for (const char* kind : {"purchase", "video"}) {
    if (_earned.erase(kind)) return use(kind);
  }
  return false;
}

std::string RewardAudit::Check() {
  if (!_services) return {};
  NoteSolvedBoard();
  Holdings now = Read();
  // A clock that is set back repeats days, and with them their gifts.
  const auto giftDate = [](const Holdings& holdings) {
    // A missing date gives an empty optional, which compares as earlier than any date.
    return Velmora::ParseDateTime(holdings.marks.at("daily gift"), Velmora::DateFormat);
  };
  if (giftDate(now) < giftDate(_before)) {
    std::erase_if(_usedMarks, [](const std::string& mark) { return mark.starts_with("daily gift"); });
  }
  // Hints that come with a loss of coins were bought.
  const bool hasGained =
      now.coins > _before.coins || (now.hints > _before.hints && now.coins == _before.coins);
  std::string finding;
  // A gain without a noted coin payment, such as hints alone, becomes a payment of zero. It fits
  // every kind but still needs an unused receipt.
  if (hasGained && _coinPayments.empty()) _coinPayments.push_back(0);
  // Runs even if the balance fell in the end, as coins may have been earned and spent since the
  // last check.
  for (const int coins : std::exchange(_coinPayments, {})) {
    if (UseReceipt(now, coins)) continue;
    finding = Fill("A payment has no receipt: coins {0} to {1}, hints {2} to {3}.", _before.coins, now.coins,
                   _before.hints, now.hints);
  }
  // Replaced only now, because UseReceipt compares with the old marks. It happens after a finding
  // too, so the same gain is not reported again.
  _before = std::move(now);
  return finding;
}

}  // namespace Tilvane
