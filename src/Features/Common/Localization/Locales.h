#pragma once

#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Engine/Assets/Preferences.h"
#include "Engine/Container/Container.h"
#include "Features/Common/Localization/GameLanguage.h"
#include "Platform/Device.h"

namespace Tilvane {

// The languages that have a string table, and the selected one.
class Locales : public Engine::IInitializable {
 public:
  Locales(const Engine::Catalog& catalog, Engine::Preferences& preferences, const Velmora::Device& device);

  // Selects the player's saved choice, else the device's language, else English.
  void Initialize() override;

  // Switches to this language and saves the choice.
  void Select(Locale locale);

  // Deletes the saved choice, so that the next start uses the device's language.
  void ForgetChoice();

  std::vector<Locale> available;

 private:
  void Speak(const Locale& locale);

  const Engine::Catalog& _catalog;
  Engine::Preferences& _preferences;
  const Velmora::Device& _device;
};

}  // namespace Tilvane
