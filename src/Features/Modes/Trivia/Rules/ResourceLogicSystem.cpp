#include "Features/Modes/Trivia/Rules/ResourceLogicSystem.h"

#include <algorithm>
#include <cstdlib>

#include "Features/Economy/Currency/CurrencyHints.h"
#include "Features/Modes/Trivia/Rules/HintLogicSystem.h"

namespace Tilvane::Trivia {

using enum ResourceEvent;

namespace {

constexpr auto Hint = CurrencySinkPreset::HintDefault;

bool IsStepOfRequest(const auto& event) {
  return event.Event != OnCurrencyBalanceUpdated && event.Event != OnHintButtonClicked;
}

}  // namespace

void ResourceLogicSystem::Initialize() {
  const TriviaGameStateData& services = _context.GameStateData;
  _world.ResourceEntities.Add({.HintCost = services.CurrencyHints.GetPrice(Hint)});
  ReadResources();
  _resourcesUpdated = services.RootGameEventObserver.OnResourceUpdate.Subscribe([this, &services] {
    _world.ResourceEventQueue.Add(OnCurrencyBalanceUpdated,
                                  {.CurrencyBalance = services.CurrencyCore.Balance()});
  });
}

void ResourceLogicSystem::Update() {
  // One request at a time, or else the second could pay for a word that the first is about to mark.
  bool isBusy = std::ranges::any_of(_world.ResourceEventQueue,
                                    [](const auto& event) { return IsStepOfRequest(event); });
  for (const auto& [event, payload] : _world.ResourceEventQueue) {
    ReadResources();
    if (event == OnHintButtonClicked && !std::exchange(isBusy, true)) TryMakeHintUseRequest(payload);
    if (event == OnHintResourcePurchaseSuccess) TryMakeHintUseRequest(payload);
    if (event == OnHintUserAvailable) UseHintResource(payload);
  }
}

void ResourceLogicSystem::TryMakeHintUseRequest(const ResourceEventData& request) {
  if (_world.Resources().HintAmount > 0 || CanAffordHint()) {
    _world.ResourceEventQueue.Add(OnHintUseRequested, request);
  } else {
    _world.ResourceEventQueue.Add(OnHintSpendFailed);
  }
}

void ResourceLogicSystem::UseHintResource(const ResourceEventData& request) {
  // The last unmarked word may have been placed since the request was accepted.
  if (!HintLogicSystem::HasAnyTileToBeHinted(_world)) return;
  if (_world.Resources().HintAmount > 0) {
    _context.ResourceData.HintStock.UpdateColorHintBalance(true);
    ++_world.Game().HintsUsed;
    _world.Resources().IsHintPaid = true;
    _world.ResourceEventQueue.Add(OnHintSpendBalanceSuccess, request);
  } else {
    PurchaseHint();
  }
  ReadResources();
}

// The coins and the hint change in one frame, so they are saved together.
void ResourceLogicSystem::PurchaseHint() {
  Record::UserResourceBalanceChangeInfo change;
  if (CanAffordHint()) change = _context.GameStateData.CurrencyHints.Purchase(Hint);
  if (!change.isValid) {
    _world.ResourceEventQueue.Add(OnHintSpendFailed);
    return;
  }
  _context.ResourceData.HintStock.UpdateColorHintBalance(false);
  _world.ResourceEventQueue.Add(OnHintResourcePurchaseSuccess,
                                {.IsBoosterPurchased = change.deltaPaid != 0,
                                 .CurrencySpentCount = std::abs(change.deltaPaid + change.deltaFree)});
}

bool ResourceLogicSystem::CanAffordHint() const {
  return _context.GameStateData.CurrencyHints.CanAfford(Hint);
}

void ResourceLogicSystem::ReadResources() {
  _world.Resources().CurrencyBalance = _context.GameStateData.CurrencyCore.Balance();
  _world.Resources().HintAmount = _context.ResourceData.HintStock.HintAmount();
}

}  // namespace Tilvane::Trivia
