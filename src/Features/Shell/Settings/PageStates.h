/*
 * Declares the states of the pages that lead to one another and the switch that decides whether
 * support is offered. Each state belongs to one Page and drives the screen type named in its base
 * class. They share one ContactUsSwitch, so the support button follows the same rule on all four
 * pages. Services are held by reference and must outlive the states.
 */
#pragma once

#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Features/Common/Localization/FontSettings.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Shell/Settings/SettingsPages.h"
#include "Features/Shell/Settings/SettingsState.h"
#include "Modules/AdsIdentifier/AdsIdentifierProvider.h"
#include "Platform/AddressOpener.h"
#include "Platform/BuildLinks.h"

// The chain of pages: main, about, privacy, ads preferences.
namespace Tilvane {

// Support is offered when the configuration allows it and the build has an address.
struct ContactUsSwitch {
  const IConfigsProvider& configs;
  const Velmora::BuildLinks& links;

  // Needs both conditions: a build with an empty support address gives false even when the
  // configuration allows support.
  bool IsEnabled() const;
};

// The entry page, from which the option pages and the about page are requested.
class MainSettingsState : public SettingsState<SettingsMainScreen> {
 public:
  // Asked which buttons are shown.
  struct Sources {
    // Only read through IsEnabled, on each entry to the page.
    ContactUsSwitch& contactUs;
    const IConfigsProvider& configs;
    const IFontSettingsProvider& fonts;
    const ILevelsChangeService& levelsChange;
    UserDataProvider& user;
    // Supplies the mark that says whether the appearance is new.
    DeviceDataProvider& device;
  };

  // Keeps a reference to the sources, not a copy, so they must live as long as the state.
  MainSettingsState(SettingsContext& context, Sources& sources)
      : SettingsState(context, Page::Main), _sources(sources) {}

  Engine::Task<> OnEnter() override;
  // Adds hiding the screen to the common exit.
  Engine::Task<> OnExit() override;

 private:
  // Works out the set afresh on each entry, from loaded pages, configuration and player progress.
  SettingsMainScreen::Buttons ShownButtons() const;

  Sources& _sources;
};

// Leads to the privacy page and opens the legal texts by their addresses.
class AboutState : public SettingsState<AboutScreen> {
 public:
  AboutState(SettingsContext& context, ContactUsSwitch& contactUs, const Velmora::BuildLinks& links,
             Velmora::AddressOpener& opener)
      : SettingsState(context, Page::About), _contactUs(contactUs), _links(links), _opener(opener) {}

  Engine::Task<> OnEnter() override;

 private:
  ContactUsSwitch& _contactUs;
  // Decides which legal links are shown and supplies the addresses they open.
  const Velmora::BuildLinks& _links;
  Velmora::AddressOpener& _opener;
};

// Offers the deletion of data and, if its page was loaded, the ads preferences.
class PrivacySettingsState : public SettingsState<PrivacySettingsScreen> {
 public:
  PrivacySettingsState(SettingsContext& context, ContactUsSwitch& contactUs)
      : SettingsState(context, Page::PrivacySettings), _contactUs(contactUs) {}

  Engine::Task<> OnEnter() override;

 private:
  ContactUsSwitch& _contactUs;
};

// The last page of the chain; its back button returns to privacy.
class AdsPreferencesState : public SettingsState<AdsPreferencesScreen> {
 public:
  AdsPreferencesState(SettingsContext& context, ContactUsSwitch& contactUs,
                      Velmora::IAdsIdentifierProvider& adsIdentifier)
      : SettingsState(context, Page::AdsPreferences), _contactUs(contactUs), _adsIdentifier(adsIdentifier) {}

  Engine::Task<> OnEnter() override;

 private:
  ContactUsSwitch& _contactUs;
  // Asked on entry whether the identifier is enabled, which the screen is then initialized with.
  Velmora::IAdsIdentifierProvider& _adsIdentifier;
};

}  // namespace Tilvane
