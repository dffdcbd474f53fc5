#pragma once

#include <benchmark/benchmark.h>

#include "App/Game.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Frames.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Support/ShippedAssets.h"
#include "Support/TemporaryFolder.h"

namespace Tilvane {

// A new game in its menu, online, in which the first opening of a screen is timed.
class Opening {
 public:
  Opening() {
    _game.Start();
    _game.Loop().Advance(10);
    Get<ChangeRootStateNotifier>().RequestMainMenu();
    _game.Loop().Advance(3);
    _game.Scene().Draw(_frame, _fit.pixelScale, Engine::Scene::Decoding::OnWorkers);
  }

  template <class Service>
  Service& Get() {
    return _game.Services().Get<Service>();
  }
  Game& TheGame() { return _game; }

  // Reports the game code from the request until `isOpen`. The first draw, which decodes the pictures, is
  // reported apart.
  void Measure(benchmark::State& state, Engine::Task<> request, const std::function<bool()>& isOpen) {
    Engine::TaskScope visit;
    const double start = ThreadMilliseconds();
    visit.Start(std::move(request));
    for (int frames = 0; !isOpen() && frames < 60; ++frames) _game.Loop().RunFrame(Engine::Loop::FrameTime);
    const double open = ThreadMilliseconds();
    state.SetIterationTime((open - start) / 1e3);
    _game.Scene().Draw(_frame, _fit.pixelScale, Engine::Scene::Decoding::OnWorkers);
    state.counters["first_draw_ms"] = ThreadMilliseconds() - open;
    if (!isOpen()) state.SkipWithError("The screen has not opened.");
  }

 private:
  struct AlwaysOnline : Velmora::IInternetReachabilityProvider {
    bool IsReachable() const override { return true; }
  };

  const Engine::CanvasFit _fit{1080, 2340};
  const TemporaryFolder _folder;
  Game _game{{ShippedAssets(), _folder.path}, _fit, [](Engine::ContainerBuilder& builder) {
               builder.Replace<Velmora::IInternetReachabilityProvider, AlwaysOnline>();
             }};
  Engine::DrawList _frame;
};

}  // namespace Tilvane
