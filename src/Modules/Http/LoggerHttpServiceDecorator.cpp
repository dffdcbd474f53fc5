/*
 * Logs a request, passes it to the wrapped service and logs the outcome under the same number, so
 * that interleaved requests can be told apart. With a parser the returned text is empty, so the
 * body's size is measured by wrapping the parser.
 */
#include "Modules/Http/LoggerHttpServiceDecorator.h"

#include "Engine/Core/EnumName.h"

namespace Velmora {

Engine::Task<HttpResponse<std::string>> LoggerHttpServiceDecorator::Send(HttpRequest request,
                                                                         BodyParser parse) {
  const int number = _requestCount++;
  const std::string method = Engine::NameOf(request.requestParams.requestMethod);
  // Copied because the request is moved away before the outcome is logged.
  const std::string path = request.requestParams.path;
  _logger.Information("[{0}] Request {1} : {2}", number, method, path);
  _logger.Information("[{0}] With data : {1}", number, request.requestParams.content.size());

  // Shared, since the parser may be copied and run on a worker while this coroutine reads the size
  // afterwards.
  const auto parsedSize = std::make_shared<std::size_t>();
  const BodyParser measuring = [parse, parsedSize](std::string_view body) {
    *parsedSize = body.size();
    parse(body);
  };
  // A missing parser must stay missing: the inner service would take the wrapper for a real one
  // and return no text.
  auto response = co_await _httpRequestService->Send(std::move(request), parse ? measuring : nullptr);

  if (parse) _logger.Information("[{0}] Response {1} : {2}", number, method, path);
  constexpr const char* Failure = "[{0}] Response error : code {1} with message {2} path {3}";
  if (response.errorType == ErrorType::None) {
    _logger.Information("[{0}] Response data {1}", number, parse ? *parsedSize : response.response->size());
  } else if (response.errorType == ErrorType::RequestCanceled) {
    _logger.Warning(Failure, number, Engine::NameOf(response.errorType), response.errorMessage, path);
  } else {
    _logger.Error(Failure, number, Engine::NameOf(response.errorType), response.errorMessage, path);
  }
  co_return std::move(response);
}

}  // namespace Velmora
