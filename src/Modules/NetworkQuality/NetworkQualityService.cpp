#include "Modules/NetworkQuality/NetworkQualityService.h"

#include "Engine/Core/EnumName.h"
#include "Engine/Loop/Loop.h"

namespace Velmora {

namespace {

constexpr const char* LogTag = "[NetworkQualityService]";

// The retry policy and the stopwatch of one measurement. A retry restarts the stopwatch, so the attempt that
// answered is timed.
class RequestTimeRetryService : public RequestRetryService {
 public:
  explicit RequestTimeRetryService(const Engine::Clock& clock)
      : RequestRetryService({2000}), _clock(clock), _startTime(clock.Now()) {}

  void OnRetry() override { _startTime = _clock.Now(); }
  double ElapsedMilliseconds() const { return (_clock.Now() - _startTime) * 1000; }

 private:
  const Engine::Clock& _clock;
  double _startTime;
};

}  // namespace

ConnectionType NetworkQualityService::GetConnectionType() const {
  switch (_services.device.Reachability()) {
    case NetworkReachability::ViaCarrierDataNetwork: return ConnectionType::Mobile;
    case NetworkReachability::ViaLocalAreaNetwork: return ConnectionType::WiFi;
    case NetworkReachability::NotReachable: break;
  }
  return ConnectionType::Undefined;
}

Engine::Task<ConnectionQuality> NetworkQualityService::GetConnectionQuality() {
  const auto timing = std::make_shared<RequestTimeRetryService>(_services.loop.RealTime());
  AuthorizedHttpRequestData<> ping;
  ping.AddRoute(_settings.configRoute)
      .AddContent({})
      .AddRequestMethod(RequestMethod::Get)
      .AddRetryService(timing);
  const auto response =
      co_await _services.requestService.Request(_services.requestBuilder.Build(std::move(ping)));
  const double milliseconds = timing->ElapsedMilliseconds();
  _logger.Debug("{0} Connection response time: {1}", LogTag, milliseconds);
  if (response.errorType != ErrorType::None) {
    LogFailure(response);
    co_return ConnectionQuality::VeryLow;
  }
  const ConnectionQuality quality = EvaluateConnectionQuality(milliseconds);
  _logger.Debug("{0} Connection response quality: {1}", LogTag, Engine::NameOf(quality));
  co_return quality;
}

ConnectionQuality NetworkQualityService::EvaluateConnectionQuality(double responseMilliseconds) const {
  if (responseMilliseconds <= _settings.ultraThreshold) return ConnectionQuality::Ultra;
  if (responseMilliseconds <= _settings.highThreshold) return ConnectionQuality::High;
  if (responseMilliseconds <= _settings.mediumThreshold) return ConnectionQuality::Medium;
  if (responseMilliseconds <= _settings.lowThreshold) return ConnectionQuality::Low;
  return ConnectionQuality::VeryLow;
}

void NetworkQualityService::LogFailure(const HttpResponse<std::string>& response) {
  if (response.errorType == ErrorType::WebRequestError && GetConnectionType() == ConnectionType::Undefined) {
    _logger.Error("{0} There is no connection!", LogTag);
  } else {
    _logger.Error("{0} Connection attempt failed with error {1}\n Exception message:\n {2}", LogTag,
                  Engine::NameOf(response.errorType), response.errorMessage);
  }
}

void NetworkQualityInstaller::Install(ContainerBuilder& builder) {
  builder
      .Single<NetworkQualityService>([settings = settings](Engine::Container& services) {
        return std::make_unique<NetworkQualityService>(services.Get<NetworkQualityService::Services>(),
                                                       settings, ModuleLogger(settings.verbose));
      })
      .As<INetworkQualityService>();
}

}  // namespace Velmora
