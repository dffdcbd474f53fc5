/*
 * Declares the record of one asset download and the functions that report it and name its error.
 */
#pragma once

#include <string>

#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Http/HttpClient.h"

namespace Tilvane {

// The flag and the two numbers have no defaults, so create it with braces or set them all before
// sending.
struct TechAnalyticsData {
  bool isSuccessful;
  int assetSize;  // bytes received
  int downloadTimeInMilliseconds;
  std::string assetKey;
  std::string errorType;  // empty on success
};

namespace TechAnalytics {

void SendAssetDownloadResult(const TechAnalyticsData& data, Velmora::IAnalyticsService& analytics);
std::string ToTechAnalyticsError(Velmora::WebResult result);

}  // namespace TechAnalytics

}  // namespace Tilvane
