#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace Velmora {

struct InHouseAnalyticsSettings {
  // Always off, whatever the field says: the entries hold the player's events.
  bool IsVerboseLogging() const { return false; }

  bool isVerboseLogging = false;
  int eventSystemUpdatePeriod = 50;  // milliseconds between two steps
  std::size_t maxEventsBufferSize = 50;
  std::size_t nonAuthorizedMaxEventsBufferSize = 5;
  std::size_t eventCacheSendSize = 30;      // events in one upload
  std::size_t maxBatchSizeBytes = 1048576;  // of one file
  std::size_t maxBatchCount = 5;            // of files
  std::string relativeBatchPath = "event_stream";
  bool forceBackgroundSend = false;  // one upload after each move to the background
  std::vector<int> retryDelaysMs = {2000, 6000, 10000, 120000};
};

// For the element without files.
struct InHouseAnalyticsConfig {
  bool IsVerboseLogging() const { return false; }
  std::size_t BufferSize() const { return bufferSize < 1 ? 500 : bufferSize; }
  std::size_t MaxBatchSize() const { return maxBatchSize < 1 ? 30 : maxBatchSize; }

  bool isVerboseLogging = false;
  int bufferSize = 500;
  int maxBatchSize = 30;
};

}  // namespace Velmora
