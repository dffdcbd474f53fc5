#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Engine/Core/Random.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyHints.h"
#include "Features/Puzzle/Board/BoardModel.h"
#include "Features/Puzzle/Boosters/BoosterType.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

namespace Tilvane {

// The countdown of a picture level.
class IPictureLevelTimer {
 public:
  virtual ~IPictureLevelTimer() = default;
  virtual bool IsEnabled() const = 0;  // the countdown is running
  virtual void FreezeTime(float seconds) = 0;
};

// The boosters of one level: the state of their buttons and the effect of a tap.
class BoosterController {
 public:
  struct Button {
    BoosterType type;
    BoosterState state;
    int count;
    int price;
  };

  // The result of a tap.
  struct Answer {
    enum class Next { Nothing, Play, ShowVideo, OpenShop };
    Next next = Next::Nothing;
    std::vector<BoardEvent> events = {};               // to play
    Record::UserResourceBalanceChangeInfo coins = {};  // spent
  };

  BoosterController(BoardModel& board, UserDataProvider& user, CipherWordsProvider& cipherWords,
                    const IConfigsProvider& configs, ICurrencyHints& currency, Engine::Random& random);
  BoosterController(const BoosterController&) = delete;

  // The countdown that the timer booster freezes. Without one that booster is unavailable.
  void SetPictureLevelTimer(IPictureLevelTimer* timer) { _timer = timer; }

  std::vector<Button> Buttons() const;  // in the order of the panel
  Answer Use(BoosterType type);
  int Count(BoosterType type) const;

  // Called after the video was watched. Returns how many were added.
  int AddForVideo(BoosterType type);

 private:
  struct Booster {
    BoosterType type;
    CurrencySinkPreset price;
    int perVideo;
    int* count;                       // in the player's record
    std::function<bool()> isEnabled;  // or else its button is disabled
    std::function<bool()> canHelp;    // or else a tap is refused, and nothing is bought
    std::function<std::optional<std::vector<BoardEvent>>()> help;
  };

  BoosterState StateOf(const Booster& booster) const;

  UserDataProvider& _user;
  ICurrencyHints& _currency;
  IPictureLevelTimer* _timer = nullptr;
  std::vector<Booster> _boosters;
};

}  // namespace Tilvane
