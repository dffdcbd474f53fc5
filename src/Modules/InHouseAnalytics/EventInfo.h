#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "Modules/Analytics/AnalyticsParams.h"
#include "Modules/Analytics/InHouseAnalyticsInitializer.h"
#include "Modules/Records/Codec.h"

namespace Velmora {

inline DateTime UtcDate(std::chrono::system_clock::time_point time) {
  return {std::chrono::local_time<Ticks>(std::chrono::floor<Ticks>(time.time_since_epoch())),
          DateTime::Kind::Utc};
}

// An event as it is stored and uploaded. Its JSON is a line of a batch file.
struct EventInfo {
  std::string eventName;
  std::string eventData;  // the parameters: a JSON object of texts
  std::string time;       // UTC: "2025-03-14T09:26:53.123456"
  std::string uuid;       // by which the server recognizes an event that comes twice
  std::string userId;     // empty if nobody was logged in

  RECORD_FIELDS(eventName, eventData, time, uuid, userId)
};

// An event as it is recorded. Its parameters become JSON later, so that the caller doesn't pay for it.
struct PoolEventInfo {
  EventInfo ConstructEventInfo() &&;

  std::string eventName;
  AnalyticsParams eventData;
  std::string time, uuid, userId;
};

// Gives an event its time, its UUID, the session number and the configuration's hash. For any thread.
class EventStamper {
 public:
  void Initialize(const BaseParams& params);
  void ConfigureParams(const RuntimeParams& params);

  PoolEventInfo Stamp(std::string eventName, AnalyticsParams params, std::string userId) const;

 private:
  mutable std::mutex _mutex;
  int _sessionId = 0;
  std::string _configHash;
};

enum class BatchesSource { Empty, Buffer, File };

// The events of one upload.
struct SendingBatchesInfo {
  BatchesSource source = BatchesSource::Empty;
  std::vector<EventInfo> batches;
  std::vector<std::string>
      corruptedBatches;  // unreadable lines among them; "Empty" for an empty line or file

  // Where the last line read from each file ends. A count of lines would not do: the oldest file may be
  // dropped before the batch is removed.
  std::map<std::filesystem::path, std::uintmax_t> fileEnds;
};

}  // namespace Velmora
