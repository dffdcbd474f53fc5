#pragma once

#include <functional>
#include <string_view>

#include "Engine/Async/Task.h"
#include "Engine/Core/Signal.h"
#include "Modules/RemoteSegmentation/ConfigUpdateResult.h"
#include "Modules/RemoteSegmentation/RemoteSegmentationRequestBuilder.h"

namespace Velmora {

// Fetches the configuration that the backend has selected for this player, as a document to overlay on the
// built-in one, and caches it for the next start. The configuration itself belongs to the caller.
class IRemoteSegmentationInitialization {
 public:
  // Writes a document over the configuration. Returns false, and changes nothing, when it can't be read.
  using ApplyDocument = std::function<bool(std::string_view document)>;

  virtual ~IRemoteSegmentationInitialization() = default;

  // Passes the cached document to `apply` at once, and every fetched one later. The built-in document is
  // never cached, so that an update of the game can replace it.
  virtual Engine::Task<> Initialize(ApplyDocument apply) = 0;

  // Fetches run one after another. Returns false when the fetch failed; then nothing has changed.
  Engine::Task<bool> Fetch(RequestOptions configuration) {
    static const AuthorizedRequest noParams;
    return Fetch(noParams, std::move(configuration));
  }

  // The same with the player's attributes. They are read at every send, so they must outlive the fetch.
  template <std::derived_from<AuthorizedRequest> TConfigParams>
  Engine::Task<bool> Fetch(const TConfigParams& configParams, RequestOptions configuration) {
    return QueueFetch([&configParams, configuration](const RemoteSegmentationRequestBuilder& builder) {
      return builder.Build(configParams, configuration);
    });
  }

  // Whether the backend says that it has a newer document for the player.
  virtual Engine::Task<bool> IsUpdateRequired(RequestOptions configuration) = 0;

  // While blocked, fetched documents are cached and announced, but not applied.
  virtual void BlockConfigUpdate(bool isUpdateBlocked) = 0;

  // Applies the cached document now. False while blocked, before Initialize, and when nothing is cached.
  virtual bool ApplyConfig() = 0;

  // Deletes the cached document. The configuration keeps its values.
  virtual void Clear() = 0;

  // Raised inside every fetch, before its caller resumes.
  Engine::Signal<ConfigUpdateResult> ConfigUpdated;

 protected:
  using BuildFetch = std::function<HttpRequest(const RemoteSegmentationRequestBuilder&)>;

 private:
  virtual Engine::Task<bool> QueueFetch(BuildFetch build) = 0;
};

}  // namespace Velmora
