#pragma once

#include "Features/Shell/Settings/SettingsScreen.h"

// The views of the pages that lead to one another. The option pages are in ToggleSettingsScreen.h.
namespace Tilvane {

// A page with the contact-us button at its foot.
class ScreenWithContactUs : public SettingsScreen {
 public:
  Engine::Signal<> ContactUsClick;

  void SetActiveContactUs(bool contactUsIsEnabled);

 protected:
  void PostAwake() override;
};

class SettingsMainScreen : public ScreenWithContactUs {
 public:
  struct Buttons {
    bool language = true, fontStyle = true, levelsChange = true, about = true;
    bool appearance = false, isAppearanceNew = false;
  };

  Engine::Signal<> AboutClick, LanguageClick, ChangeAppearanceClick, FontStyleClick, LevelsChangeClick;

  using SettingsScreen::Show;
  // Also connects the switches for music, sound and haptics.
  void Show(const Buttons& shown);
  // Disconnects them.
  void Hide();

  void ShowSample(Velmora::IFactory&) override { Show(Buttons()); }

 private:
  void PostAwake() override;
};

class AboutScreen : public ScreenWithContactUs {
 public:
  struct Buttons {
    bool privacySettings, termsOfService, privacyPolicy;
  };

  Engine::Signal<> PrivacySettingsClick, PrivacyPolicyClick, TermsOfServiceClick;

  void Initialize(const Buttons& shown);

 private:
  void PostAwake() override;
};

class PrivacySettingsScreen : public ScreenWithContactUs {
 public:
  Engine::Signal<> DeleteDataButtonClick, AdsPreferencesButtonClick;

  void SetActiveAdsPreferences(bool isActive);

 private:
  void PostAwake() override;
};

// Tells whether ads are personalised. The player changes that in the system's settings.
class AdsPreferencesScreen : public ScreenWithContactUs {
 public:
  void Initialize(bool isPersonalized);
  void ShowSample(Velmora::IFactory&) override { Initialize(true); }
};

}  // namespace Tilvane
