/*
 * Looks up asset records in a cache on the disk first and asks the server for the rest in batches.
 * A lookup that misses the cache joins the pending list and waits on its entry's completion. The
 * first entry starts a batch cycle, which takes the whole list at the end of the Update phase and
 * sends it as one request. Resolve then answers the entries from the reply, and FailRest answers
 * those left over, so that no caller is kept waiting.
 */
#include "Modules/AssetService/AssetServiceClient.h"

#include <algorithm>

#include "Modules/PlayerLoop/PlayerLoopPhaseAwaiter.h"

namespace Velmora {

namespace {

using enum AssetErrorCode;
using Source = AssetResponseSource;

constexpr const char* LogTag = "[AssetServiceClient]";
constexpr const char* PublicAssetRoute = "tilvanes/v2";
constexpr const char* Platform = "android";  // desktops get the same assets as phones
constexpr int AssetVersion = 1;

constexpr const char* CacheRelativePath = "asset-service";
constexpr std::int16_t CacheVersion = 1;
constexpr double CacheInvalidationDays = 30;

CacheKey128 CacheKeyOf(const std::string& key) {
  // Platform and version are part of the hashed text, such as "android/hat/1", so raising
  // AssetVersion makes the older records unreachable.
  const std::string digest =
      CustomMD5Encryptor::GetMD5Hash(Engine::Fill("{0}/{1}/{2}", Platform, key, AssetVersion), "");
  // The first 16 hex digits fill one 64-bit half of the key, and the rest fill the other.
  return {std::stoull(digest.substr(0, 16), nullptr, 16), std::stoull(digest.substr(16), nullptr, 16)};
}

std::string BuildPublicAssetUrl(std::string base, std::string path) {
  if (base.find_first_not_of(" \t\r\n") == std::string::npos) return path;
  // Slashes are cut on both sides of the joint, so "host/" and "/a.png" give
  // "host/tilvanes/v2/a.png".
  base.erase(base.find_last_not_of('/') + 1);
  path.erase(0, path.find_first_not_of('/'));
  return base + "/" + PublicAssetRoute + (path.empty() ? "" : "/" + path);
}

}  // namespace

// The first lookup opens the cache, because an open one wakes the loop every second.
void AssetServiceClient::Initialize() {
  _unopenedValidFrom = _services.loop.WallTime().Now() - CacheInvalidationDays * 24 * 60 * 60;
}

Engine::Task<AssetMetadataResult> AssetServiceClient::GetAsync(std::string key) {
  if (key.empty()) {
    _services.logger.Error("{0} GetAsync key is null/empty", LogTag);
    co_return {};
  }
  if (const auto cached = co_await ReadCached(key)) {
    co_return AssetMetadataResult::Success(WithCdnPath(*cached), Source::Cache);
  }
  // An empty list means that no cycle is waiting to collect it, so this test must come before the
  // insertion below.
  if (_pendingRequests.empty()) _work.Start(RunBatchCycle());
  auto entry = std::ranges::find(_pendingRequests, key, &PendingRequest::key);
  // Lookups of the same key in one batch share an entry, and so one result.
  if (entry == _pendingRequests.end()) entry = _pendingRequests.insert(entry, {key});
  co_return co_await entry->completion.Wait();
}

Engine::Task<std::optional<AssetMetadata>> AssetServiceClient::ReadCached(std::string key) {
  // The exchange leaves the cut-off empty before anything is awaited, so lookups that overlap open
  // the cache just once.
  if (const auto validFrom = std::exchange(_unopenedValidFrom, std::nullopt)) {
    _cache.Initialize(_services.folder.path / CacheRelativePath, CacheVersion, *validFrom);
  }
  const CacheData json = co_await _cache.Get(CacheKeyOf(key));
  if (!json) co_return std::nullopt;
  if (AssetMetadata record; FromRecordJson(*json, record)) co_return std::move(record);
  _services.logger.Error("{0} Cache deserialization failed for key '{1}'.", LogTag, key);
  co_return std::nullopt;
}

Engine::Task<> AssetServiceClient::RunBatchCycle() {
  co_await _services.loop.EndOf(Engine::Phase::Update);
  // Emptying the member here lets lookups made during the request start a batch of their own.
  Batch batch = std::exchange(_pendingRequests, {});
  try {
    co_await Process(batch);
  } catch (const Engine::Cancelled&) {
    FailRest(batch, Canceled);
  } catch (...) {
    _services.logger.Error(std::current_exception(), "{0} Batch scheduling failed.", LogTag);
    FailRest(batch, NetworkError);
  }
  co_await PlayerLoopPhaseAwaiter::Yield(Engine::Phase::Update);
}

Engine::Task<> AssetServiceClient::Process(Batch& batch) {
  if (!_services.reachability.IsReachable()) co_return FailRest(batch, NetworkError);
  if (!_services.user.IsAuthorized()) {
    _services.logger.Error("{0} Failed to get access token", LogTag);
    co_return FailRest(batch, NetworkError);
  }
  AssetGetRequestContent content{.platform = Platform};
  for (const PendingRequest& entry : batch) content.assets.push_back({entry.key, AssetVersion});
  AuthorizedHttpRequestData<AssetGetRequestContent> request;
  request.AddRoute(AssetServiceRoute).AddContent(std::move(content));
  auto answer = co_await _services.requestService.Request<AssetGetResponseDto>(
      [&] { return _services.requestBuilder.Build(request); });
  if (answer.errorType != ErrorType::None) {
    co_return FailRest(batch, answer.errorType == ErrorType::RequestCanceled ? Canceled : NetworkError);
  }
  // A missing response becomes one without assets, which Resolve rejects by throwing, so the batch
  // ends with NetworkError.
  co_await Resolve(batch, std::move(answer.response).value_or(AssetGetResponseDto()));
}

Engine::Task<> AssetServiceClient::Resolve(Batch& batch, AssetGetResponseDto answer) {
  const auto completionOf = [&](const std::string& key) {
    const auto entry = std::ranges::find(batch, key, &PendingRequest::key);
    // The exception ends Resolve at once. RunBatchCycle then fails the entries still open with
    // NetworkError, while those already answered keep their results.
    if (entry == batch.end()) throw std::runtime_error("Nobody has asked for \"" + key + "\".");
    return entry->completion;
  };
  if (!answer.assets) throw std::runtime_error("The reply lacks its assets.");
  for (const AssetMetadata& asset : *answer.assets) {
    auto completion = completionOf(asset.key);
    try {
      // With the relative path, so that a change of the host applies to stored records too.
      co_await _cache.Set(CacheKeyOf(asset.key), ToJson(asset));
    } catch (const CacheKeyAlreadyExistsException& refused) {
      _services.logger.Warning("{0} The record of '{1}' is not stored. {2}", LogTag, asset.key,
                               refused.what());
    }
    // This is reached even if the cache has refused the record, so the caller gets it all the
    // same.
    completion.Set(AssetMetadataResult::Success(WithCdnPath(asset), Source::Server));
  }
  if (!answer.errors) throw std::runtime_error("The reply lacks its errors.");
  for (const auto& [key, code] : *answer.errors) {
    completionOf(key).Set(
        AssetMetadataResult::Error(code == "not_found" ? NotFound : NetworkError, Source::Server));
  }
  // A key that the reply names in neither list counts as not found.
  FailRest(batch, NotFound);
}

// An entry that has its result keeps it.
void AssetServiceClient::FailRest(Batch& batch, AssetErrorCode code) {
  // The source is Server even if no request was sent, as when the device is offline.
  for (PendingRequest& entry : batch) entry.completion.Set(AssetMetadataResult::Error(code, Source::Server));
}

AssetMetadata AssetServiceClient::WithCdnPath(AssetMetadata record) const {
  record.path = BuildPublicAssetUrl(_services.cdnUrl.GetBaseCdnUrl(), std::move(record.path));
  return record;
}

}  // namespace Velmora
