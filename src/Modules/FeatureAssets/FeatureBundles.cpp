/*
 * Opens a bundle from the device's storage or, if that gives nothing, downloads it, has its
 * content checked and stores it under the same path. That path depends on the metadata alone, so a
 * later call for the same key and edition looks for the same file. Reading and storing run on a
 * worker, and each is awaited. Analytics hear of downloads, not of bundles found in storage.
 */
#include "Modules/FeatureAssets/FeatureBundles.h"

#include "Engine/Assets/DownloadedBundle.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"

namespace Velmora {

namespace {

using enum FeatureAssetDownloadErrorType;

constexpr int BundleTimeoutSeconds = 180;
constexpr int BundleRetryCount = 3;
// Must equal the error text that CurlHttpClient::Send gives on a time-out, because the result
// there is ConnectionError, as for other connection failures.
constexpr const char* TimeoutErrorMessage = "Request timeout";

FeatureAssetDownloadErrorType ResolveErrorType(const Download& failed) {
  if (failed.error == TimeoutErrorMessage) return NoResponse;
  return failed.result == WebResult::DataProcessingError ? DataCorruption : Server;
}

// Null when the file is missing or damaged.
std::shared_ptr<const Engine::Bundle> TryOpen(const std::filesystem::path& path) {
  try {
    return Engine::Bundle::FromFile(path);
  } catch (const std::runtime_error&) {
    return nullptr;
  }
}

}  // namespace

Engine::Task<std::shared_ptr<const Engine::Bundle>> FeatureBundles::Open(AssetMetadata metadata) {
  // Taken before the metadata is moved into Fetch.
  const std::filesystem::path path = PathOf(metadata);
  if (auto stored = co_await _loop.OnWorker([path] { return TryOpen(path); })) co_return stored;
  const auto download = co_await Fetch(std::move(metadata));
  co_return co_await _loop.OnWorker([path, download] { return Engine::StoreBundle(path, *download); });
}

// A digest, since the server's texts may hold slashes.
std::filesystem::path FeatureBundles::PathOf(const AssetMetadata& metadata) const {
  // A hash of nothing but white space counts as none, and the version takes its place: key "a"
  // with version 7 gives the digest of "a\n7". The line break keeps "a1" with "2" apart from "a"
  // with "12".
  const bool hasHash = metadata.hash.find_first_not_of(" \t\r\n") != std::string::npos;
  const std::string edition = hasHash ? metadata.hash : std::to_string(metadata.version);
  return _folder.path / "asset-bundles" /
         (CustomMD5Encryptor::GetMD5Hash(metadata.key + '\n' + edition, "") + ".bundle");
}

Engine::Task<std::shared_ptr<const Engine::Bundle>> FeatureBundles::Fetch(AssetMetadata metadata) {
  Download download = co_await _downloader.Get(metadata.path, BundleTimeoutSeconds, BundleRetryCount);
  const auto report = [&](FeatureAssetDownloadErrorType errorType) {
    // The tracker takes unsigned sizes, so a negative one such as -1 is sent as 0 rather than as a
    // huge number.
    _analytics.TrackDownloadResult(errorType == None, metadata.key,
                                   std::max<std::int64_t>(metadata.sizeBytes, 0), download.size,
                                   download.milliseconds, errorType);
  };
  if (!download.IsSuccess()) {
    report(ResolveErrorType(download));
    throw std::runtime_error("The download of \"" + metadata.key + "\" has failed: " + download.error);
  }
  // A download can succeed and still hold no usable bundle. Rethrowing keeps Open from storing it.
  try {
    auto bundle =
        co_await Engine::OpenChecked(_loop, std::move(download.bytes), Engine::BundleContent::Anything);
    report(None);
    co_return bundle;
  } catch (const std::runtime_error&) {
    report(DataCorruption);
    throw;
  }
}

}  // namespace Velmora
