#pragma once

#include <gmock/gmock.h>

#include "Platform/Application.h"
#include "Support/MenuPlayer.h"
#include "Support/RecordedAddresses.h"

namespace Tilvane {

// A player in the menu of the developer build, which has every button of the settings.
class SettingsPlayer : public MenuPlayer {
 public:
  explicit SettingsPlayer(PlayerSetup setup = {}) : MenuPlayer(ForSettings(std::move(setup))) {}

  // Taps one button after the other, and waits for each fade.
  void Walk(std::initializer_list<std::string_view> buttons) {
    for (const std::string_view button : buttons) {
      Tap(button);
      Wait(0.3);
    }
  }

  // The pages and popups of the settings that can be seen, from the bottom to the top.
  std::vector<std::string> Shown() const {
    std::vector<std::string> names;
    if (const Engine::SceneObject* layer = Find("SecondLayerContainer")) {
      for (const auto& child : layer->Children()) {
        if (child->IsActive()) names.push_back(child->Name());
      }
    }
    return names;
  }

  void OpenDeletion() {
    Walk({"settingsButton", "aboutButton", "privacySettingsButton", "deleteDataButton"});
  }

  std::vector<std::string>& OpenedAddresses() {
    return static_cast<RecordedAddresses&>(Get<Velmora::AddressOpener>()).opened;
  }

 private:
  static PlayerSetup ForSettings(PlayerSetup setup) {
    setup.isDeveloper = true;
    setup.install = [install = std::move(setup.install)](Engine::ContainerBuilder& builder) {
      builder.Replace<Velmora::AddressOpener, RecordedAddresses>();
      if (install) install(builder);
    };
    return setup;
  }
};

}  // namespace Tilvane
