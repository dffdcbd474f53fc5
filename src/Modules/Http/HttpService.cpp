/*
 * Sends a request through the client, repeats it while no connection is found, and turns the final
 * reply into a response with either the body or an error. Send drives the chain: SendWithRetries
 * yields one WebReply, then Read judges it and passes the body to ParseBody. Standard exceptions
 * thrown along the way end in Send, which answers them with an error response.
 */
#include "Modules/Http/HttpService.h"

#include "Engine/Core/EnumName.h"
#include "Engine/Loop/Loop.h"

namespace Velmora {

namespace {
constexpr const char* LogTag = "[HttpService]";
}

Engine::Task<HttpResponse<std::string>> HttpService::Send(HttpRequest request, BodyParser parse) {
  _logger.Information("{0} Request path: {1}", LogTag, request.requestParams.path);
  // Noted before parse is moved into Read, because the error handler below still needs to know
  // whether there was a parser.
  const bool isParsed = static_cast<bool>(parse);
  try {
    co_return co_await Read(co_await SendWithRetries(std::move(request)), std::move(parse));
  } catch (const Engine::Cancelled& cancelled) {
    co_return Fail(ErrorType::RequestCanceled, cancelled.what());
  } catch (const std::exception& error) {
    _logger.Error(isParsed ? "{0} Exit from request flow with message: {1}"
                           : "{0} Exit from request flow with message {1}",
                  LogTag, error.what());
    co_return {{}, ErrorType::Unknown, error.what()};
  }
}

Engine::Task<WebReply> HttpService::SendWithRetries(HttpRequest request) {
  for (int retries = 0;; ++retries) {
    WebReply reply = co_await SendWebRequest(request.requestParams);
    if (reply.result == WebResult::Success) {
      _logger.Information("{0} Response code: {1}", LogTag, reply.status);
      // Another 2xx status, such as 204, is a Success to the client but does not return here. It
      // gets no delay below, so it leaves the loop without a retry, and Read reports it as a
      // WebRequestError.
      if (reply.status == 200) co_return std::move(reply);
    }
    // With delays of 3000, 10000 and 20000, retries 0, 1 and 2 each get a delay and 3 gets none,
    // which makes four attempts at most.
    const auto delay = reply.result == WebResult::ConnectionError
                           ? request.retryService->RetryAvailable(retries)
                           : std::nullopt;
    if (!delay) {
      _logger.Warning("{0} Retry is not available. Retry Count: {1}", LogTag, retries);
      co_return std::move(reply);
    }
    co_await _loop.GameTime().Delay(*delay / 1000.0);
    _logger.Warning("{0} Start retry attempt with count: {1}", LogTag, retries + 1);
    request.retryService->OnRetry();
  }
}

Engine::Task<WebReply> HttpService::SendWebRequest(RequestParams request) {
  // The parameters were copied for this attempt, so repeated tries do not pile up this header.
  if (request.requestMethod == RequestMethod::Get) request.header.push_back({"Upgrade", "h2c"});
  return _client.Send(std::move(request));
}

Engine::Task<HttpResponse<std::string>> HttpService::Read(WebReply reply, BodyParser parse) {
  if (reply.result != WebResult::Success) {
    _logger.Error("{0} Exit from request flow with \n error {1} \n response code {2} \n message {3}", LogTag,
                  reply.error, reply.status, Engine::NameOf(reply.result));
    // The reply's body becomes the error message; the client's own description goes to the log
    // only.
    co_return {{}, ErrorType::WebRequestError, std::move(reply.body)};
  }
  if (reply.status != 200) {
    const std::string error = reply.error.empty() ? Engine::NameOf(reply.result) : reply.error;
    _logger.Error("{0} Exit from request flow with error: {1}", LogTag, error);
    co_return {{}, ErrorType::WebRequestError, error};
  }
  if (parse && !reply.error.empty()) {
    _logger.Error("{0} Response failed with error: {1}", LogTag, reply.error);
    co_return Fail(ErrorType::RequestParseError, reply.error);
  }
  _logger.Information(
      parse && reply.body.empty() ? "{0} Response without server data" : "{0} Response server data: {1}",
      LogTag, reply.body.size());
  // A parser that throws, for instance on malformed JSON, is caught in Send and reported as
  // Unknown, not as RequestParseError.
  co_return {co_await ParseBody(_loop, std::move(parse), std::move(reply.body))};
}

HttpResponse<std::string> HttpService::Fail(ErrorType errorType, std::string message) {
  _logger.Error("{0} Exit from request flow with \n error type {1} \n message {2}", LogTag,
                Engine::NameOf(errorType), message);
  return {{}, errorType, std::move(message)};
}

}  // namespace Velmora
