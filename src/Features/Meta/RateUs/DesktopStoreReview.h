#pragma once

#include "Platform/StoreReview.h"

namespace Engine {
class Preferences;
class Scene;
class Templates;
}  // namespace Engine

namespace Velmora {
class AddressOpener;
struct BuildLinks;
}  // namespace Velmora

namespace Tilvane {

// Opens the game's page in the store, or shows a placeholder in a build that names none. Like a store on a
// phone, it doesn't ask a player again who has been there.
class DesktopStoreReview : public Velmora::StoreReview {
 public:
  DesktopStoreReview(Engine::Scene& scene, Engine::Templates& templates, Velmora::AddressOpener& addresses,
                     const Velmora::BuildLinks& links, Engine::Preferences& preferences)
      : _scene(scene),
        _templates(templates),
        _addresses(addresses),
        _links(links),
        _preferences(preferences) {}

  Engine::Task<Velmora::ReviewErrorCode> LaunchReviewFlow() override;

 private:
  Engine::Scene& _scene;
  Engine::Templates& _templates;
  Velmora::AddressOpener& _addresses;
  const Velmora::BuildLinks& _links;
  Engine::Preferences& _preferences;
};

}  // namespace Tilvane
