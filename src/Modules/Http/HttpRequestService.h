#pragma once

#include <functional>
#include <stdexcept>

#include "Engine/Async/Task.h"
#include "Modules/Http/HttpRequest.h"

namespace Engine {
class Loop;
}

namespace Velmora {

enum class ErrorType { None, RequestParseError, RequestCanceled, NoResponseError, WebRequestError, Unknown };

template <class T>
struct HttpResponse {
  std::optional<T> response;  // none after an error, and for a record when the body was empty
  ErrorType errorType = ErrorType::None;
  std::string errorMessage = {};  // the server's error document, or what else went wrong
  std::string errorCode = {};     // the backend's error code; on the Android transport the HTTP status

  // The same outcome with another value.
  template <class Other>
  HttpResponse<Other> With(std::optional<Other> value) const {
    return {std::move(value), errorType, errorMessage, errorCode};
  }
};

// None for an empty text. Throws std::runtime_error for a text that is not a T.
template <class T>
std::optional<T> ParseResult(std::string_view text) {
  if (text.empty()) return std::nullopt;
  T record{};
  if (!FromJson(text, record)) throw std::runtime_error("The reply is not the JSON that was expected.");
  return record;
}

// Reads the body of a successful reply. It may be run on a worker, so it owns what it writes to.
using BodyParser = std::function<void(std::string_view body)>;

// For transports: gives the body to the parser and returns an empty text, or without a parser returns the
// body. A large body is parsed on a worker.
Engine::Task<std::string> ParseBody(Engine::Loop& loop, BodyParser parse, std::string body);

// The game's one way to the network. Failures are responses; destroying the task cancels the request.
class IHttpRequestService {
 public:
  virtual ~IHttpRequestService() = default;

  Engine::Task<HttpResponse<std::string>> Request(HttpRequest request) {
    return Send(std::move(request), {});
  }

  template <class T>
  Engine::Task<HttpResponse<T>> Request(HttpRequest request) {
    const auto record = std::make_shared<std::optional<T>>();
    const auto text = co_await Send(std::move(request),
                                    [record](std::string_view body) { *record = ParseResult<T>(body); });
    co_return text.With(std::move(*record));
  }

  // What both of the above come to. With a parser, the text of the response is empty.
  virtual Engine::Task<HttpResponse<std::string>> Send(HttpRequest request, BodyParser parse) = 0;
};

}  // namespace Velmora
