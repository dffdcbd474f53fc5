#pragma once

#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Engine/Assets/Preferences.h"
#include "Engine/Container/Container.h"
#include "Features/Common/Localization/GameLanguage.h"
#include "Platform/Device.h"

namespace Tilvane {

// The languages that the game has texts for, and the choice among them.
class Locales : public Engine::IInitializable {
 public:
  Locales(const Engine::Catalog& catalog, Engine::Preferences& preferences, const Velmora::Device& device);

  // Speaks the language that the player has chosen, else the device's, else English.
  void Initialize() override;

  // Speaks this language from now on, and after the next start.
  void Select(Locale locale);

  // The next start follows the device again.
  void ForgetChoice();

  std::vector<Locale> available;

 private:
  void Speak(const Locale& locale);

  const Engine::Catalog& _catalog;
  Engine::Preferences& _preferences;
  const Velmora::Device& _device;
};

}  // namespace Tilvane
