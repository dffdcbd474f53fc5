#pragma once

#include <map>

#include "Features/Shell/Settings/SettingsScreen.h"
#include "Modules/Di/InstanceContainer.h"

namespace Tilvane {

// Each names the page that it leads to. Nothing fires Delete: that is a popup.
enum class SettingsStateMachineTrigger {
  Main,
  PrivacySettings,
  AdsPreferences,
  Delete,
  About,
  ChangeAppearance,
  ChangeLanguage,
  ChangeFontStyle,
  ChangeLevels
};

// The pages that the controller has loaded, for the states that show them.
class SettingsScreens {
 public:
  using Page = SettingsStateMachineTrigger;

  Velmora::Disposable Attach(Page page, SettingsScreen& screen) { return _slots[page].Attach(screen); }

  // False for a page that could not be loaded. The button that leads to it is hidden.
  bool Has(Page page) const { return _slots.contains(page) && _slots.at(page).Instance(); }

  template <class TScreen>
  TScreen& Get(Page page) const {
    if (!Has(page)) throw std::logic_error("This settings page is not loaded.");
    return dynamic_cast<TScreen&>(*_slots.at(page).Instance());
  }

 private:
  std::map<Page, Velmora::InstanceContainer<SettingsScreen>> _slots;
};

}  // namespace Tilvane
