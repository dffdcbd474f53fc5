#pragma once

#include <memory>

#include "Engine/Core/Geometry.h"
#include "Platform/Ads/SimulatedMediation.h"

namespace Engine {
class Scene;
class SceneObject;
class Templates;
}  // namespace Engine

namespace Velmora {
class ApplicationPause;
class IInternetReachabilityProvider;
}  // namespace Velmora

namespace Tilvane {

// Shows the simulated SDK's placeholders as a phone shows ads: above everything, the video with the game
// paused under it, and the banner in a strip that is taken from the safe area.
class TestAdsHost : public Velmora::ISimulatedAdsHost {
 public:
  TestAdsHost(Engine::Scene& scene, Engine::Templates& templates, Velmora::ApplicationPause& pause,
              const Velmora::IInternetReachabilityProvider& network)
      : _scene(scene), _templates(templates), _pause(pause), _network(network) {}

  bool IsOnline() const override;
  Engine::Task<> PlayVideo(Velmora::AdElementType type, std::function<void()> onWatched) override;
  void ShowBanner(Velmora::BannerPosition position) override;
  void HideBanner() override;

 private:
  void TakeStrip(float top, float bottom);

  Engine::Scene& _scene;
  Engine::Templates& _templates;
  Velmora::ApplicationPause& _pause;
  const Velmora::IInternetReachabilityProvider& _network;
  std::weak_ptr<Engine::SceneObject> _video, _banner;
  Engine::Rect _deviceSafeArea, _reducedSafeArea;
  Engine::Connection _resized;
};

}  // namespace Tilvane
