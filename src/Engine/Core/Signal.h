#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Engine {

// Owns a subscription: destroying it unsubscribes the handler.
class Connection {
 public:
  Connection() = default;
  explicit Connection(std::shared_ptr<void> handler) : _handler(std::move(handler)) {}
  Connection(Connection&&) = default;
  Connection& operator=(Connection&&) = default;

  void Disconnect() { _handler.reset(); }
  explicit operator bool() const { return static_cast<bool>(_handler); }

 private:
  std::shared_ptr<void> _handler;
};

// An event. Handlers run in the order of subscription; they may subscribe, unsubscribe or destroy the signal
// while it is being raised. A handler added meanwhile is first called the next time.
template <class... Args>
class Signal {
  using Handler = std::function<void(Args...)>;

 public:
  Signal() = default;
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;

  [[nodiscard]] Connection Subscribe(Handler handler) {
    std::erase_if(_handlers, [](const auto& entry) { return entry.expired(); });
    auto entry = std::make_shared<Handler>(std::move(handler));
    _handlers.push_back(entry);
    return Connection(std::move(entry));
  }

  void operator()(Args... args) const {
    const auto now = _handlers;
    for (const auto& entry : now) {
      if (const auto handler = entry.lock()) (*handler)(args...);
    }
  }

 private:
  std::vector<std::weak_ptr<Handler>> _handlers;
};

}  // namespace Engine
