/*
 * Runs HTTP requests on one network thread with a libcurl multi handle, while the calling tasks
 * wait on the loop. Send puts an Exchange into _waiting and wakes the thread, which builds a
 * CurlTransfer from it, drives it and hands back the reply through the same Exchange. Given up
 * requests go the same way: Send sets isAbandoned and the thread drops the transfer. Reply and
 * failure have no lock of their own, so they must be written before isDone is set and read after
 * it.
 */
#include "Modules/Http/CurlHttpClient.h"

#include <atomic>
#include <list>
#include <mutex>
#include <thread>

#include "Engine/Loop/Loop.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Http/CurlTransfer.h"

namespace Velmora {

namespace {

// What the two threads share of one request. The reply and the failure may be read once isDone is set.
struct Exchange {
  // The network thread moves this into the transfer, so Send must not touch it after Add.
  RequestParams request;
  WebReply reply;
  std::exception_ptr failure;
  std::atomic<bool> isDone = false, isAbandoned = false;
  std::atomic<std::size_t> receivedSize = 0;
};

void Validate(const RequestParams& request) {
  if (request.path.empty()) throw std::invalid_argument("The request has no address.");
  // The length is given because the text holds a zero character, which would otherwise end it. A
  // value like "x\r\nB: 1" would become two headers, and a zero would cut the line short.
  constexpr std::string_view LineEnds("\r\n\0", 3);
  for (const auto& [key, value] : request.header) {
    if ((key + value).find_first_of(LineEnds) != std::string::npos) {
      throw std::invalid_argument("A header contains a line break.");
    }
  }
}

}  // namespace

class CurlHttpClient::Network {
 public:
  explicit Network(Engine::Loop& loop) : _loop(loop), _thread([this] { Run(); }) {}
  ~Network() {
    // Set before the wake-up, or the thread could check the flag too early and go back to sleep.
    _isEnding = true;
    Wake();
  }

  void Add(std::shared_ptr<Exchange> exchange) {
    {
      const std::scoped_lock lock(_mutex);
      // TryOpen sets _failure and fails the waiting exchanges under this same lock, so a request
      // is either failed there or refused here, and none is left waiting.
      if (_failure) std::rethrow_exception(_failure);
      _waiting.push_back(std::move(exchange));
    }
    Wake();
  }

  void Wake() {
    const std::scoped_lock lock(_mutex);
    // The handle is null before TryOpen and after Run. The lock keeps Run from destroying it
    // during this call.
    if (_multi) Curl::Get().multi_wakeup(_multi);
  }

 private:
  struct Running {
    Running(CURLM* multi, std::shared_ptr<Exchange> shared)
        : exchange(std::move(shared)), transfer(multi, std::move(exchange->request)) {}
    // Declared before the transfer, whose initialiser takes the request out of it.
    std::shared_ptr<Exchange> exchange;
    CurlTransfer transfer;
  };

  void Run() {
    if (!TryOpen()) return;
    const Curl& curl = Curl::Get();
    while (!_isEnding) {
      for (auto& exchange : TakeWaiting()) _running.emplace_back(_multi, std::move(exchange));
      // Destroying the entry aborts its transfer. That is left to this thread, since a multi
      // handle may not be used from two threads at once.
      _running.remove_if([](const Running& running) { return running.exchange->isAbandoned.load(); });
      int count = 0;
      curl.multi_perform(_multi, &count);
      // Published so that Send can tell the partial size after a time-out without touching the
      // transfer.
      for (const Running& running : _running)
        running.exchange->receivedSize = running.transfer.ReceivedSize();
      while (const CURLMsg* done = curl.multi_info_read(_multi, &count)) Finish(*done);
      constexpr int LongestSleep = 3'600'000;  // milliseconds; sockets, libcurl's timers and Wake end it
      curl.multi_poll(_multi, nullptr, 0, LongestSleep, nullptr);
    }
    // The transfers go before the multi handle, because their destructors still remove themselves
    // from it.
    _running.clear();
    const std::scoped_lock lock(_mutex);
    curl.multi_cleanup(std::exchange(_multi, nullptr));
  }

  bool TryOpen() {
    try {
      CURLM* const multi = Curl::Get().multi_init();
      if (!multi) throw std::bad_alloc();
      const std::scoped_lock lock(_mutex);
      _multi = multi;
      return true;
    } catch (...) {
      const std::scoped_lock lock(_mutex);
      _failure = std::current_exception();
      for (const auto& exchange : _waiting) {
        exchange->failure = _failure;
        exchange->isDone = true;
      }
      return false;
    }
  }

  std::vector<std::shared_ptr<Exchange>> TakeWaiting() {
    const std::scoped_lock lock(_mutex);
    return std::exchange(_waiting, {});
  }

  void Finish(const CURLMsg& done) {
    const auto running = std::ranges::find(_running, done.easy_handle,
                                           [](const Running& each) { return each.transfer.Handle(); });
    auto reply = running->transfer.Finish(done.data.result);
    // The transfer was redirected and goes on, so its entry stays in the list.
    if (!reply) return;
    running->exchange->reply = std::move(*reply);
    running->exchange->isDone = true;
    _running.erase(running);
    _loop.Wake();
  }

  Engine::Loop& _loop;
  std::mutex _mutex;  // guards the next three
  CURLM* _multi = nullptr;
  std::exception_ptr _failure;
  std::vector<std::shared_ptr<Exchange>> _waiting;
  std::list<Running> _running;  // the network thread's own
  std::atomic<bool> _isEnding = false;
  // Last, so that the thread starts when the other members exist and is joined before they are
  // destroyed.
  std::jthread _thread;
};

CurlHttpClient::CurlHttpClient(Engine::Loop& loop) : _loop(loop) {}

CurlHttpClient::~CurlHttpClient() = default;

Engine::Task<WebReply> CurlHttpClient::Send(RequestParams request) {
  Validate(request);
  if (!_network) _network = std::make_shared<Network>(_loop);
  // In seconds and counted from here, so loading libcurl uses up part of it: at 20 with a timeout
  // of 180 the deadline is 200. Zero or less means none.
  const double deadline = request.timeout > 0 ? _loop.RealTime().Now() + request.timeout
                                              : std::numeric_limits<double>::infinity();
  const auto exchange = std::make_shared<Exchange>();
  exchange->request = std::move(request);
  _network->Add(exchange);
  // Covers a time-out as well as a task that is destroyed while it waits. The weak pointer lets
  // the task outlive the client without keeping the network thread alive.
  const Disposable abandon([exchange, weak = std::weak_ptr(_network)] {
    exchange->isAbandoned = true;
    if (const auto network = weak.lock(); network && !exchange->isDone) network->Wake();
  });

  co_await _loop.NextFrame();  // so that even the quickest reply comes in a later frame
  co_await _loop.Until([&] { return exchange->isDone || _loop.RealTime().Now() >= deadline; });
  // A reply that is already there wins, even if the deadline has passed too.
  if (!exchange->isDone) {
    co_return {.result = WebResult::ConnectionError,
               .error = "Request timeout",
               .partialSize = exchange->receivedSize};
  }
  if (exchange->failure) std::rethrow_exception(exchange->failure);
  co_return std::move(exchange->reply);
}

}  // namespace Velmora
