#pragma once

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <optional>
#include <vector>

#include "Features/Shell/Developer/LocalHttpServer.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"

namespace Tilvane {

// The game's backend on this machine, for tests and for "./play --developer --backend". It checks signatures
// and tokens, and misbehaves on request. Its own routes are in LocalBackendRoutes.cpp.
class LocalBackend {
 public:
  using Reply = LocalHttpServer::Reply;

  struct Call : LocalHttpServer::Request {
    std::string route;        // "api/configuration"
    std::string accessToken;  // the header X-API-KEY
    std::string data;         // the JSON that was signed; empty if the signature is missing or wrong
  };

  enum class Access {
    Open,    // nothing is checked
    Signed,  // needs a signature
    Player,  // needs a signature and the current access token
  };

  enum class Fault {
    None,
    Silent,       // takes the request and does not answer
    Refusing,     // refuses connections, whatever the route
    ServerError,  // status 500
    WebPage,      // status 200 with a hotel's login page
    HalfJson,     // status 200 with the first half of the reply
    NoToken,      // logins and refreshes succeed without an access token
  };

  // Replies in the backend's envelope.
  static Reply Data(const std::string& json);
  static Reply Error(int status, const std::string& code);

  LocalBackend();
  ~LocalBackend();

  // What the game needs to talk to it. The secret is random.
  Velmora::AuthorizedRequestBuilderConfiguration& Configuration() { return _configuration; }
  std::string UrlOf(const std::string& route) const;

  // Adds or replaces a route. Handlers run one at a time on the server's threads, and may call the backend.
  void SetRoute(const std::string& route, Access access, std::function<Reply(const Call&)> handler);

  // --- What it serves ---
  void SetConfigs(std::string json);  // the part of the configuration that it overrides
  void SetLevels(const std::string& contentKey, std::string library, std::string map);
  void SetTime(double unixSeconds);  // stands still from then on
  // What the asset host has: the folder's files, each at its path below UrlOf("").
  void SetAssets(const std::filesystem::path& folder);

  // --- Misbehaving ---
  void Misbehave(Fault fault, std::string route = {});  // on one route, or on all; Fault::None recovers
  Fault FaultOf(const std::string& route) const;
  void ExpireAccessToken();
  void Tamper(std::function<void(const Call&, Reply&)> change);  // with every reply that has no fault

  // --- What has happened ---
  std::vector<Call> Calls(const std::string& route = {}) const;  // to one route, or to all
  std::vector<std::string> Secrets() const;                      // the secret and every token that was issued

 private:
  struct Route {
    Access access;
    std::function<Reply(const Call&)> handler;
  };

  Reply Handle(const LocalHttpServer::Request& request);
  Reply Answer(const Call& call);
  std::string SignedData(std::string_view body) const;

  void AddRoutes();
  Reply IssueTokens(const Call& call);
  Reply RefreshTokens(const Call& call);
  Reply SendConfigs();
  Reply SendContent(const Call& call) const;

  mutable std::recursive_mutex _mutex;
  std::condition_variable_any _faultChanged;
  const std::string _secret;
  std::map<std::string, Route> _routes;
  Fault _fault = Fault::None;
  std::string _faultyRoute;
  std::function<void(const Call&, Reply&)> _tamper;
  std::vector<Call> _calls;

  std::string _accessToken, _refreshToken;  // of its one player
  std::vector<std::string> _issuedTokens;
  std::string _configs = "{}";
  std::optional<std::string> _sentConfigs;
  std::map<std::string, std::string> _libraries, _maps;
  std::optional<double> _time;

  Velmora::AuthorizedRequestBuilderConfiguration _configuration;
  LocalHttpServer _server;  // last, since its threads use all of the above
};

}  // namespace Tilvane
