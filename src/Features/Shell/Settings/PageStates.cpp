/*
 * Connects the fixed pages of the settings to the notifier. Each OnEnter decides which buttons its
 * page shows, enables the screen and forwards clicks as requests, so no page opens another
 * directly. The back buttons lead up one step: from ads preferences to privacy, from there to
 * about, and then to main.
 */
#include "Features/Shell/Settings/PageStates.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"

namespace Tilvane {

bool ContactUsSwitch::IsEnabled() const {
  // Read on each call, so a changed configuration counts the next time a page is entered.
  return configs.GetConfig().data.configs.application.contactUsIsEnabled && !links.supportAddress.empty();
}

Engine::Task<> MainSettingsState::OnEnter() {
  // The buttons are settled before Enable, so the page doesn't appear with the wrong set.
  _screen.Show(ShownButtons());
  _screen.SetActiveContactUs(_sources.contactUs.IsEnabled());
  co_await _screen.Enable();
  Forward(_screen.CloseButtonClick, _notifier.RequestClose);
  Forward(_screen.AboutClick, _notifier.RequestAboutScreen);
  Forward(_screen.LanguageClick, _notifier.RequestLanguageScreen);
  Forward(_screen.FontStyleClick, _notifier.RequestChangeFontStyleScreen);
  Forward(_screen.LevelsChangeClick, _notifier.RequestLevelsChangeScreen);
  Forward(_screen.ChangeAppearanceClick, _notifier.RequestChangeAppearanceScreen);
  Forward(_screen.ContactUsClick, _notifier.RequestContactUsPopup);
  _analytics.SendScreenShowEvent({.name = "settings", .placement = AnalyticsConstants::MainKey});
}

// A button whose page was not loaded stays hidden, whatever the configuration says. With the
// language page loaded but changeLanguagesIsEnabled false, language is false as well.
SettingsMainScreen::Buttons MainSettingsState::ShownButtons() const {
  const auto& application = _sources.configs.GetConfig().data.configs.application;
  return {.language = _screens.Has(Page::ChangeLanguage) && application.changeLanguagesIsEnabled,
          .fontStyle = _screens.Has(Page::ChangeFontStyle) && _sources.fonts.IsFontStylesEnabled(),
          .levelsChange = _screens.Has(Page::ChangeLevels) &&
                          _sources.levelsChange.IsButtonAvailable(_sources.user.LevelNum()),
          .about = _screens.Has(Page::About),
          .appearance = false,  // the game has only one so far
          .isAppearanceNew = _sources.device.DeviceData().appearanceData.isNew};
}

Engine::Task<> MainSettingsState::OnExit() {
  // The common exit has to finish before the screen is hidden.
  co_await SettingsState::OnExit();
  _screen.Hide();
}

Engine::Task<> AboutState::OnEnter() {
  // A link with an empty address is passed as false, and the privacy button depends on its page
  // being loaded.
  _screen.Initialize({.privacySettings = _screens.Has(Page::PrivacySettings),
                      .termsOfService = !_links.termsOfServiceUrl.empty(),
                      .privacyPolicy = !_links.privacyPolicyUrl.empty()});
  _screen.SetActiveContactUs(_contactUs.IsEnabled());
  co_await _screen.Enable();
  Forward(_screen.CloseButtonClick, _notifier.RequestClose);
  Forward(_screen.BackButtonClick, _notifier.RequestMainScreen);
  Forward(_screen.PrivacySettingsClick, _notifier.RequestPrivacySettingsScreen);
  Forward(_screen.ContactUsClick, _notifier.RequestContactUsPopup);
  // Opens the address outside the settings; no page change is requested.
  On(_screen.TermsOfServiceClick, [this] { _opener.Open(_links.termsOfServiceUrl); });
  On(_screen.PrivacyPolicyClick, [this] { _opener.Open(_links.privacyPolicyUrl); });
}

Engine::Task<> PrivacySettingsState::OnEnter() {
  // Without a loaded ads page the button would lead nowhere.
  _screen.SetActiveAdsPreferences(_screens.Has(Page::AdsPreferences));
  _screen.SetActiveContactUs(_contactUs.IsEnabled());
  // The clicks are connected before Enable here, so they already count while the page is being
  // enabled.
  Forward(_screen.CloseButtonClick, _notifier.RequestClose);
  Forward(_screen.BackButtonClick, _notifier.RequestAboutScreen);
  Forward(_screen.DeleteDataButtonClick, _notifier.RequestDeleteMyDataPopup);
  Forward(_screen.AdsPreferencesButtonClick, _notifier.RequestAdsPreferencesScreen);
  Forward(_screen.ContactUsClick, _notifier.RequestContactUsPopup);
  co_await _screen.Enable();
}

Engine::Task<> AdsPreferencesState::OnEnter() {
  Forward(_screen.CloseButtonClick, _notifier.RequestClose);
  Forward(_screen.BackButtonClick, _notifier.RequestPrivacySettingsScreen);
  Forward(_screen.ContactUsClick, _notifier.RequestContactUsPopup);
  // The screen is given the identifier's state at the moment of entry, and is not updated from
  // here afterwards.
  _screen.Initialize(_adsIdentifier.IsEnabled());
  _screen.SetActiveContactUs(_contactUs.IsEnabled());
  co_await _screen.Enable();
}

}  // namespace Tilvane
