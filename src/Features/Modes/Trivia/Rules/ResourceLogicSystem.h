#pragma once

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Pays for hints, from the player's stock or else with coins. A request takes one step in each tick:
//   OnHintButtonClicked, OnHintUseRequested, OnHintUserAvailable, OnHintSpendBalanceSuccess
// A purchase puts a hint into the stock and starts the request again with OnHintResourcePurchaseSuccess.
class ResourceLogicSystem : public LogicSystem {
 public:
  using LogicSystem::LogicSystem;

  void Initialize() override;
  void Update() override;

 private:
  void TryMakeHintUseRequest(const ResourceEventData& request);
  void UseHintResource(const ResourceEventData& request);
  void PurchaseHint();
  bool CanAffordHint() const;
  void ReadResources();

  Engine::Connection _resourcesUpdated;
};

}  // namespace Tilvane::Trivia
