/*
 * Fetches one icon pack per call and reports how it went. The finished download goes to analytics
 * first, then its bytes go to the caller. A failed transfer and an exception during it both end in
 * an empty optional.
 */
#include "Features/Common/Content/IconsRemoteHandler.h"

#include "Features/Common/Content/TechAnalytics.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"

namespace Tilvane {

namespace {

constexpr const char* LogKey = "[IconsRemoteHandler]";
constexpr const char* DefaultContentLocale = "EN";  // all languages share the pictures
constexpr int RequestAssetsTimeout = 120;           // seconds

}  // namespace

Engine::Task<std::optional<std::string>> IconsRemoteHandler::DownloadAsset(std::string contentKey) {
  // The key "abc" gives the content root, then "/EN/abc" and the bundle extension.
  const std::string url =
      Engine::Fill("{0}/{1}/{2}{3}", PathExtensions::GetContentRootUrl(_host), DefaultContentLocale,
                   Velmora::EscapeUrl(contentKey), PathExtensions::AssetBundleExtension);
  try {
    Velmora::Download download = co_await _downloader.Get(url, RequestAssetsTimeout);
    // Sent before the result is examined, so failures are reported as well. If Get throws, there
    // is no result to send.
    SendTechAnalytics(download, contentKey);
    if (download.IsSuccess()) {
      _logger.Information("IconsRemoteHandler {0} Asset bundle downloaded successfully", LogKey);
      co_return std::move(download.bytes);
    }
    _logger.Error("IconsRemoteHandler {0} Error downloading asset: {1}, contentKey:{2}", LogKey,
                  download.error, contentKey);
  } catch (const std::exception& error) {
    _logger.Error("IconsRemoteHandler {0} Unexpected error downloading asset: {1}", LogKey, error.what());
  }
  // Both kinds of failure arrive here, so each leaves an error and this warning in the log.
  _logger.Warning("IconsRemoteHandler Failed to download asset bundle {0}", contentKey);
  co_return std::nullopt;
}

void IconsRemoteHandler::SendTechAnalytics(const Velmora::Download& download, const std::string& contentKey) {
  // An unreachable network is left out, so being offline doesn't count as a failed download.
  if (!_config.Config().isAssetDownloadAnalyticsEnabled || !_reachability.IsReachable()) return;
  TechAnalytics::SendAssetDownloadResult(
      {download.IsSuccess(), static_cast<int>(download.size), static_cast<int>(download.milliseconds),
       contentKey, TechAnalytics::ToTechAnalyticsError(download.result)},
      _analytics);
}

}  // namespace Tilvane
