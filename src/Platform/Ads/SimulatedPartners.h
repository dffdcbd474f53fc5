/*
 * Puts three partner SDKs behind one object that shares a script and a loop. The overrides are
 * private, so callers go through the interfaces, where each Initialize is unambiguous; on this
 * class the three differ only in their parameters.
 */
#pragma once

#include "Engine/Async/TaskScope.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/Ads/PartnerSdks.h"

namespace Engine {
class Loop;
}

namespace Velmora {

// Stands in for the partners' SDKs, and follows the AdScript.
class SimulatedPartners : public IAmazonSdk, public IMintegralSdk, public IPangleSdk {
 public:
  SimulatedPartners(Engine::Loop& loop, const AdScript& script) : _loop(loop), _script(script) {}

 private:
  // Amazon
  void Initialize(const std::string& appKey) override;
  void RequestBid(const Request& request, Handler onSuccess, Handler onFailure) override;
  Engine::Task<> Answer(Handler handler);

  // Mintegral
  void Initialize(const std::string& appId, const std::string& appKey) override;
  void TrackRevenue(const std::string& attributionPlatform, const std::string& attributionUserId,
                    const AdInfo* ad) override;

  // Pangle
  void Initialize(const std::string& appId, bool isDebugEnabled) override;
  void SetAdRevenue(const std::string& json) override;

  void Receive(AdScript::Partner behavior, const std::string& call) const;

  // Held by reference like the script, so both must outlive this object.
  Engine::Loop& _loop;
  const AdScript& _script;
  // Holds the pending bid answers. As the last member it is destroyed first.
  Engine::TaskScope _answers;
};

}  // namespace Velmora
