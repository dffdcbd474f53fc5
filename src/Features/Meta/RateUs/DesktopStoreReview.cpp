#include "Features/Meta/RateUs/DesktopStoreReview.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Screens/ScreenHandle.h"
#include "Features/Meta/RateUs/TestReviewScreen.h"
#include "Platform/AddressOpener.h"
#include "Platform/BuildLinks.h"

namespace Tilvane {

using Velmora::ReviewErrorCode;

Engine::Task<ReviewErrorCode> DesktopStoreReview::LaunchReviewFlow() {
  if (!_links.storePageUrl.empty()) {
    co_return _addresses.Open(_links.storePageUrl) ? ReviewErrorCode::NoError
                                                   : ReviewErrorCode::ErrorLaunchingFlow;
  }
  const ScreenHandle screen(*_templates.Create("TestReviewScreen", _scene.Root()).Find<TestReviewScreen>());
  co_await screen->Closed.Wait();
  co_return ReviewErrorCode::NoError;
}

}  // namespace Tilvane
