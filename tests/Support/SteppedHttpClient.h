#pragma once

#include "Engine/Loop/Loop.h"
#include "Modules/Http/CurlHttpClient.h"

namespace Tilvane {

class LocalBackend;

// The real client for a game whose frames run much faster than real time. The game's clock stands still while
// the local backend answers, so every reply comes in the next frame and runs are repeatable. Only a silent
// backend is not waited for: such a request times out by the game's clock.
class SteppedHttpClient : public Velmora::IHttpClient {
 public:
  SteppedHttpClient(Engine::Loop& loop, const LocalBackend& backend) : _loop(loop), _backend(backend) {}

  Engine::Task<Velmora::WebReply> Send(Velmora::RequestParams request) override;

 private:
  bool MeetsSilence(const std::string& url) const;

  Engine::Loop& _loop;
  const LocalBackend& _backend;
  Engine::Loop _waitingLoop;
  Velmora::CurlHttpClient _waitingClient{_waitingLoop}, _client{_loop};
};

}  // namespace Tilvane
