#pragma once

#include <memory>

#include "Modules/Http/HttpClient.h"

namespace Engine {
class Loop;
}

namespace Velmora {

// Sends requests side by side on one thread, so that no handshake or download holds up a frame. The first
// request starts the thread and loads libcurl there. Time-outs go by the loop's real time. Redirects are
// followed on the same scheme, host and port only.
class CurlHttpClient : public IHttpClient {
 public:
  explicit CurlHttpClient(Engine::Loop& loop);
  ~CurlHttpClient() override;

  Engine::Task<WebReply> Send(RequestParams request) override;

 private:
  class Network;

  Engine::Loop& _loop;
  std::shared_ptr<Network> _network;
};

}  // namespace Velmora
