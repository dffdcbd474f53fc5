/*
 * Handles an event in two steps: Stamp completes it when it is recorded, and ConstructEventInfo
 * later turns its parameters into JSON text. Stamp reads the session number and configuration hash
 * under the mutex that their setters take; before those are called it uses 0 and an empty text.
 */
#include "Modules/InHouseAnalytics/EventInfo.h"

#include "Engine/Core/Guid.h"
#include "Modules/Analytics/AnalyticsValueText.h"

namespace Velmora {

namespace {

constexpr const char* TimeEventFormat = "yyyy-MM-ddTHH:mm:ss.ffffff";
constexpr const char* SessionIdKey = "session_id";
constexpr const char* ConfigHashKey = "config_hash";

}  // namespace

// Moves the texts out, so an event can be converted only once.
EventInfo PoolEventInfo::ConstructEventInfo() && {
  std::string json = "{";
  for (const auto& [key, value] : eventData) {
    // A size of 1 means just the brace, so the comma starts with the second parameter.
    if (json.size() > 1) json += ',';
    AppendJson(json, key);
    AppendJson(json += ':', AnalyticsValueText(value));
  }
  return {std::move(eventName), std::move(json) + '}', std::move(time), std::move(uuid), std::move(userId)};
}

void EventStamper::Initialize(const BaseParams& params) {
  const std::scoped_lock lock(_mutex);
  _sessionId = params.sessionId;
}

void EventStamper::ConfigureParams(const RuntimeParams& params) {
  const std::scoped_lock lock(_mutex);
  _configHash = params.configHash;
}

PoolEventInfo EventStamper::Stamp(std::string eventName, AnalyticsParams params, std::string userId) const {
  {
    const std::scoped_lock lock(_mutex);
    params.Add(SessionIdKey, _sessionId).Add(ConfigHashKey, _configHash);
  }
  // Not the loop's wall time, which is the same for all events of a frame.
  const auto now = std::chrono::system_clock::now();
  // The time text and the GUID come from the same instant, so they agree.
  return {std::move(eventName), std::move(params), ToText(UtcDate(now), TimeEventFormat),
          Engine::NewTimeOrderedGuid(now), std::move(userId)};
}

}  // namespace Velmora
