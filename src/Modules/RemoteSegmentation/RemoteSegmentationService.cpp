/*
 * Brings the player's configuration document from the backend to the caller's apply function and
 * into a cache. Initialize stores that function and replays the cached document. A fetch waits for
 * its turn, sends the request, checks the reply, applies it unless applying is blocked, and caches
 * it. Initialize has to come before the first fetch, because the fetch path calls the stored
 * function without testing it.
 */
#include "Modules/RemoteSegmentation/RemoteSegmentationService.h"

#include "Engine/Core/Console.h"
#include "Engine/Core/EnumName.h"
#include "Engine/Core/Files.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Storage/DataFolder.h"

namespace Velmora {

using Engine::Task;

namespace {

struct SegmentationCheckResponse {
  bool isChanged = false;
  RECORD_FIELDS(isChanged)
};

// Declares no fields, so the check below asks only whether the envelope carries a data record, not
// what is in it.
struct AnyRecord {
  void Fields(auto&) {}
};

// False for a hotel's login page and half a reply, but also for JSON that is no delivery, like "{}".
bool HasDataRecord(std::string_view document) {
  ResponseData<AnyRecord> envelope;
  return FromJson(document, envelope) && envelope.data;
}

}  // namespace

RemoteSegmentationService::RemoteSegmentationService(const RemoteSegmentationSettings& settings,
                                                     IAuthorizedHttpRequestService& requestService,
                                                     const AuthorizedRequestBuilder& requestBuilder,
                                                     ISegmentationStorageService& fileStorageService)
    : _settings(settings),
      _logger(settings.verbose),
      _requestService(requestService),
      _segmentationRequestBuilder(settings, requestBuilder),
      _fileStorageService(fileStorageService),
      _disableConfigApplyOnFetch(settings.disableConfigApplyOnFetch) {}

// --- The cache ---

Task<> RemoteSegmentationService::Initialize(ApplyDocument apply) {
  _logger.Information("{0} Initialize", LogTag);
  // Stored before the cache is read, since LoadCache calls it.
  _apply = std::move(apply);
  // The block flag is not consulted here, so a cached document is applied at the start even when
  // the settings block fetched ones.
  if (_settings.useOnlyDefaultConfig) {
    _logger.Information("{0} SyncWithStorage disabled will be use default configs", LogTag);
  } else if (!LoadCache()) {
    _logger.Information("{0} Can't find local configs will be using default", LogTag);
  }
  co_return;
}

// False for a missing, unreadable or empty file, and also when the apply function refuses the
// document.
bool RemoteSegmentationService::LoadCache() {
  const auto document = _fileStorageService.TryLoad(ConfigName);
  return document && !document->empty() && _apply(*document);
}

// Lifting the block applies nothing by itself. A document cached in the meantime waits for
// ApplyConfig or the next start.
void RemoteSegmentationService::BlockConfigUpdate(bool isUpdateBlocked) {
  _logger.Debug("{0} Configuration apply set to {1} ", ConfigName, isUpdateBlocked);
  _disableConfigApplyOnFetch = isUpdateBlocked;
}

bool RemoteSegmentationService::ApplyConfig() {
  // _apply is empty until Initialize, so it is tested before LoadCache, which calls it without
  // looking.
  return !_disableConfigApplyOnFetch && !_settings.useOnlyDefaultConfig && _apply && LoadCache();
}

void RemoteSegmentationService::Clear() {
  _logger.Information("{0} Remove local config with name {1}", LogTag, ConfigName);
  _fileStorageService.DeleteData(ConfigName);
}

// --- The backend ---

Task<bool> RemoteSegmentationService::QueueFetch(BuildFetch build) {
  // Held until this coroutine ends, so the next fetch starts only after this document has been
  // applied and cached.
  const auto turn = co_await _fetches.Acquire();
  try {
    _logger.Debug("{0} Fetch", LogTag);
    // The service gets a function that builds the request, not a finished one, so the attributes
    // can be read anew at a send. Capturing by reference works because this frame stays alive
    // during the await.
    auto response = co_await _requestService.Request([&] { return build(_segmentationRequestBuilder); });
    co_return co_await HandleResponse(std::move(response));
  } catch (...) {
    _logger.Error(std::current_exception(), "{0} Request failed in segmentation queue", LogTag);
    co_return false;
  }
}

Task<bool> RemoteSegmentationService::HandleResponse(HttpResponse<std::string> response) {
  if (response.errorType == ErrorType::None) {
    _logger.Information("{0} Fetch success", LogTag);
    // The reply is dropped without being applied or cached, and the fetch still counts as
    // successful.
    if (_settings.useOnlyDefaultConfig) {
      _logger.Information("{0} SyncWithServer disabled will be use default configs", LogTag);
      co_return true;
    }
    // A success without a body becomes an empty document, which TakeDocument accepts as nothing to
    // change.
    if (co_await TakeDocument(std::move(response.response).value_or(""))) {
      ConfigUpdated(ConfigUpdateResult::Success);
      co_return true;
    }
    // The transfer worked but the document was refused, so the type is replaced. Otherwise the
    // warning below would report None.
    response.errorType = ErrorType::RequestParseError;
  }
  ConfigUpdated(ConfigUpdateResult::Error);
  _logger.Warning("{0} Fetch un successful. Error type : {1}", LogTag, Engine::NameOf(response.errorType));
  co_return false;
}

// Applies and caches it. False when it is not a configuration.
Task<bool> RemoteSegmentationService::TakeDocument(std::string document) {
  if (document.empty()) {
    _logger.Information("{0} Empty config from server", LogTag);
    co_return true;
  }
  // Checked even while applying is blocked, because then the document goes into the cache without
  // passing through _apply.
  if (!HasDataRecord(document)) co_return false;
  // Applying comes before saving, so a document that the caller refuses here does not reach the
  // cache.
  if (!_disableConfigApplyOnFetch && !_apply(document)) co_return false;
  _logger.Information("{0} Save and cache config", LogTag);
  // A failed save does not fail the fetch. Its effect shows only when the cache is next loaded.
  try {
    co_await _fileStorageService.Save(ConfigName, std::move(document));
  } catch (...) {
    Engine::Console::WriteException("The configuration cannot be cached", std::current_exception());
  }
  co_return true;
}

// Takes no turn in _fetches, so a check can run beside a fetch.
Task<bool> RemoteSegmentationService::IsUpdateRequired(RequestOptions configuration) {
  _logger.Debug("{0} IsUpdateRequired Check", LogTag);
  const auto reply = co_await _requestService.Request<SegmentationCheckResponse>(
      [&] { return _segmentationRequestBuilder.BuildCheckRequest(configuration); });
  // A failed request and a reply of isChanged = false both read as no update, and the caller can't
  // tell them apart.
  const bool isRequired = reply.response && reply.response->isChanged;
  _logger.Debug("{0} IsUpdateRequired result: {1}", LogTag, isRequired);
  co_return isRequired;
}

void RemoteSegmentationInstaller::Install(ContainerBuilder& builder) {
  // The factory holds its own copy of the settings, so it doesn't depend on the installer staying
  // alive.
  builder.Single<RemoteSegmentationSettings>([settings = settings](Engine::Container&) {
    return std::make_unique<RemoteSegmentationSettings>(settings);
  });
  builder
      .Single<LocalFileStorageService>([isVerbose = settings.verbose](Engine::Container& services) {
        return std::make_unique<LocalFileStorageService>(
            services.Get<DataFolder>().path, std::make_unique<Engine::Files>(), services.Get<Engine::Loop>(),
            ModuleLogger(isVerbose));
      })
      .As<ISegmentationStorageService>();
  builder.Single<RemoteSegmentationService>().As<IRemoteSegmentationInitialization>();
}

}  // namespace Velmora
