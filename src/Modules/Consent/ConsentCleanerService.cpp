/*
 * Sends the backend a delete request and races it against a time limit. The outcomes meet in one
 * reply variable, so the code after the race handles a timeout, an exception, an error reply and
 * an empty reply in one place.
 */
#include "Modules/Consent/ConsentCleanerService.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/EnumName.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Logging/Logger.h"

namespace Velmora {

namespace {

struct GdprRequest : AuthorizedRequest {
  std::string type = "delete";
  RECORD_FIELDS(type)
};

struct GdprResponse {
  GdprStatus gdprStatus = GdprStatus::Pending;
  RECORD_FIELDS(gdprStatus)
};

}  // namespace

Engine::Task<GdprStatus> ConsentCleanerService::CleanGdprData() {
  AuthorizedHttpRequestData<GdprRequest> request;
  request.AddRoute("api/gdpr/create").AddContent({});

  // Stands for a timeout: if the delay ends first, send has not replaced it.
  HttpResponse<GdprResponse> reply{{}, ErrorType::RequestCanceled, "The server has not answered in time."};
  // NOLINTNEXTLINE(*-capturing-lambda-coroutines): the closure lives in this frame until it has ended
  const auto send = [&]() -> Engine::Task<> {
    reply = co_await _requestService.Request<GdprResponse>([&] { return _requestBuilder.Build(request); });
  };
  const auto timeLimit = [](Engine::Clock& clock) -> Engine::Task<> {
    co_await clock.Delay(TimeLimitSeconds);
  };
  try {
    co_await Engine::AnyOf(send(), timeLimit(_loop.RealTime()));
  } catch (const std::exception& error) {
    // The exception becomes a reply, so it takes the same path as a failure reported by the
    // service.
    reply = {{}, ErrorType::Unknown, error.what()};
  }

  if (reply.errorType == ErrorType::None) {
    if (reply.response) co_return reply.response->gdprStatus;
    // A success without a record becomes an error here, so it is logged and gives Canceled like
    // the others.
    reply = {{}, ErrorType::NoResponseError, "The reply has no record."};
  }
  _logger.Error("{0} Clean Gdpr data failed with error {1}\n\n Exception message:\n {2}",
                "[ConsentCleanerService]", Engine::NameOf(reply.errorType), reply.errorMessage);
  co_return GdprStatus::Canceled;
}

void VelmoraConsentCleanerInstaller::InternalInstall(ContainerBuilder& builder) {
  builder.Single<ConsentCleanerService>();
}

}  // namespace Velmora
