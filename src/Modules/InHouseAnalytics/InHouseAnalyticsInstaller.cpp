/*
 * Registers the batch worker and the element with files, whose other services come from the
 * container.
 */
#include "Modules/InHouseAnalytics/InHouseAnalyticsInstaller.h"

#include "Modules/InHouseAnalytics/InHouseAnalyticsElement.h"

namespace Velmora {

void InHouseAnalyticsInstaller::Install(ContainerBuilder& builder) {
  builder.Single<BatchWorker>();
  // The lambda keeps its own copy of the settings, so it doesn't depend on the installer's
  // lifetime.
  builder
      .Single<InHouseAnalyticsElement>([settings = fileSettings](Engine::Container& services) {
        return std::make_unique<InHouseAnalyticsElement>(services.Get<InHouseAnalyticsElement::Services>(),
                                                         settings);
      })
      .As<IAnalyticsElement, IInHouseAnalyticsInitializer, IInHouseAnalyticsCleaner>();
}

}  // namespace Velmora
