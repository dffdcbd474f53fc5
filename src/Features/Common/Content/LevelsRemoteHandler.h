#pragma once

#include <optional>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Connection/RemoteConnectionService.h"
#include "Features/Common/Content/LevelsContent.h"
#include "Features/Common/LevelsChange/LevelsChangeService.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Logging/Logger.h"

namespace Tilvane {

// Asks the backend for the levels that the configuration names.
class LevelsRemoteHandler {
 public:
  LevelsRemoteHandler(Velmora::IAuthorizedHttpRequestService& requestService,
                      const Velmora::AuthorizedRequestBuilder& requestBuilder,
                      const ContentDataConfigProvider& config, const RemoteConnectionService& connection,
                      const ILevelsChangeService& levelsChange, Velmora::ILogger& logger)
      : _requestService(requestService),
        _requestBuilder(requestBuilder),
        _config(config),
        _connection(connection),
        _levelsChange(levelsChange),
        _logger(logger) {}

  // None when no answer has come. Without texts when the backend has nothing newer than what is stored.
  // Throws when the answer is incomplete. `stored` may be empty.
  Engine::Task<std::optional<LevelsContent>> Get(ContentType contentType, ContentSaveElement stored);

  // Whether these default levels are for the board size that the player has not chosen.
  bool IsOfOtherSequence(const ContentSaveElement& content) const;

 private:
  const std::vector<Config::ContentConfigElement>& ConfiguredContent(ContentType contentType) const;
  const std::vector<Config::ContentConfigElement>& ConfiguredSequence(bool isAlternative) const;

  Velmora::IAuthorizedHttpRequestService& _requestService;
  const Velmora::AuthorizedRequestBuilder& _requestBuilder;
  const ContentDataConfigProvider& _config;
  const RemoteConnectionService& _connection;
  const ILevelsChangeService& _levelsChange;
  Velmora::ILogger& _logger;
};

}  // namespace Tilvane
