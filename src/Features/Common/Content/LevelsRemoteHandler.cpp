/*
 * Asks the backend for one library and one map, named by the configuration, and turns the reply
 * into a LevelsContent. The hashes of what is stored go along with the request, so that the reply
 * can leave out a text that has not changed; LevelsContentSyncer then fills the gap from its
 * cache. ConfiguredSequence serves both the request and IsOfOtherSequence, so both judge by the
 * same lists.
 */
#include "Features/Common/Content/LevelsRemoteHandler.h"

#include <stdexcept>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Content/PathExtensions.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Backend/ContentRecords.h"

namespace Tilvane {

namespace {

constexpr const char* ContentRouteUrl = "api/localization";
constexpr int RequestContentTimeout = 120;  // seconds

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
  return ConfiguredSequence(_levelsChange.IsAlternative());
}

// Without configured alternative content both flags give the default list, so the alternative
// player is sent the default levels.
const std::vector<Config::ContentConfigElement>& LevelsRemoteHandler::ConfiguredSequence(
    bool isAlternative) const {
  const Config::ContentDataConfig& config = _config.Config();
  const bool hasAlternative = !config.defaultContentAlternative.empty();
  return isAlternative && hasAlternative ? config.defaultContentAlternative : config.defaultContent;
}

bool LevelsRemoteHandler::IsOfOtherSequence(const ContentSaveElement& content) const {
  const auto isOf = [&](bool isAlternative) {
    const auto& configured = ConfiguredSequence(isAlternative);
    return !configured.empty() && configured.front().library == content.libraryName;
  };
  const bool isAlternative = _levelsChange.IsAlternative();
  // Both tests are needed: if the two sequences share a library, or the alternative is not
  // configured, both are true and the content still counts as the player's own. Content that
  // neither list names is not rejected here either.
  return isOf(!isAlternative) && !isOf(isAlternative);
}

Engine::Task<std::optional<LevelsContent>> LevelsRemoteHandler::Get(ContentType contentType,
                                                                    ContentSaveElement stored) {
  if (!_connection.CanPerformRemoteOperations()) co_return std::nullopt;
  const auto& configured = ConfiguredContent(contentType);
  if (configured.empty()) {
    _logger.Error("LevelsRemoteHandler for content type {0} config=null", Engine::NameOf(contentType));
    co_return std::nullopt;
  }
  // These are copies, as is the locale, so the answer is labelled with what was asked for even if
  // the configuration or the language changes during the wait. Only the first configured element
  // is used.
  const auto [library, map] = configured.front();
  const std::string locale = LocalizationGlobal::CurrentLocaleUpper();
  Velmora::AuthorizedHttpRequestData<Velmora::RequestContentData> request;
  request.AddRoute(ContentRouteUrl).AddTimeoutSeconds(RequestContentTimeout);
  // A hash is sent only if the stored name is the configured one. With "a" stored and "b"
  // configured the hash is empty, since the hash of "a" says nothing about "b".
  request.AddContent({{},
                      locale,
                      PathExtensions::Platform,
                      {library, stored.libraryName == library ? stored.libraryHash : ""},
                      {map, stored.mapName == map ? stored.mapHash : ""}});
  auto answer = co_await _requestService.Request<Velmora::ResponseContentData>(
      [&] { return _requestBuilder.Build(request); });
  if (!answer.response) {
    _logger.Critical("[LevelsRemoteHandler] DownloadContent error: {0}", Engine::NameOf(answer.errorType));
    co_return std::nullopt;
  }
  auto& [newLibrary, newMap] = *answer.response;
  // A missing part is an error, unlike a part with an empty text, which LevelsContentSyncer
  // completes. Its TryUpdate catches this exception and keeps the current levels.
  if (!newLibrary || !newMap) throw std::runtime_error("The backend's reply lacks the library or the map.");
  co_return LevelsContent{{locale, library, std::move(newLibrary->hash), map, std::move(newMap->hash)},
                          std::move(newLibrary->value),
                          std::move(newMap->value)};
}

}  // namespace Tilvane
