/*
 * Registers the services and views of the settings with the container. The notifier, the page
 * registry and the popup service are shared, since the controller and the states meet through
 * them. The build's links come from a factory function, which fills gaps for developers.
 */
#include "Features/Shell/Settings/SettingsInstaller.h"

#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/Screens/View.h"
#include "Features/Shell/Settings/ContactUsPopup.h"
#include "Features/Shell/Settings/DeleteMyDataPopupController.h"
#include "Features/Shell/Settings/DeleteMyDataSettingsPopup.h"
#include "Features/Shell/Settings/EmailSender.h"
#include "Features/Shell/Settings/PlayerDataStores.h"
#include "Features/Shell/Settings/SettingsController.h"
#include "Features/Shell/Settings/SettingsPages.h"
#include "Features/Shell/Settings/ToggleSettingsScreen.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Consent/ConsentCleanerService.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Platform/Application.h"
#include "Platform/BuildInfo.h"
#include "Platform/BuildLinks.h"

namespace Tilvane {

namespace {

// Developers see every button, with an example address where the build has none.
std::unique_ptr<Velmora::BuildLinks> CreateLinks(Engine::Container& services) {
  auto links = std::make_unique<Velmora::BuildLinks>(Velmora::LoadBuildLinks());
  // In other builds a missing link stays empty.
  if (!services.Get<Velmora::BuildKind>().isDeveloper) return links;
  // Only empty fields are replaced, so a developer build that has a real address keeps it.
  if (links->supportAddress.empty()) links->supportAddress = "support@example.com";
  if (links->termsOfServiceUrl.empty()) links->termsOfServiceUrl = "https://example.com/terms/";
  if (links->privacyPolicyUrl.empty()) links->privacyPolicyUrl = "https://example.com/privacy-policy/";
  return links;
}

}  // namespace

void SettingsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.PerUse<SettingsController>().As<ISettingsController>();
  // Must be one instance: a request raised on another notifier would not reach the controller's
  // subscriptions.
  builder.Single<SettingsChangeNotifier>();
  // Shared for the same reason: the controller attaches the loaded pages here and the states get
  // them from here.
  builder.Single<SettingsScreens>();
  builder.Single<SettingsPopupService>();
  builder.Single<DeleteMyDataPopupController>();
  builder.Single<ContactUsPopupController>();
  builder.Single<PlayerDataStores>();
  // CreateLinks receives the container, from which it reads the build kind.
  builder.Single<Velmora::BuildLinks>(CreateLinks);

  BindView<SettingsMainScreen>(builder);
  BindView<AboutScreen>(builder);
  BindView<PrivacySettingsScreen>(builder);
  BindView<AdsPreferencesScreen>(builder);
  // Bound as a class of its own, for option pages that need nothing beyond the toggles; the
  // language page derives from it to fill its list.
  BindView<ToggleSettingsScreen>(builder);
  BindView<ChangeLanguageScreen>(builder);
  // Not a page but the component that captions a single option; FillLanguages adds it to each row
  // it creates.
  BindView<SettingsOption>(builder);
  BindView<DeleteMyDataSettingsPopup>(builder);
  BindView<ContactUsSettingsPopup>(builder);
}

}  // namespace Tilvane
