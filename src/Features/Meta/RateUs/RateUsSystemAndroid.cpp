/*
 * Runs the store's review in two steps, a request and then a launch. DisplayNativeRateUs starts
 * this flow in the task scope and doesn't wait for it, so an error code from either step goes to
 * the log and not back to a caller.
 */
#include "Features/Meta/RateUs/RateUsSystemAndroid.h"

#include "Features/Common/Screens/ScreenService.h"

namespace Tilvane {

using Velmora::ReviewErrorCode;

RateUsSystemAndroid::RateUsSystemAndroid(Services& services, std::unique_ptr<IScreenService> screens,
                                         Velmora::StoreReview& reviewManager)
    : BaseRateUsSystem(services, std::move(screens)),
      _reviewManager(reviewManager),
      _logger(services.logger) {}

Engine::Task<> RateUsSystemAndroid::LaunchReviewFlow() {
  // A failed request is repeated once.
  if (!co_await RequestReviewObject() && !co_await RequestReviewObject()) co_return;
  // Reached only after a request has succeeded. Two failed requests leave two errors in the log
  // and launch nothing.
  const ReviewErrorCode error = co_await _reviewManager.LaunchReviewFlow();
  if (error != ReviewErrorCode::NoError) _logger.Error("{0}", Engine::NameOf(error));
}

Engine::Task<bool> RateUsSystemAndroid::RequestReviewObject() {
  const ReviewErrorCode error = co_await _reviewManager.RequestReviewFlow();
  if (error != ReviewErrorCode::NoError)
    _logger.Error("requestFlowOperation.Error: {0}", Engine::NameOf(error));
  co_return error == ReviewErrorCode::NoError;
}

}  // namespace Tilvane
