#pragma once

#include "Features/Meta/RateUs/BaseRateUsSystem.h"
#include "Platform/StoreReview.h"

namespace Tilvane {

// The prompt with a store whose review flow is first requested and then launched.
class RateUsSystemAndroid : public BaseRateUsSystem {
 public:
  RateUsSystemAndroid(Services& services, std::unique_ptr<IScreenService> screens,
                      Velmora::StoreReview& reviewManager);

 private:
  void DisplayNativeRateUs() override { _work.Start(LaunchReviewFlow()); }
  Engine::Task<> LaunchReviewFlow();
  Engine::Task<bool> RequestReviewObject();

  Velmora::StoreReview& _reviewManager;
  Velmora::ILogger& _logger;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
