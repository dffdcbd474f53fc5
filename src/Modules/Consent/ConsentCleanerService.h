#pragma once

#include "Engine/Async/Task.h"
#include "Modules/Di/Installer.h"

namespace Engine {
class Loop;
}

namespace Velmora {

class AuthorizedRequestBuilder;
class IAuthorizedHttpRequestService;
class ILogger;

enum class GdprStatus { Pending, InProgress, Completed, Canceled };

// Asks the backend to delete the player's personal data. It deletes nothing on the device.
class ConsentCleanerService {
 public:
  static constexpr double TimeLimitSeconds = 10;

  ConsentCleanerService(IAuthorizedHttpRequestService& requestService,
                        const AuthorizedRequestBuilder& requestBuilder, Engine::Loop& loop, ILogger& logger)
      : _requestService(requestService), _requestBuilder(requestBuilder), _loop(loop), _logger(logger) {}

  // Ends within the time limit whatever happens, so the game can await it before it quits. Every failure is
  // logged and gives Canceled.
  Engine::Task<GdprStatus> CleanGdprData();

 private:
  IAuthorizedHttpRequestService& _requestService;
  const AuthorizedRequestBuilder& _requestBuilder;
  Engine::Loop& _loop;
  ILogger& _logger;
};

class VelmoraConsentCleanerInstaller : public Installer<VelmoraConsentCleanerInstaller> {
  void InternalInstall(ContainerBuilder& builder) override;
};

}  // namespace Velmora
