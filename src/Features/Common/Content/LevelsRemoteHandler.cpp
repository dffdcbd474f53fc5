#include "Features/Common/Content/LevelsRemoteHandler.h"

#include <stdexcept>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"

namespace Tilvane {

namespace {

constexpr const char* ContentRouteUrl = "api/localization";
constexpr int RequestContentTimeout = 120;  // seconds

struct RequestContentInfo {
  std::string contentKey;
  std::optional<std::string> hash;

  void Fields(auto& field) {
    field("content_key", contentKey);
    field("hash", hash);
  }
};
struct RequestContentData {
  std::string locale, platform;
  RequestContentInfo library, map;
  RECORD_FIELDS(locale, platform, library, map)
};

struct ResponseContentInfo {
  std::string hash, value;
  RECORD_FIELDS(hash, value)
};
struct ResponseContentData {
  std::optional<ResponseContentInfo> library, map;
  RECORD_FIELDS(library, map)
};

// The hash of the stored text; empty when that has another name, and null when there is no hash.
RequestContentInfo Ask(const std::string& name, const std::string& storedName,
                       const std::string& storedHash) {
  if (storedName != name) return {name, ""};
  return {name, storedHash.empty() ? std::nullopt : std::optional(storedHash)};
}

}  // namespace

const std::vector<Config::ContentConfigElement>& LevelsRemoteHandler::ConfiguredContent(
    ContentType contentType) const {
  const Config::ContentDataConfig& config = _config.Config();
  switch (contentType) {
    case ContentType::Daily: return config.dailyContent;
    case ContentType::Event: return config.eventContent;
    case ContentType::Picture: return config.pictureContent;
    case ContentType::Default: break;
  }
  const bool isAlternative = _levelsChange.IsAlternative() && !config.defaultContentAlternative.empty();
  return isAlternative ? config.defaultContentAlternative : config.defaultContent;
}

Engine::Task<std::optional<LevelsContent>> LevelsRemoteHandler::Get(ContentType contentType,
                                                                    ContentSaveElement stored) {
  if (!_connection.CanPerformRemoteOperations()) co_return std::nullopt;
  const auto& configured = ConfiguredContent(contentType);
  if (configured.empty()) {
    _logger.Error("LevelsRemoteHandler for content type {0} config=null", Engine::NameOf(contentType));
    co_return std::nullopt;
  }
  const auto [library, map] = configured.front();
  const std::string locale = LocalizationGlobal::CurrentLocaleUpper();
  if (!stored.IsValid()) stored = {.localeId = locale, .libraryName = library, .mapName = map};
  const RequestContentData request{locale, PathExtensions::Platform,
                                   Ask(library, stored.libraryName, stored.libraryHash),
                                   Ask(map, stored.mapName, stored.mapHash)};
  auto answer =
      co_await _requestService.Request<ResponseContentData>(ContentRouteUrl, request, RequestContentTimeout);
  if (!answer.response) {
    _logger.Critical("[LevelsRemoteHandler] DownloadContent error: {0}", Engine::NameOf(answer.errorType));
    co_return std::nullopt;
  }
  auto& [newLibrary, newMap] = *answer.response;
  if (!newLibrary || !newMap) throw std::runtime_error("The backend's reply lacks the library or the map.");
  co_return LevelsContent{{locale, library, std::move(newLibrary->hash), map, std::move(newMap->hash)},
                          std::move(newLibrary->value),
                          std::move(newMap->value)};
}

}  // namespace Tilvane
