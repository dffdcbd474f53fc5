/*
 * Sends backend calls with the player's current access token and renews that token when the
 * backend refuses it. Send waits for a refresh in progress, sends the request and passes a failure
 * to HandleError, which decides whether the call ends or is sent once more. Refreshes go through
 * the one _refreshTokenTask, so calls refused together share its result. A refresh either stores
 * new tokens or returns an error, and calls SetRefused when the backend's code is a refusal.
 */
#include "Modules/Backend/AuthorizedHttpRequestService.h"

namespace Velmora {

namespace {

constexpr const char* RefreshTokenRoute = "api/secure/refresh-token";

struct RefreshTokenRequestData : AuthorizedRequest {
  std::string refreshToken;
  void Fields(auto& field) { field("refresh_token", refreshToken); }
};

struct RefreshTokenResponseData {
  std::string accessToken, refreshToken;
  RECORD_FIELDS(accessToken, refreshToken)
};

struct ErrorDocument {
  ResponseError error;
  RECORD_FIELDS(error)
};

// Throws when the server's error document is no envelope.
std::string DetectErrorCode(ErrorType errorType, const std::string& errorMessage) {
  if (errorType != ErrorType::WebRequestError) return {};
  const auto document = ParseResult<ErrorDocument>(errorMessage);
  return document ? document->error.code : "";
}

// Whether the backend refuses to renew the tokens. A failure without a code of its own, or for too many
// requests, may pass.
bool IsRefusal(const std::string& code) {
  return !code.empty() && code != ServerErrorCode::Undefined &&
         code != ServerErrorCode::ApiRateLimitException;
}

}  // namespace

Engine::Task<HttpResponse<std::string>> AuthorizedHttpRequestService::Send(BuildRequest buildRequest,
                                                                           BodyParser parse) {
  if (!_userService.IsAuthorized()) co_return NotAuthorizedUser();
  if (_refreshTokenTask.IsRunning()) {
    // A call sent now would carry the token that is being replaced, so it waits, and ends with the
    // refresh's error if there is one.
    const ErrorInfo refresh = co_await _refreshTokenTask.StartOrJoin(RefreshToken());
    if (refresh.type != ErrorType::None) co_return refresh.ToResponse();
  }

  // Copied before the wait, since another call may renew the token while this one is under way.
  const std::string sentToken = _userService.Token().accessToken;
  auto response = co_await _httpRequestService.Send(WithCurrentToken(buildRequest()), parse);
  if (response.errorType == ErrorType::None) {
    response.errorCode.clear();
    co_return std::move(response);
  }

  const ErrorInfo error = co_await HandleError(std::move(response), sentToken);
  if (error.type != ErrorType::None) co_return error.ToResponse();
  // This result is final: a second refusal goes back to the caller and starts no further refresh.
  co_return co_await _httpRequestService.Send(WithCurrentToken(buildRequest()), parse);
}

HttpRequest AuthorizedHttpRequestService::WithCurrentToken(HttpRequest request) const {
  std::vector<Header>& headers = request.requestParams.header;
  auto apiKey = std::ranges::find(headers, HeaderApiKey, &Header::key);
  // A request built without the header gets it here, so the assignment below has an entry to write
  // to.
  if (apiKey == headers.end()) apiKey = headers.insert(headers.begin(), {HeaderApiKey, {}});
  apiKey->value = _userService.Token().accessToken;
  return request;
}

auto AuthorizedHttpRequestService::HandleError(HttpResponse<std::string> failure, std::string sentToken)
    -> Engine::Task<ErrorInfo> {
  std::string code;
  try {
    code = DetectErrorCode(failure.errorType, failure.errorMessage);
  } catch (const std::exception& error) {
    co_return {failure.errorType, ServerErrorCode::Undefined, error.what()};
  }
  // Another call's refresh may have ended the session meanwhile.
  if (code != ServerErrorCode::ApiJwtException || !_userService.IsAuthorized())
    co_return {failure.errorType, code, failure.errorMessage};
  // Say two calls are sent with token A and the first refusal leads to token B. When the second
  // refusal arrives after that, A differs from B and no refresh is running, so the call is just
  // sent again with B.
  const bool isRenewedAlready = sentToken != _userService.Token().accessToken;
  if (isRenewedAlready && !_refreshTokenTask.IsRunning()) co_return {};
  co_return co_await _refreshTokenTask.StartOrJoin(RefreshToken());
}

// Uses _httpRequestService directly, because Send would wait for this very refresh.
auto AuthorizedHttpRequestService::RefreshToken() -> Engine::Task<ErrorInfo> {
  try {
    AuthorizedHttpRequestData<RefreshTokenRequestData> request(_userService.Token().accessToken);
    request.AddRoute(RefreshTokenRoute).AddContent({{}, _userService.Token().refreshToken});
    const auto reply = co_await _httpRequestService.Request<ResponseData<RefreshTokenResponseData>>(
        _requestBuilder.Build(std::move(request)));
    if (reply.errorType != ErrorType::None) {
      // DetectErrorCode throws on an unreadable document; the catch below then returns an error
      // without calling SetRefused, so the session is kept, as it is after a rate limit.
      if (IsRefusal(DetectErrorCode(reply.errorType, reply.errorMessage))) _userUpdateService.SetRefused();
      co_return {reply.errorType, reply.errorCode, reply.errorMessage};
    }
    const auto tokens = reply.response ? reply.response->data : std::nullopt;
    if (!tokens || tokens->accessToken.empty()) throw std::runtime_error("The reply has no access token.");
    // Stored before the task completes, so the calls that wait for it read the new token.
    _userUpdateService.UpdateToken({tokens->accessToken, tokens->refreshToken});
    co_return {};
  } catch (const std::exception& error) {
    co_return {ErrorType::WebRequestError, ServerErrorCode::Undefined, error.what()};
  }
}

}  // namespace Velmora
