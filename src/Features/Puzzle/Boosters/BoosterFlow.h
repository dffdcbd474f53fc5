#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Holds.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"
#include "Features/Puzzle/Boosters/BoosterController.h"

namespace Tilvane {

class BoostersPanelView;

// What follows a tap on a booster of one level: the payment, the video or the shop, and the item events. It
// also keeps the panel up to date.
class BoosterFlow {
 public:
  struct Services {
    UserDataProvider& user;
    CipherWordsProvider& cipherWords;
    const IConfigsProvider& configs;
    Engine::Random& random;
    CurrencyService& currency;
    RewardAdsController& videos;
    IShopService& shop;
    ISpecialOfferService& offers;
    InLevelAnalyticsSender& analytics;
    Engine::Loop& loop;
  };

  struct Level {
    BoardModel& board;
    BoostersPanelView& panel;
    const Engine::Holds& pauses;  // of the level's clocks; one is taken for a video or the shop
    LevelType type;
    int index;           // the number that the level was started with
    std::string status;  // "new" or "continue"
  };

  BoosterFlow(Services& services, Level level);

  // Returns what happened on the board, or nothing when the booster was not applied.
  std::optional<std::vector<BoardEvent>> Use(BoosterType type);

  void UpdateBoosterView();
  void SetPictureLevelTimer(IPictureLevelTimer* timer) { _boosters.SetPictureLevelTimer(timer); }

 private:
  Engine::Task<> TryGetHintForReward(BoosterType type);
  Engine::Task<> OfferMore(BoosterType type);
  void SendUsed(const std::string& item, int amount, bool isFree) const;
  int LevelNumber() const;
  void SendCollected(BoosterType type, const std::string& source, int amount, bool isFree) const;

  Services& _services;
  Level _level;
  BoosterController _boosters;
  Engine::Connection _balance, _purchased;
  Engine::TaskScope _refill;  // the video or the shop, one at a time
};

}  // namespace Tilvane
