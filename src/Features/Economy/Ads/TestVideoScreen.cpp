#include "Features/Economy/Ads/TestVideoScreen.h"

#include "Engine/Motion/Motion.h"
#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void TestVideoScreen::PostAwake() {
  OnClick("closeButton", [this] { SetAnswer(_isEarned); });
  Object().Work().Start(CountDown());
}

Engine::Task<> TestVideoScreen::CountDown() {
  auto& status = Object().Get<Engine::Label>("status");
  for (int left = Seconds; left > 0; --left) {
    LocalizeText(status, "TestVideo_Wait", left);
    co_await Engine::Pause(Object(), 1);
  }
  _isEarned = true;
  LocalizeText(status, "TestVideo_Earned");
}

}  // namespace Tilvane
