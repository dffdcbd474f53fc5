#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Frames.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

// The game code between a request for the shop and its taking input; the limit is 100 ms. The first draw,
// which decodes the pictures, is reported apart.

namespace Tilvane {
namespace {

struct AlwaysOnline : Velmora::IInternetReachabilityProvider {
  bool IsReachable() const override { return true; }
};

void FirstOpeningOfTheShop(benchmark::State& state) {
  const Engine::CanvasFit fit{1080, 2340};
  for (auto _ : state) {
    const TemporaryFolder folder;
    Game game({ShippedAssets(), folder.path}, fit, [](Engine::ContainerBuilder& builder) {
      builder.Replace<Velmora::IInternetReachabilityProvider, AlwaysOnline>();
    });
    game.Start();
    game.Loop().Advance(10);
    game.Services().Get<ChangeRootStateNotifier>().RequestMainMenu();
    game.Loop().Advance(3);
    Engine::DrawList frame;
    game.Scene().Draw(frame, fit.pixelScale);

    IShopService& shop = game.Services().Get<IShopService>();
    bool isOpen = false;
    const Engine::Connection opened = shop.OnShopOpened.Subscribe([&] { isOpen = true; });
    Engine::TaskScope request;
    const double start = ThreadMilliseconds();
    request.Start(shop.RequestShopView("main", LevelType::Default));
    for (int frames = 0; !isOpen && frames < 60; ++frames) game.Loop().RunFrame(Engine::Loop::FrameTime);
    const double open = ThreadMilliseconds();
    state.SetIterationTime((open - start) / 1e3);
    game.Scene().Draw(frame, fit.pixelScale);
    state.counters["first_draw_ms"] = ThreadMilliseconds() - open;
    if (!isOpen) return state.SkipWithError("The shop has not opened.");
  }
}
BENCHMARK(FirstOpeningOfTheShop)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace Tilvane
