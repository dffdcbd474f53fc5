#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsSettings.h"

namespace Velmora {

// Registers the element with files as IAnalyticsElement, IInHouseAnalyticsInitializer and
// IInHouseAnalyticsCleaner.
class InHouseAnalyticsInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  InHouseAnalyticsSettings fileSettings;
  InHouseAnalyticsConfig noFileSettings;  // for a game that registers the element without files instead
};

}  // namespace Velmora
