/*
 * Defines what the local backend answers on each route, and the setters that choose the content. A
 * login stores a pair of tokens, against which Answer checks later requests, and sending the
 * configuration remembers its text for the later question whether it has changed. The handlers
 * take no lock themselves, because Handle holds the mutex while they run. The setters can be
 * called from other threads, so they lock it, SetAssets by way of SetRoute.
 */
#include "Engine/Core/Files.h"
#include "Engine/Core/Guid.h"
#include "Engine/Loop/Loop.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Modules/Ads/Floors/DynamicFloorApiService.h"
#include "Modules/Backend/ContentRecords.h"
#include "Modules/Backend/ResponseData.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsRequest.h"

namespace Tilvane {

namespace {

using Velmora::ToJson;

std::string HashOf(std::string_view text) { return Velmora::CustomMD5Encryptor::GetMD5Hash(text, ""); }

}  // namespace

void LocalBackend::AddRoutes() {
  const auto login = [this](const Call& call) { return IssueTokens(call); };
  SetRoute("api/secure/login/device", Access::Signed, login);
  SetRoute("api/secure/login/facebook", Access::Signed, login);
  SetRoute("api/secure/refresh-token", Access::Signed,
           [this](const Call& call) { return RefreshTokens(call); });
  SetRoute("api/health/ping", Access::Open, [this](const Call&) {
    return Data(R"({"microtime":)" + ToJson(_time.value_or(Engine::Loop::DeviceTime())) + "}");
  });
  SetRoute("api/configuration", Access::Player, [this](const Call&) { return SendConfigs(); });
  // Before the first configuration is sent, _sentConfigs has no value and differs from any text,
  // so the answer is true. After that it is true only while the current text differs from the one
  // sent; setting an equal text again is no change.
  SetRoute("api/configuration-change/check", Access::Player,
           [this](const Call&) { return Data(R"({"isChanged":)" + ToJson(_sentConfigs != _configs) + "}"); });
  SetRoute("api/localization", Access::Player, [this](const Call& call) { return SendContent(call); });
  SetRoute(Velmora::AnalyticsRoute, Access::Player, [](const Call& call) {
    Velmora::InHouseAnalyticsRequest request;
    // A request without events is refused just like one that cannot be read.
    const bool isValid = Velmora::FromJson(call.data, request) && !request.events.empty();
    return isValid ? Data("{}") : Error(422, Velmora::ServerErrorCode::ApiValidationException);
  });
  SetRoute("api/ads/floor", Access::Player,
           [](const Call&) { return Data(ToJson(Velmora::DynamicFloorResponse{"1.5", Engine::NewGuid()})); });
  SetRoute("api/gdpr/create", Access::Player, [](const Call&) { return Data(R"({"gdprStatus":0})"); });
}

// --- The session ---

LocalBackend::Reply LocalBackend::IssueTokens(const Call& call) {
  // The stored tokens stay as they are, so an earlier session remains valid, and a refresh under
  // this fault does not use up its token.
  if (FaultOf(call.route) == Fault::NoToken) return Data(R"({"accessToken":"","accounts":[{"userId":1}]})");
  // Both tokens are replaced together, so the previous access token is refused from here on. The
  // old ones stay in _issuedTokens for Secrets.
  _issuedTokens.push_back(_accessToken = Engine::NewGuid());
  _issuedTokens.push_back(_refreshToken = Engine::NewGuid());
  return Data(R"({"accessToken":")" + _accessToken + R"(","refreshToken":")" + _refreshToken +
              R"(","accounts":[{"userId":1}]})");
}

// A refresh token can be used once.
LocalBackend::Reply LocalBackend::RefreshTokens(const Call& call) {
  std::map<std::string, std::string> fields;
  Velmora::FromJson(call.data, fields);
  // If the field is missing, the map yields an empty text, which must not match the empty token
  // from before the first login.
  const bool isValid = !_refreshToken.empty() && fields["refresh_token"] == _refreshToken;
  return isValid ? IssueTokens(call) : Error(401, Velmora::ServerErrorCode::ApiSecurityException);
}

void LocalBackend::ExpireAccessToken() {
  const std::scoped_lock lock(_mutex);
  // The refresh token stays valid, so the client can get a new pair without another login.
  _accessToken.clear();
}

// --- Time, configuration and levels ---

void LocalBackend::SetTime(double unixSeconds) {
  const std::scoped_lock lock(_mutex);
  _time = unixSeconds;
}

void LocalBackend::SetConfigs(std::string json) {
  const std::scoped_lock lock(_mutex);
  _configs = std::move(json);
}

LocalBackend::Reply LocalBackend::SendConfigs() {
  // Counts as sent once the reply is made, even if Handle then cuts it in half.
  _sentConfigs = _configs;
  // The text is inserted unquoted, so it has to be JSON already. The hash covers exactly these
  // characters, so a change of spacing alone gives another hash.
  return Data(R"({"configs":)" + _configs + R"(,"user":{"id":1},"abTests":[],"parameterGroups":[],)" +
              R"("configHash":")" + HashOf(_configs) + "\"}");
}

void LocalBackend::SetLevels(const std::string& contentKey, std::string library, std::string map) {
  const std::scoped_lock lock(_mutex);
  _libraries[contentKey] = std::move(library);
  _maps[contentKey] = std::move(map);
}

void LocalBackend::SetAssets(const std::filesystem::path& folder) {
  namespace fs = std::filesystem;
  for (const fs::path& file : fs::recursive_directory_iterator(folder)) {
    if (!fs::is_regular_file(file)) continue;
    // The path is copied, since the reference belongs to an entry that changes with each step.
    // Files present now get a route, such as levels/a.bin for that file below the folder, but
    // their bytes are read at each request. A file that has become unreadable is served as an
    // empty body with status 200.
    SetRoute(fs::relative(file, folder).string(), Access::Open, [file](const Call&) {
      return Reply{.body = Engine::ReadFile(file).value_or(""), .contentType = "application/octet-stream"};
    });
  }
}

// Sends no text that the device has already.
LocalBackend::Reply LocalBackend::SendContent(const Call& call) const {
  const auto answer = [](const auto& texts,
                         const Velmora::RequestContentInfo& wanted) -> Velmora::ResponseContentInfo {
    const auto found = texts.find(wanted.contentKey);
    // For an unknown key the device gets its own hash back, as if its text were current.
    if (found == texts.end()) return {wanted.hash, ""};
    const std::string hash = HashOf(found->second);
    // If the stored text hashes to B, a device that sends A gets B and the text, and one that
    // sends B gets B and no text. Library and map are decided separately.
    return {hash, hash == wanted.hash ? "" : found->second};
  };
  Velmora::RequestContentData request;
  if (!Velmora::FromJson(call.data, request))
    return Error(422, Velmora::ServerErrorCode::ApiValidationException);
  return Data(
      ToJson(Velmora::ResponseContentData{answer(_libraries, request.library), answer(_maps, request.map)}));
}

}  // namespace Tilvane
