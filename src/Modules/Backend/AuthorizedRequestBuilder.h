#pragma once

#include "Modules/Backend/AuthorizedRequest.h"

namespace Engine {
class Loop;
}

namespace Velmora {

enum class Environment { Development, Production };

struct EnvironmentConfiguration {
  Environment environment;
  std::string serverUrl;  // without a slash at its end
  std::string secret;     // signs requests; never sent, saved or logged
};

// Only the first Production entry is used. Without one the game has no server.
struct AuthorizedRequestBuilderConfiguration {
  std::vector<EnvironmentConfiguration> environments;
  std::string gameEndPoint;
};

namespace CustomMD5Encryptor {
// The MD5 of the key followed by the data, in lower-case hexadecimal digits.
std::string GetMD5Hash(std::string_view data, std::string_view secretKey);
}  // namespace CustomMD5Encryptor

// Percent-encodes a value for the query of an address. A space becomes "%20".
std::string EscapeUrl(std::string_view text);

// Turns the description of a backend call into a request with a fresh time stamp and signature.
class AuthorizedRequestBuilder {
 public:
  AuthorizedRequestBuilder(const AuthorizedRequestBuilderConfiguration& configuration, Engine::Loop& loop);

  // Without a server a request has no address and fails at once. Whoever would try again asks this first.
  bool HasServer() const { return _actualConfiguration.has_value(); }

  template <class TContent>
  HttpRequest Build(AuthorizedHttpRequestData<TContent> data) const {
    std::string body;
    if (data.content) {
      data.content->ts = GenerateTs();
      if (data.requestMethod == RequestMethod::Get) {
        data.route += "?ts=" + data.content->ts;
      } else {
        body = Envelope(ToJson(Stamped<TContent>{*data.content}));
      }
    }
    return {{AddressOf(data.route), std::move(body), data.timeoutSeconds, data.requestMethod, data.header},
            data.retryService};
  }

 private:
  template <class TContent>
  struct Stamped {
    TContent& content;
    void Fields(auto& field) {
      field("ts", content.ts);
      content.Fields(field);
    }
  };

  std::string GenerateTs() const;
  std::string AddressOf(const std::string& route) const;
  std::string Envelope(const std::string& json) const;

  Engine::Loop& _loop;
  std::string _gameEndPoint;
  std::optional<EnvironmentConfiguration> _actualConfiguration;
};

}  // namespace Velmora
