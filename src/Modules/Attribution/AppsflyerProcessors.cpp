/*
 * Starts the AppsFlyer SDK in a fixed order and, in the deep link variant, stores the parameters
 * of each link found and announces it.
 */
#include "Modules/Attribution/AppsflyerProcessors.h"

namespace Velmora {

void AppsflyerCommonProcessor::Initialize(IAppsFlyerConversionData& listener) {
  _logger.Information("{0} Start initialize with key : {1}; id : {2}", LogTag(), _key.empty() ? "" : "***",
                      _id);
  _sdk.Initialize(_key, _id, listener);
  // The hook runs between Initialize and Start, so the deep link subscription is in place before
  // the SDK starts.
  BeforeStart();
  _sdk.Start();
  _logger.Information("{0} Started", LogTag());
}

void AppsflyerDeeplinkProcessor::BeforeStart() {
  _links = _sdk.DeepLinkReceived.Subscribe([this](const AppsFlyerDeepLink& link) { OnDeepLink(link); });
}

void AppsflyerDeeplinkProcessor::OnDeepLink(const AppsFlyerDeepLink& link) {
  using enum AppsFlyerDeepLink::Status;
  if (link.status == NotFound) return _logger.Information("{0} Deep link not found", LogTag());
  if (link.status != Found) return _logger.Error("{0} Deep link error", LogTag());
  _logger.Information(link.isDeferred ? "{0} Found deferred deep link" : "{0} Found direct deep link",
                      LogTag());
  // Stored before the event, so a subscriber that calls GetActual sees the new link. The other
  // outcomes keep the previous one.
  _info.deepLinkParams = link.params;
  DeeplinkUpdated(link.isDeferred ? DeeplinkType::Deferred : DeeplinkType::Direct);
}

}  // namespace Velmora
