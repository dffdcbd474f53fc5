#pragma once

#include <optional>
#include <string>

#include "Engine/Async/Task.h"
#include "Modules/Records/Codec.h"

namespace Velmora {

enum class ErrorType { None, RequestParseError, RequestCanceled, NoResponseError, WebRequestError, Unknown };

template <class T>
struct HttpResponse {
  std::optional<T> response;  // none after an error
  ErrorType errorType = ErrorType::None;
  std::string errorMessage = {};
};

// Sends requests to the game's backend as the logged-in player.
class IAuthorizedHttpRequestService {
 public:
  virtual ~IAuthorizedHttpRequestService() = default;

  // Sends a record and returns the reply: Request<Answer>("api/localization", question, 120).
  template <class T>
  Engine::Task<HttpResponse<T>> Request(std::string route, const auto& content, int timeoutSeconds = 5) {
    return Read<T>(Post(std::move(route), ToJson(content), timeoutSeconds));
  }

 private:
  // Adds the player's credentials and returns the reply's payload.
  virtual Engine::Task<HttpResponse<std::string>> Post(std::string route, std::string content,
                                                       int timeoutSeconds) = 0;

  template <class T>
  static Engine::Task<HttpResponse<T>> Read(Engine::Task<HttpResponse<std::string>> answer) {
    const HttpResponse<std::string> text = co_await std::move(answer);
    if (!text.response) co_return {{}, text.errorType, text.errorMessage};
    T record;
    if (!FromJson(*text.response, record)) co_return {{}, ErrorType::RequestParseError, "It is no JSON."};
    co_return {std::move(record)};
  }
};

// For a game without a backend.
class NoAuthorizedHttpRequestService : public IAuthorizedHttpRequestService {
  Engine::Task<HttpResponse<std::string>> Post(std::string, std::string, int) override {
    co_return {{}, ErrorType::Unknown, "Not authorized user"};
  }
};

}  // namespace Velmora
