#pragma once

#include "Modules/Http/HttpRequestService.h"
#include "Modules/Logging/Logger.h"

namespace Velmora {

// Numbers the requests and logs their addresses, sizes and outcomes. It logs no header and no successful
// body.
class LoggerHttpServiceDecorator : public IHttpRequestService {
 public:
  LoggerHttpServiceDecorator(std::unique_ptr<IHttpRequestService> httpRequestService, ILogger& logger)
      : _httpRequestService(std::move(httpRequestService)), _logger(logger) {}

  Engine::Task<HttpResponse<std::string>> Send(HttpRequest request, BodyParser parse) override;

 private:
  std::unique_ptr<IHttpRequestService> _httpRequestService;
  ILogger& _logger;
  int _requestCount = 0;
};

}  // namespace Velmora
