/*
 * Plays the consent service with a form of its own. The stored answer is the whole state: without
 * one the status is Required, and a click on a button stores it. The waiting task then sees the
 * answer, removes the form and calls back.
 */
#include "Features/Shell/Developer/TestConsent.h"

#include "Engine/Assets/Preferences.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SystemOverlay.h"
#include "Engine/Templates/Templates.h"
#include "Engine/Widgets/Button.h"

namespace Tilvane {

namespace {
constexpr const char* AnswerKey = "test_consent";  // 1 for consent, 0 for a refusal
constexpr int Required = 2, Obtained = 3;
}  // namespace

// A refusal counts as obtained too, since the player has been asked; only the answer 1 allows ads
// to be requested.
int TestConsent::ConsentStatus() const { return _preferences.Has(AnswerKey) ? Obtained : Required; }
bool TestConsent::CanRequestAds() const { return _preferences.Get<int>(AnswerKey) == 1; }
void TestConsent::Reset() { _preferences.Delete(AnswerKey); }

void TestConsent::LoadAndShowConsentFormIfRequired(Callback dismissed) {
  // With an answer from an earlier run, the callback is called before this method returns.
  if (ConsentStatus() != Required) return dismissed({});
  _form.Start(Ask(std::move(dismissed)));
}

Engine::Task<> TestConsent::Ask(Callback dismissed) {
  Engine::SceneObject& form = _templates.Create("TestConsentScreen", _scene.Root());
  form.Add<Engine::SystemOverlay>();
  const auto answerOnClick = [&](const char* button, int answer) {
    return form.Get<Engine::Button>(button).Clicked.Subscribe(
        [this, answer] { _preferences.Set(AnswerKey, answer); });
  };
  const Engine::Connection consent = answerOnClick("consentButton", 1),
                           refusal = answerOnClick("refuseButton", 0);
  // Waits for the stored answer rather than for a click, so an answer stored in another way closes
  // the form too.
  co_await _scene.GetLoop().Until([this] { return _preferences.Has(AnswerKey); });
  form.Destroy();
  dismissed({});
}

}  // namespace Tilvane
