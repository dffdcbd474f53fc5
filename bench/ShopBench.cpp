#include "Features/Economy/Shop/IShopService.h"
#include "Opening.h"

// The game code between a request for the shop and its taking input; the limit is 100 ms.

namespace Tilvane {
namespace {

void FirstOpeningOfTheShop(benchmark::State& state) {
  for (auto _ : state) {
    Opening opening;
    IShopService& shop = opening.Get<IShopService>();
    bool isOpen = false;
    const Engine::Connection opened = shop.OnShopOpened.Subscribe([&] { isOpen = true; });
    opening.Measure(state, shop.RequestShopView("main", LevelType::Default), [&] { return isOpen; });
  }
}
BENCHMARK(FirstOpeningOfTheShop)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace Tilvane
