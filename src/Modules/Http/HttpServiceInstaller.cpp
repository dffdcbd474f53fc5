/*
 * Registers the HTTP client, the downloader, the request builder and the request service. The
 * service comes from a factory that picks a transport by the installer's settings and, with
 * verbose logging on, wraps it in a logging decorator, so users see the same interface either way.
 */
#include "Modules/Http/HttpServiceInstaller.h"

#include "Engine/Loop/Loop.h"
#include "Modules/Http/AndroidHttpService.h"
#include "Modules/Http/CurlHttpClient.h"
#include "Modules/Http/Downloader.h"
#include "Modules/Http/HttpService.h"
#include "Modules/Http/LoggerHttpServiceDecorator.h"

namespace Velmora {

namespace {

std::unique_ptr<IHttpRequestService> CreateTransport(Engine::Container& services,
                                                     const HttpServiceInstaller& settings) {
  auto& loop = services.Get<Engine::Loop>();
  // IHttpSender is requested only past this branch, so a build without one works while the flag is
  // set.
  if (settings.forceUsingEngineHttpService) {
    return std::make_unique<HttpService>(services.Get<IHttpClient>(), loop,
                                         ModuleLogger(settings.verboseLoggingEnabled));
  }
  return std::make_unique<AndroidHttpService>(services.Create<IHttpSender>(), loop, LogManager::GetLogger());
}

}  // namespace

void HttpServiceInstaller::Install(ContainerBuilder& builder) {
  builder.Single<CurlHttpClient>().As<IHttpClient>();
  builder.Single<Downloader>();
  builder.Single<DefaultRequestBuilder>();
  // The factory holds its own copy of the settings and so does not depend on the installer's
  // lifetime.
  builder.Single<IHttpRequestService>(
      [settings = *this](Engine::Container& services) -> std::unique_ptr<IHttpRequestService> {
        auto transport = CreateTransport(services, settings);
        if (!settings.verboseLoggingEnabled) return transport;
        return std::make_unique<LoggerHttpServiceDecorator>(std::move(transport), LogManager::GetLogger());
      });
}

}  // namespace Velmora
