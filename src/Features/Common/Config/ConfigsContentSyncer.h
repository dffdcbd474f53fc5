#pragma once

#include <list>
#include <string_view>

#include "Engine/Assets/Catalog.h"
#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Modules/Backend/AuthorizedRequest.h"

namespace Velmora {
class HttpServiceProvider;
class IRemoteSegmentationInitialization;
}  // namespace Velmora

namespace Tilvane {

class RemoteConnectionService;

// The player's attributes by which the backend selects a configuration.
struct ConfigRequestData : Velmora::AuthorizedRequest {
  bool isUpdated = false;  // set by the handler that fills it
  int userMoney = 0;
  int userLevel = 0;

  void Fields(auto& field) {
    field("IsUpdated", isUpdated);
    field("UserMoney", userMoney);
    field("UserLevel", userLevel);
  }
};

// Owns the configuration: the built-in document, overlaid with the one from the backend.
class ConfigsContentSyncer : public IConfigsProvider {
 public:
  // Throws when the game has no built-in document.
  ConfigsContentSyncer(const Engine::Catalog& catalog, Engine::Loop& loop,
                       Velmora::IRemoteSegmentationInitialization& segmentation,
                       const RemoteConnectionService& connection,
                       Velmora::HttpServiceProvider& httpServiceProvider);

  const Config::RemoteData& GetConfig() const override { return _current; }

  // Applies the cached document from the backend.
  Engine::Task<> Init();

  // Ends when the backend has answered, or can't be asked. Only the first call of a run fetches; after it the
  // backend is polled for changes for three minutes.
  Engine::Task<> TryUpdate();

  // Raised before every request.
  Engine::Signal<ConfigRequestData&> RequestedDataUpdate;

 private:
  bool Overwrite(std::string_view document);
  Engine::Task<> KeepUpdated();
  Engine::Task<bool> Fetch();

  Engine::Loop& _loop;
  Velmora::IRemoteSegmentationInitialization& _segmentation;
  const RemoteConnectionService& _connection;
  Velmora::HttpServiceProvider& _httpServiceProvider;
  Config::RemoteData _current;
  std::list<Config::RemoteData> _replaced;  // kept alive because readers may hold references into them
  bool _isAsked = false;
  Engine::Completion<> _firstAnswer;
  Engine::Connection _fetched;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
