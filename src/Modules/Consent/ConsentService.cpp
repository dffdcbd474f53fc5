/*
 * Runs the consent flow as a task of its own and reports it through one status. TryShow starts
 * RunFlow in _flow and waits for it; RunFlow makes two platform calls in turn, and Call makes each
 * callback awaitable. The status goes from Pending through Updated to Success, or to Error on a
 * failure, and to Canceled when the waiting task is destroyed first. The timeout decorator relies
 * on that last path to give up.
 */
#include "Modules/Consent/ConsentService.h"

#include <atomic>

#include "Engine/Core/EnumName.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Di/Disposable.h"
#include "Platform/BuildInfo.h"

namespace Velmora {

using Engine::Task;

namespace {

constexpr const char* LogTag = "[ConsentService]";

// Drops the result to get a Task<> for the TaskScope; the decorator reads the status from the
// service instead.
Task<> Show(IConsentService& service, bool isUserUnderAgeOfConsent) {
  co_await service.TryShow(isUserUnderAgeOfConsent);
}

}  // namespace

ConsentFormStatus ConsentService::ConsentFormStatus() {
  const int status = _platform.ConsentStatus();
  _logger.Information("{0} Actual consent status : {1}", LogTag, status);
  const bool isKnown = status >= 1 && status <= 3;
  // The cast needs the enum to keep its order: 1 is NotRequired, 2 Required, 3 Obtained.
  return isKnown ? static_cast<Velmora::ConsentFormStatus>(status) : ConsentFormStatus::Unknown;
}

Task<ConsentStatus> ConsentService::TryShow(bool isUserUnderAgeOfConsent) {
  _logger.Information("{0} TryShow consent status : {1}", LogTag, Engine::NameOf(_status));
  if (IsFlowRunning()) co_return _status;
  _flow.Cancel();  // an earlier flow may still wait for its form
  UpdateConsentStatus(ConsentStatus::Pending);
  // Also runs when the task is destroyed while it waits. After a finished flow the status is
  // Success or Error, and nothing happens.
  const Disposable cancelIfUnfinished([this] {
    // A late update is ignored, but the answer to a form that is open is still recorded.
    if (_status == ConsentStatus::Pending) _flow.Cancel();
    if (IsFlowRunning()) UpdateConsentStatus(ConsentStatus::Canceled);
  });
  _flow.Start(RunFlow(CreateRequest(isUserUnderAgeOfConsent)));
  co_await _loop.Until([this] { return _flow.IsIdle(); });
  co_return _status;
}

ConsentRequestParameters ConsentService::CreateRequest(bool isUserUnderAgeOfConsent) const {
  ConsentRequestParameters request{.tagForUnderAgeOfConsent = isUserUnderAgeOfConsent};
  if (_settings.isTestModeEnabled)
    request.debugSettings = {_settings.debugGeography, _settings.testDevicesHashedId};
  return request;
}

// Takes the request by value, because the coroutine outlives the temporary it is started with.
Task<> ConsentService::RunFlow(ConsentRequestParameters request) {
  try {
    co_await Call([&](auto done) { _platform.UpdateConsentInformation(request, std::move(done)); });
    UpdateConsentStatus(ConsentStatus::Updated);
    co_await Call([&](auto done) { _platform.LoadAndShowConsentFormIfRequired(std::move(done)); });
    UpdateConsentStatus(ConsentStatus::Success);
  } catch (const std::exception& error) {
    _logger.Error("{0}", error.what());
    UpdateConsentStatus(ConsentStatus::Error);
  }
}

// Waits for the platform's callback, and throws its error. The callback may come on any thread, also after
// this service is gone, so it touches nothing but its answer.
Task<> ConsentService::Call(std::function<void(ConsentPlatform::Callback)> start) {
  struct Answer {
    std::optional<std::string> error;
    std::atomic<bool> isGiven = false;
  };
  const auto answer = std::make_shared<Answer>();
  start([answer](std::optional<std::string> error) {
    // The error goes in before the atomic flag, so it is complete once the loop sees isGiven.
    answer->error = std::move(error);
    answer->isGiven = true;
  });
  co_await _loop.Until([&] { return answer->isGiven.load(); });
  if (answer->error) throw std::runtime_error(*answer->error);
}

bool ConsentService::IsFlowRunning() const {
  // Canceled isn't counted, even if a form is still open, so a new TryShow may start and replace
  // that flow.
  return _status == ConsentStatus::Pending || _status == ConsentStatus::Updated;
}

void ConsentService::UpdateConsentStatus(Velmora::ConsentStatus status) {
  _status = status;
  _logger.Information("{0} Updated consent status : {1}", LogTag, Engine::NameOf(status));
}

Task<ConsentStatus> ConsentTimeoutDecorator::TryShow(bool isUserUnderAgeOfConsent) {
  const double end = _loop.RealTime().Now() + _timeoutSeconds;
  Engine::TaskScope inner;
  inner.Start(Show(_consentService, isUserUnderAgeOfConsent));
  co_await _loop.Until([&] {
    // The limit applies only while Pending: with 4 seconds, an update after 3 lets the form stay
    // open for minutes, while one still missing at 4 ends the wait.
    return inner.IsIdle() || (ConsentStatus() == ConsentStatus::Pending && _loop.RealTime().Now() >= end);
  });
  // Must come before the status is read: ending the inner TryShow turns Pending into Canceled.
  inner.Cancel();
  co_return ConsentStatus();
}

void ConsentServiceInstaller::Install(ContainerBuilder& builder) {
  builder.Single<IConsentService>(
      [settings = settings](Engine::Container& services) -> std::unique_ptr<IConsentService> {
        ConsentSettings allowed = settings;
        // Without isDeveloper, test mode is off whatever the settings say.
        allowed.isTestModeEnabled &= services.Get<BuildKind>().isDeveloper;
        auto& platform = services.Get<ConsentPlatform>();
        auto& loop = services.Get<Engine::Loop>();
        if (allowed.useTimeoutLogic)
          return std::make_unique<ConsentTimeoutDecorator>(platform, loop, allowed);
        return std::make_unique<ConsentService>(platform, loop, allowed);
      });
}

}  // namespace Velmora
