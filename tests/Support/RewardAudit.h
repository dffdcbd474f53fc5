#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Engine/Container/Container.h"
#include "Engine/Core/Signal.h"

namespace Tilvane {

namespace Record {
struct LevelData;
}

// Finds rewards that are paid twice, across launches. Every payment of coins or hints needs a receipt that no
// other has used: a purchase, a board solved or a video shown in this launch, or a change of the records
// in the same frame that marks a reward as paid. Where the configuration has amounts for a kind of
// reward, its receipt covers only those.
class RewardAudit {
 public:
  void Attach(Engine::Container& services);  // once the start-up has loaded the records
  void Detach();                             // before the game ends

  // Call it after every frame. Describes a payment without a receipt; empty when there is none.
  std::string Check();

  // How many payments each kind of receipt has covered.
  const std::map<std::string, int>& Payments() const { return _payments; }

 private:
  struct Holdings {
    int coins = 0;
    std::int64_t hints = 0;
    std::map<std::string, std::string> marks;
  };

  Holdings Read() const;
  void NoteSolvedBoard();
  bool Covers(const std::string& kind, int coins) const;
  bool UseReceipt(const Holdings& now, int coins);

  Engine::Container* _services = nullptr;
  std::vector<Engine::Connection> _connections;
  Holdings _before;
  std::vector<int> _coinPayments;                 // since the last check
  std::shared_ptr<Record::LevelData> _openBoard;  // seen unsolved
  std::set<std::string> _earned, _usedMarks;
  std::map<std::string, int> _payments;
};

}  // namespace Tilvane
