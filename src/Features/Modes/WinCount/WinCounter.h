#pragma once

#include "Features/Modes/WinCount/WinReport.h"

namespace Velmora {
class IFactory;
}

namespace Tilvane {

class BoardModel;
class CurrencyService;
class LeagueService;
class UserDataProvider;
struct CoreStatePayload;

// The one step that counts a won level of any type. It changes every record that the win touches without
// waiting, so they reach the disk together with the solved board: a kill can neither lose a reward nor pay it
// twice. What a win changes is the table in WinCounter.cpp.
class WinCounter {
 public:
  WinCounter(Velmora::IFactory& factory, UserDataProvider& user, LeagueService& league,
             CurrencyService& currency)
      : _factory(factory), _user(user), _league(league), _currency(currency) {}

  // Call it once, in the frame in which the level is won.
  const WinReport& Count(const CoreStatePayload& level, const BoardModel& board);

  // Pays the last win a second time, for a video. Does nothing when it has done so before.
  void DoubleLastWin();

  const WinReport& LastWin() const { return _lastWin; }

 private:
  Velmora::IFactory& _factory;
  UserDataProvider& _user;
  LeagueService& _league;
  CurrencyService& _currency;
  WinReport _lastWin;
};

}  // namespace Tilvane
