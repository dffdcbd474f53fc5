/*
 * Passes the configuration's hash to the in-house analytics once the content is first there, and
 * again after each update that didn't end in an error.
 */
#include "Features/Common/Analytics/AnalyticsConfigHashBridge.h"

#include "Features/Common/Config/ConfigsProvider.h"

namespace Tilvane {

void AnalyticsConfigHashBridge::Initialize() {
  _loaded = _configs.ContentUpdated.Subscribe([this] {
    // Only the first content update is handled here; later changes come in through ConfigUpdated.
    _loaded.Disconnect();
    Apply();
  });
  _fetched = _configs.ConfigUpdated.Subscribe([this](ConfigUpdateResult result) {
    if (result != ConfigUpdateResult::Error) Apply();
  });
}

void AnalyticsConfigHashBridge::Apply() { _inHouse.ConfigureParams({_configs.GetConfig().data.configHash}); }

}  // namespace Tilvane
