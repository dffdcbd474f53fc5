/*
 * Declares the download side of the icon packs. CanDownloadIconsContent is meant to be asked
 * first, because DownloadAsset checks neither the host nor the connection itself.
 */
#pragma once

#include <optional>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Connection/RemoteConnectionService.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Http/Downloader.h"
#include "Modules/Logging/Logger.h"

namespace Tilvane {

// Downloads icon packs from the asset host.
class IconsRemoteHandler {
 public:
  IconsRemoteHandler(Velmora::Downloader& downloader, const AssetHost& host,
                     const RemoteConnectionService& connection, const TechAnalyticsConfigProvider& config,
                     Velmora::IAnalyticsService& analytics,
                     const Velmora::IInternetReachabilityProvider& reachability, Velmora::ILogger& logger)
      : _downloader(downloader),
        _host(host),
        _connection(connection),
        _config(config),
        _analytics(analytics),
        _reachability(reachability),
        _logger(logger) {}

  // Needs both a host address and a connection that permits remote operations. The answer holds
  // for the moment only and may change between two packs.
  bool CanDownloadIconsContent() const {
    return !_host.url.empty() && _connection.CanPerformRemoteOperations();
  }

  // The pack's bytes, unchecked. None when the download has failed, which is logged.
  Engine::Task<std::optional<std::string>> DownloadAsset(std::string contentKey);

 private:
  // Does nothing when the configuration turns these reports off or the network is unreachable.
  void SendTechAnalytics(const Velmora::Download& download, const std::string& contentKey);

  // The handler owns none of these services, so they must outlive it and any download still
  // running.
  Velmora::Downloader& _downloader;
  const AssetHost& _host;
  const RemoteConnectionService& _connection;
  // Asked at each report, not just once at construction.
  const TechAnalyticsConfigProvider& _config;
  Velmora::IAnalyticsService& _analytics;
  const Velmora::IInternetReachabilityProvider& _reachability;
  Velmora::ILogger& _logger;
};

}  // namespace Tilvane
