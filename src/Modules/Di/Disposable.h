#pragma once

#include <functional>
#include <utility>

namespace Velmora {

// Runs its action when it is destroyed.
class [[nodiscard]] Disposable {
 public:
  Disposable() = default;
  explicit Disposable(std::function<void()> onDispose) : _onDispose(std::move(onDispose)) {}
  Disposable(Disposable&& other) noexcept : _onDispose(std::exchange(other._onDispose, nullptr)) {}
  Disposable& operator=(Disposable&& other) noexcept {
    std::swap(_onDispose, other._onDispose);
    return *this;
  }
  ~Disposable() {
    if (_onDispose) _onDispose();
  }

 private:
  std::function<void()> _onDispose;
};

}  // namespace Velmora
