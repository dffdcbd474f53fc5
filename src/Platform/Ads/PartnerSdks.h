#pragma once

#include <any>
#include <functional>
#include <string>

#include "Platform/Ads/MediationSdk.h"

// The SDKs of the ad networks that take part beside the mediation.
namespace Velmora {

class IAmazonSdk {
 public:
  struct Request {
    bool isVideo = false;  // else a banner
    int width = 0, height = 0;
    std::string slotId;
    std::string mediationNetwork;
  };
  using Handler = std::function<void(const std::any&)>;  // with Amazon's response or error object

  virtual ~IAmazonSdk() = default;

  virtual void Initialize(const std::string& appKey) = 0;
  virtual void RequestBid(const Request& request, Handler onSuccess, Handler onFailure) = 0;
};

class IMintegralSdk {
 public:
  virtual ~IMintegralSdk() = default;

  virtual void Initialize(const std::string& appId, const std::string& appKey) = 0;
  virtual void TrackRevenue(const std::string& attributionPlatform, const std::string& attributionUserId,
                            const AdInfo* ad) = 0;
};

// On Android these are "init" and "setAdRevenue" of com.bytedance.sdk.openadsdk.api.init.PAGSdk. The first
// takes the configuration made by PAGConfig$Builder's "appId", "debugLog" and "build", the second an
// org.json.JSONObject.
class IPangleSdk {
 public:
  virtual ~IPangleSdk() = default;

  virtual void Initialize(const std::string& appId, bool isDebugEnabled) = 0;
  virtual void SetAdRevenue(const std::string& json) = 0;
};

}  // namespace Velmora
