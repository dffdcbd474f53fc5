/*
 * Sends a request on a private loop and holds the calling thread until it is answered, so the
 * game's loop doesn't advance meanwhile.
 */
#include "Support/SteppedHttpClient.h"

#include <thread>

#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Features/Shell/Developer/LocalBackend.h"

namespace Tilvane {

namespace {

// Errors go into the completion too; otherwise the wait in Send wouldn't end. They surface there
// when the reply is awaited.
Engine::Task<> Keep(Engine::Task<Velmora::WebReply> exchange, Engine::Completion<Velmora::WebReply> reply) {
  try {
    reply.Set(co_await std::move(exchange));
  } catch (...) {
    reply.Fail(std::current_exception());
  }
}

}  // namespace

Engine::Task<Velmora::WebReply> SteppedHttpClient::Send(Velmora::RequestParams request) {
  if (MeetsSilence(request.path)) co_return co_await _client.Send(std::move(request));
  request.timeout = 60;  // a busy machine must not fail the test
  const Engine::Completion<Velmora::WebReply> reply;
  Engine::TaskScope exchange;
  exchange.Start(Keep(_waitingClient.Send(std::move(request)), reply));
  while (!reply.IsDone()) {
    // Sleeping at least as long as the frame lasts keeps the private clock from outrunning real
    // time.
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    _waitingLoop.RunFrame(0.001);
  }
  co_await _loop.NextFrame();
  co_return co_await reply.Wait();
}

bool SteppedHttpClient::MeetsSilence(const std::string& url) const {
  const std::string root = _backend.UrlOf("");
  if (!url.starts_with(root)) return false;
  // Drops the query and the root: root + "levels?page=2" becomes "levels".
  const std::string route = url.substr(0, url.find('?')).substr(root.size());
  return _backend.FaultOf(route) == LocalBackend::Fault::Silent;
}

}  // namespace Tilvane
