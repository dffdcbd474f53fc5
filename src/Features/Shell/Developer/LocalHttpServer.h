#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
}

namespace Tilvane {

// An HTTP server on a free port of 127.0.0.1. It compresses JSON for clients that accept gzip.
class LocalHttpServer {
 public:
  struct Request {
    std::string method;                          // "POST"
    std::string path, query;                     // "/game/api/health/ping", "ts=17"
    std::map<std::string, std::string> headers;  // names in lower case; those without a value are missing
    std::string body;
  };
  // The last two announce the whole body and send its first half.
  enum class Transfer { Whole, BreaksOff, Stalls };
  struct Reply {
    int status = 200;
    std::string body = {};
    std::string contentType = "application/json";
    std::map<std::string, std::string> headers = {};
    Transfer transfer = Transfer::Whole;
  };

  enum class Security { None, SelfSignedCertificate };

  // The handler is called on several threads at once.
  explicit LocalHttpServer(std::function<Reply(const Request&)> handler, Security security = Security::None);
  ~LocalHttpServer();

  std::string Url() const;  // "http://127.0.0.1:40123"

  // While it is closed, connections are refused. Closing waits for the handlers that are running.
  void Open();
  void Close();

 private:
  std::function<Reply(const Request&)> _handler;
  Security _security;
  int _port = 0;
  std::unique_ptr<httplib::Server> _server;
  std::thread _listening;
};

}  // namespace Tilvane
