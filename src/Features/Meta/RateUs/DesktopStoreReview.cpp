/*
 * Opens the store page at most once per stored preference, or without a page address shows a test
 * screen and waits until it is closed.
 */
#include "Features/Meta/RateUs/DesktopStoreReview.h"

#include "Engine/Assets/Preferences.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Templates/Templates.h"
#include "Features/Common/Screens/ScreenHandle.h"
#include "Features/Meta/RateUs/TestReviewScreen.h"
#include "Platform/AddressOpener.h"
#include "Platform/BuildLinks.h"

namespace Tilvane {

using Velmora::ReviewErrorCode;

constexpr auto VisitedKey = "StorePageVisited";

Engine::Task<ReviewErrorCode> DesktopStoreReview::LaunchReviewFlow() {
  if (!_links.storePageUrl.empty()) {
    if (_preferences.Has(VisitedKey)) co_return ReviewErrorCode::NoError;
    if (!_addresses.Open(_links.storePageUrl)) co_return ReviewErrorCode::ErrorLaunchingFlow;
    // Set only after the page has opened, so a failed attempt is reported and can be repeated.
    // Later calls find the key and succeed without opening anything.
    _preferences.Set(VisitedKey, 1);
    co_return ReviewErrorCode::NoError;
  }
  // The handle is held across the wait, so it lasts until the screen reports that it was closed.
  const ScreenHandle screen(*_templates.Create("TestReviewScreen", _scene.Root()).Find<TestReviewScreen>());
  co_await screen->Closed.Wait();
  co_return ReviewErrorCode::NoError;
}

}  // namespace Tilvane
