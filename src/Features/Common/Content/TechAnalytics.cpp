/*
 * Reports the outcome of an asset download as one in-house analytics event and gives web failures
 * their names in it. The quoted keys are what analytics receives, so renaming a member of
 * TechAnalyticsData leaves them as they are.
 */
#include "Features/Common/Content/TechAnalytics.h"

namespace Tilvane::TechAnalytics {

void SendAssetDownloadResult(const TechAnalyticsData& data, Velmora::IAnalyticsService& analytics) {
  analytics.SendEvent("asset_download_result",
                      {{"is_successful", data.isSuccessful},
                       {"asset_size", data.assetSize},
                       {"download_time", data.downloadTimeInMilliseconds},
                       {"asset_key", data.assetKey},
                       {"error_type", data.errorType}},
                      Velmora::AnalyticsType::InHouse);
}

std::string ToTechAnalyticsError(Velmora::WebResult result) {
  switch (result) {
    case Velmora::WebResult::ConnectionError: return "no_response_error";
    case Velmora::WebResult::ProtocolError: return "server_error";
    case Velmora::WebResult::DataProcessingError: return "data_corruption_error";
    // Success ends in the empty text below, in line with errorType being empty on success.
    case Velmora::WebResult::Success: break;
  }
  return "";
}

}  // namespace Tilvane::TechAnalytics
