/*
 * Registers the backend client together with a configuration made from the server that
 * LoadBuildServer returns.
 */
#include "Modules/Backend/AuthorizedHttpServiceInstaller.h"

#include "Engine/Loop/Loop.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Platform/BuildInfo.h"

namespace Velmora {

void AuthorizedHttpServiceInstaller::Install(ContainerBuilder& builder) {
  builder.Single<AuthorizedRequestBuilderConfiguration>([](Engine::Container&) {
    const BuildServer server = LoadBuildServer();
    auto configuration = std::make_unique<AuthorizedRequestBuilderConfiguration>();
    configuration->gameEndPoint = server.gameEndPoint;
    // With an empty address the list of environments stays empty, and AuthorizedRequestBuilder
    // then answers false from HasServer.
    if (!server.url.empty())
      configuration->environments = {{Environment::Production, server.url, server.secret}};
    return configuration;
  });
  builder.Single<AuthorizedRequestBuilder>();
  builder.Single<AuthorizedHttpRequestService>().As<IAuthorizedHttpRequestService>();
}

}  // namespace Velmora
