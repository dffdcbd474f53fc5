#pragma once

#include "Engine/Async/TaskScope.h"
#include "Platform/ConsentPlatform.h"

namespace Engine {
class Preferences;
class Scene;
class Templates;
}  // namespace Engine

namespace Tilvane {

// For the option --consent: a player who has to be asked, as in Europe. The form shows at the first start,
// and the answer is kept in the preferences.
class TestConsent : public Velmora::ConsentPlatform {
 public:
  TestConsent(Engine::Scene& scene, Engine::Templates& templates, Engine::Preferences& preferences)
      : _scene(scene), _templates(templates), _preferences(preferences) {}

  void LoadAndShowConsentFormIfRequired(Callback dismissed) override;
  int ConsentStatus() const override;
  bool CanRequestAds() const override;
  void Reset() override;

 private:
  Engine::Task<> Ask(Callback dismissed);

  Engine::Scene& _scene;
  Engine::Templates& _templates;
  Engine::Preferences& _preferences;
  Engine::TaskScope _form;
};

}  // namespace Tilvane
