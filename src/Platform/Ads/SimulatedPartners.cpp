/*
 * Turns calls to the three partners into texts for the AdScript, whose setting for each partner
 * decides whether the call throws, stays silent or is answered. Calls pass through Receive first;
 * only a bid request goes on to start a task that answers.
 */
#include "Platform/Ads/SimulatedPartners.h"

#include <stdexcept>

#include "Engine/Loop/Loop.h"

namespace Velmora {

using Engine::Fill;

// Throws before recording, so a failed call leaves no text in the script.
void SimulatedPartners::Receive(AdScript::Partner behavior, const std::string& call) const {
  if (behavior == AdScript::Partner::Throws) throw std::runtime_error("The partner's SDK has failed.");
  _script.Called(call);
}

void SimulatedPartners::Initialize(const std::string&) { Receive(_script.amazon, "amazon initialize"); }

// A throwing partner fails in this call, and neither handler runs. A silent one is recorded but
// gets no answer. The handler is chosen now, so changing the script before the next frame has no
// effect on this request.
void SimulatedPartners::RequestBid(const Request& request, Handler onSuccess, Handler onFailure) {
  Receive(_script.amazon, Fill("amazon {0} {1} {2}x{3}", request.isVideo ? "video" : "banner", request.slotId,
                               request.width, request.height));
  if (_script.amazon == AdScript::Partner::Silent) return;
  _answers.Start(Answer(_script.amazon == AdScript::Partner::Answers ? onSuccess : onFailure));
}

// Owns its copy of the handler, which has to outlast the request, and passes it an empty std::any.
Engine::Task<> SimulatedPartners::Answer(Handler handler) {
  co_await _loop.NextFrame();
  handler({});
}

void SimulatedPartners::Initialize(const std::string&, const std::string&) {
  Receive(_script.mintegral, "mintegral initialize");
}

void SimulatedPartners::TrackRevenue(const std::string& attributionPlatform,
                                     const std::string& attributionUserId, const AdInfo* ad) {
  // A null ad is allowed and leaves the last field empty.
  Receive(_script.mintegral, Fill("mintegral {0} '{1}' {2}", attributionPlatform, attributionUserId,
                                  ad ? ad->adUnitIdentifier : ""));
}

void SimulatedPartners::Initialize(const std::string&, bool) { Receive(_script.pangle, "pangle initialize"); }

void SimulatedPartners::SetAdRevenue(const std::string& json) { Receive(_script.pangle, "pangle " + json); }

}  // namespace Velmora
