/*
 * Connects the named buttons of the pages to their signals and shows or hides those buttons as the
 * caller asks. Each PostAwake calls its base first, down to SettingsScreen, which adds the close
 * and back buttons. The pages decide nothing themselves: a state listens to the signals and passes
 * them on as requests.
 */
#include "Features/Shell/Settings/SettingsPages.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Switchers/SwitcherSettingsScreen.h"

namespace Tilvane {

void ScreenWithContactUs::PostAwake() {
  SettingsScreen::PostAwake();
  RaiseOnClick("contactUsButton", ContactUsClick);
}

void ScreenWithContactUs::SetActiveContactUs(bool contactUsIsEnabled) {
  // Switches "contactUs", not the "contactUsButton" connected above, so whatever else that object
  // holds goes with it.
  Object().Get("contactUs").SetActive(contactUsIsEnabled);
}

void SettingsMainScreen::PostAwake() {
  ScreenWithContactUs::PostAwake();
  RaiseOnClick("languageButton", LanguageClick);
  RaiseOnClick("fontStyleButton", FontStyleClick);
  RaiseOnClick("levelsChangeButton", LevelsChangeClick);
  RaiseOnClick("changeAppearanceButton", ChangeAppearanceClick);
  RaiseOnClick("aboutButton", AboutClick);
  // Looked up inside each row, as both rows have a child of the same name.
  for (const char* row : {"sfx", "haptics"}) Object().Get(row).Get("line").SetActive(true);
}

// Sets up the content only; the fade comes from the inherited Show or Enable. Pair it with Hide,
// which clears the switches that Init connects here.
void SettingsMainScreen::Show(const Buttons& shown) {
  Object().Get<SwitcherSettingsScreen>("switcherSettingsScreen").Init();
  Object().Get("languageButton").SetActive(shown.language);
  Object().Get("fontStyleButton").SetActive(shown.fontStyle);
  Object().Get("levelsChangeButton").SetActive(shown.levelsChange);
  Object().Get("changeAppearanceButton").SetActive(shown.appearance);
  Object().Get("changeAppearanceNewIndicator").SetActive(shown.isAppearanceNew);
  Object().Get("aboutButton").SetActive(shown.about);
}

// The page itself stays visible: Disable is what fades it out.
void SettingsMainScreen::Hide() { Object().Get<SwitcherSettingsScreen>("switcherSettingsScreen").Clear(); }

void AboutScreen::PostAwake() {
  ScreenWithContactUs::PostAwake();
  RaiseOnClick("privacySettingsButton", PrivacySettingsClick);
  RaiseOnClick("termsOfServiceButton", TermsOfServiceClick);
  RaiseOnClick("privacyPolicyButton", PrivacyPolicyClick);
}

// These flags have no defaults, unlike those of the main page, so the caller has to set all three.
void AboutScreen::Initialize(const Buttons& shown) {
  Object().Get("privacySettingsButton").SetActive(shown.privacySettings);
  Object().Get("termsOfServiceButton").SetActive(shown.termsOfService);
  Object().Get("privacyPolicyButton").SetActive(shown.privacyPolicy);
}

void PrivacySettingsScreen::PostAwake() {
  ScreenWithContactUs::PostAwake();
  RaiseOnClick("deleteDataButton", DeleteDataButtonClick);
  RaiseOnClick("adsPreferencesButton", AdsPreferencesButtonClick);
}

void PrivacySettingsScreen::SetActiveAdsPreferences(bool isActive) {
  Object().Get("adsPreferencesButton").SetActive(isActive);
}

// Only picks the text: true gives the key "AdsPersonalizationOn". No setting is changed here.
void AdsPreferencesScreen::Initialize(bool isPersonalized) {
  LocalizeText(Object().Get<Engine::Label>("adsSettingsText"),
               isPersonalized ? "AdsPersonalizationOn" : "AdsPersonalizationOff");
}

}  // namespace Tilvane
