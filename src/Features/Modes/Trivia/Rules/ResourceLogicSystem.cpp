/*
 * Mirrors the coin balance and the hint stock into one world record, so that other systems can
 * read them there. A change of resources outside the rules is queued as an event, and the next
 * update that finds an event reads both values again.
 */
#include "Features/Modes/Trivia/Rules/ResourceLogicSystem.h"

#include "Features/Economy/Currency/CurrencyHints.h"

namespace Tilvane::Trivia {

void ResourceLogicSystem::Initialize() {
  const TriviaGameStateData& services = _context.GameStateData;
  // The record must exist before ReadResources writes into it. The price is read only here.
  _world.ResourceEntities.Add({.HintCost = services.CurrencyHints.GetPrice(CurrencySinkPreset::HintDefault)});
  ReadResources();
  _resourcesUpdated = services.RootGameEventObserver.OnResourceUpdate.Subscribe([this, &services] {
    _world.ResourceEventQueue.Add(ResourceEvent::OnCurrencyBalanceUpdated,
                                  {.CurrencyBalance = services.CurrencyCore.Balance()});
  });
}

void ResourceLogicSystem::Update() {
  // The kind of event doesn't matter, since both values are read afresh from their services.
  if (_world.ResourceEventQueue.Count() > 0) ReadResources();
}

void ResourceLogicSystem::ReadResources() {
  _world.Resources().CurrencyBalance = _context.GameStateData.CurrencyCore.Balance();
  _world.Resources().HintAmount = _context.ResourceData.HintStock.HintAmount();
}

}  // namespace Tilvane::Trivia
