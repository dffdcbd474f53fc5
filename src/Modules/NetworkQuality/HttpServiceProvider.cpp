#include "Modules/NetworkQuality/HttpServiceProvider.h"

#include <array>

namespace Velmora {

Engine::Task<ConnectionQuality> HttpServiceProvider::GetConnectionQuality() {
  const ConnectionType type = GetConnectionType();
  if (_cachedConnectionQuality == ConnectionQuality::NotDetermined || _cachedConnectionType != type) {
    _cachedConnectionQuality = co_await _networkQualityService.GetConnectionQuality();
    _cachedConnectionType = type;
  }
  co_return _cachedConnectionQuality;
}

Engine::Task<int> HttpServiceProvider::GetRecommendedTimeout() {
  constexpr std::array timeouts{5, 7, 10, 15, 20, 20};  // in the order of ConnectionQuality
  co_return timeouts[static_cast<std::size_t>(co_await GetConnectionQuality())];
}

}  // namespace Velmora
