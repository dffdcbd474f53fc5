#pragma once

#include "Modules/Http/HttpClient.h"
#include "Modules/Http/HttpRequestService.h"
#include "Modules/Logging/ModuleLogger.h"

namespace Velmora {

// The transport over the game's own client. It retries connection errors, and only status 200 is a success.
class HttpService : public IHttpRequestService {
 public:
  HttpService(IHttpClient& client, Engine::Loop& loop, ModuleLogger logger)
      : _client(client), _loop(loop), _logger(logger) {}

  Engine::Task<HttpResponse<std::string>> Send(HttpRequest request, BodyParser parse) override;

 private:
  Engine::Task<WebReply> SendWithRetries(HttpRequest request);
  Engine::Task<WebReply> SendWebRequest(RequestParams request);
  Engine::Task<HttpResponse<std::string>> Read(WebReply reply, BodyParser parse);
  HttpResponse<std::string> Fail(ErrorType errorType, std::string message);

  IHttpClient& _client;
  Engine::Loop& _loop;
  ModuleLogger _logger;
};

}  // namespace Velmora
