/*
 * Plays the game's backend, or spoils its answers on request. A request reaches Handle on a server
 * thread, which checks the signature, records the call and acts on the current fault; without one,
 * Answer finds the route, checks access and runs its handler. One recursive mutex guards this
 * state and stays locked while a handler runs, so a handler must not wait for another request.
 */
#include "Features/Shell/Developer/LocalBackend.h"

#include "Engine/Core/Guid.h"
#include "Modules/Backend/ResponseData.h"

namespace Tilvane {

namespace {

namespace Code = Velmora::ServerErrorCode;

constexpr const char* GameEndPoint = "tilvane";
constexpr std::string_view RoutePrefix = "/tilvane/";

}  // namespace

LocalBackend::Reply LocalBackend::Data(const std::string& json) {
  return {.body = R"({"data":)" + json + R"(,"error":null,"sig":"","success":true})"};
}

LocalBackend::Reply LocalBackend::Error(int status, const std::string& code) {
  return {status,
          Velmora::ToJson(Velmora::ResponseData<int>{.error = {.message = "Refused.", .code = code}})};
}

LocalBackend::LocalBackend()
    : _secret(Engine::NewGuid()), _server([this](const auto& request) { return Handle(request); }) {
  _configuration = {{{Velmora::Environment::Production, _server.Url(), _secret}}, GameEndPoint};
  AddRoutes();
}

// The fault has to change before the server closes: closing waits for running handlers, and one
// that is held by Silent returns only after such a change.
LocalBackend::~LocalBackend() { Misbehave(Fault::Refusing); }

std::string LocalBackend::UrlOf(const std::string& route) const {
  return _server.Url().append(RoutePrefix) + route;
}

void LocalBackend::SetRoute(const std::string& route, Access access,
                            std::function<Reply(const Call&)> handler) {
  const std::scoped_lock lock(_mutex);
  _routes[route] = {access, std::move(handler)};
}

void LocalBackend::Misbehave(Fault fault, std::string route) {
  {
    // Released before the server closes, since the handlers that Close waits for need this mutex
    // to finish.
    const std::scoped_lock lock(_mutex);
    _fault = fault;
    _faultyRoute = std::move(route);
  }
  _faultChanged.notify_all();
  fault == Fault::Refusing ? _server.Close() : _server.Open();
}

LocalBackend::Fault LocalBackend::FaultOf(const std::string& route) const {
  const std::scoped_lock lock(_mutex);
  return _faultyRoute.empty() || _faultyRoute == route ? _fault : Fault::None;
}

std::vector<LocalBackend::Call> LocalBackend::Calls(const std::string& route) const {
  const std::scoped_lock lock(_mutex);
  std::vector<Call> calls = _calls;
  std::erase_if(calls, [&](const Call& call) { return !route.empty() && call.route != route; });
  return calls;
}

std::vector<std::string> LocalBackend::Secrets() const {
  const std::scoped_lock lock(_mutex);
  std::vector<std::string> secrets = _issuedTokens;
  secrets.push_back(_secret);
  return secrets;
}

LocalBackend::Reply LocalBackend::Handle(const LocalHttpServer::Request& request) {
  Call call{request, request.path, {}, SignedData(request.body)};
  if (call.route.starts_with(RoutePrefix)) call.route.erase(0, RoutePrefix.size());
  if (call.headers.contains("x-api-key")) call.accessToken = call.headers["x-api-key"];

  std::unique_lock lock(_mutex);
  _calls.push_back(call);
  switch (FaultOf(call.route)) {
    case Fault::Silent:
      // The wait releases the mutex, so other requests and Misbehave can go on. It unlocks one
      // level only, which is enough because this thread has locked it once.
      _faultChanged.wait(lock, [&] { return FaultOf(call.route) != Fault::Silent; });
      return {504, "Gateway Timeout", "text/plain"};
    case Fault::ServerError: return Error(500, Code::Undefined);
    case Fault::WebPage:
      return {200, "<html><body>Welcome! Log in to use our Wi-Fi.</body></html>", "text/html"};
    // The route still runs in full, so a login replaces the tokens although its reply is cut. A
    // body of 41 bytes keeps 20.
    case Fault::HalfJson: {
      Reply reply = Answer(call);
      reply.body.resize(reply.body.size() / 2);
      return reply;
    }
    // NoToken comes here as well, because IssueTokens deals with it, and so does Refusing for a
    // request that was already under way.
    default: {
      Reply reply = Answer(call);
      if (_tamper) _tamper(call, reply);
      return reply;
    }
  }
}

void LocalBackend::Tamper(std::function<void(const Call&, Reply&)> change) {
  const std::scoped_lock lock(_mutex);
  _tamper = std::move(change);
}

LocalBackend::Reply LocalBackend::Answer(const Call& call) {
  if (!_routes.contains(call.route)) return Error(404, Code::Undefined);
  // A copy, so a handler that replaces its own route is not destroyed while it runs.
  const auto [access, handler] = _routes[call.route];
  // A GET needs no signature here, so on a Player route only its token is checked.
  const bool isSigned = call.method == "GET" || !call.data.empty();
  if (access != Access::Open && !isSigned) return Error(400, Code::ApiSigException);
  // After ExpireAccessToken or before the first login the token is empty, and a request without a
  // token would match it.
  const bool isPlayer = !_accessToken.empty() && call.accessToken == _accessToken;
  if (access == Access::Player && !isPlayer) return Error(401, Code::ApiJwtException);
  return handler(call);
}

// Cut out of the body rather than parsed: the signature is over these very characters.
std::string LocalBackend::SignedData(std::string_view body) const {
  constexpr std::string_view Head = R"({"request_data":)", Middle = R"(,"sig":")";
  // Searched from the end, since the data may contain the same characters. In
  // {"request_data":{"a":1},"sig":"..."} it is found at 23, so the data are the 7 characters from
  // 16 on.
  const auto middle = body.rfind(Middle);
  if (!body.starts_with(Head) || middle == std::string_view::npos) return {};
  const std::string_view data = body.substr(Head.size(), middle - Head.size());
  const bool isRight =
      body.substr(middle + Middle.size()) == Velmora::CustomMD5Encryptor::GetMD5Hash(data, _secret) + "\"}";
  return isRight ? std::string(data) : "";
}

}  // namespace Tilvane
